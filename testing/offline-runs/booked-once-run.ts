import type { StoredIn } from '@/lib/offline/stored-record'
import { REFUSAL, type Server } from './fake-server'
import { makeFlakyNetwork } from './flaky-network'
import { makePhone, type Phone } from './phone'
import { makeRandom } from './random'
import { startVirtualTime } from './virtual-time'

const MINUTE = 60000

type Entry = {
  value: number
  phone: Phone
  core: Phone['core']
  account: string
  path: string
  method: 'apiPost' | 'apiPatch' | 'apiPut' | 'apiDelete'
  storedIn?: StoredIn
  refused: boolean
  queue: boolean
  /** What the person was told; "running" when the app was killed before it could say anything. */
  result: string
  /** The entry that corrects it after its refusal. */
  corrected?: Entry
}

/** A path to write to, the methods that it takes, and where a record is looked up that may exist already. */
export type Target = { path: string; methods: Entry['method'][]; storedIn?: StoredIn }

type World = { server: Server; accounts: string[]; targets: Target[] }

/**
 * People work on the same records from two phones while everything goes wrong that can; at the end
 * everybody signs in once more, on a good connection. Returns what is wrong then, and the story so far.
 */
export async function bookedOnceRun(seed: number, { server, accounts, targets }: World) {
  const random = makeRandom(seed)
  // A record that has yet to arrive can't be looked up.
  const ruledOut = targets.some(({ storedIn }) => storedIn) ? 'arrives late' : undefined
  const network = makeFlakyNetwork(server, random, ruledOut)
  const time = startVirtualTime(network.isAnswering)
  const phones = ['north', 'south'].map((name) => makePhone(name, network.fetch))
  const entries: Entry[] = []
  /** The apps in which a form is still saving, so that nobody can open another one there. */
  const saving = new Set<Phone['core']>()
  const story: string[] = []

  const press = (entry: Entry) => {
    entry.result = 'running'
    const { value, refused, core, queue, storedIn } = entry
    // An app that was ended tells nobody the result.
    const tell = (result: string) => {
      if (entry.phone.core === core) entry.result = result
    }
    const write: typeof core.api.apiDelete = core.api[entry.method]
    return write(entry.path, { value, refused }, { queue, storedIn }).then(
      (answer) => tell(core.api.isQueued(answer) ? 'queued' : 'saved'),
      (error: Error) => tell(`failed: ${error.name}`),
    )
  }

  const write = (phone: Phone) => {
    const account = phone.core.account.currentUserId()
    if (!account || saving.has(phone.core)) return ''
    const { path, methods, storedIn } = random.one(targets)
    const entry: Entry = {
      value: entries.length + 1,
      phone,
      core: phone.core,
      account,
      path,
      method: random.one(methods),
      storedIn,
      refused: random.chance(0.2),
      queue: random.chance(0.85),
      result: '',
    }
    entries.push(entry)
    void press(entry)
    const manner = [!entry.queue && 'live', entry.refused && 'to be refused'].filter(Boolean)
    return [entry.value, 'to', path, ...manner].join(' ')
  }

  const pressAgain = (phone: Phone) => {
    const last = entries.at(-1)
    const isOpen = last?.core === phone.core && /^failed|running/.test(last.result)
    if (isOpen && last.account === phone.core.account.currentUserId()) void press(last)
  }

  /** Corrects a refused write in its form, which closes with the answer. */
  const correct = async (phone: Phone) => {
    const { core } = phone
    const listed = (await core.store.readRefusedWrites()).find(
      ({ error, method }) => error === REFUSAL && method === 'POST',
    )
    const before = entries.find(({ value }) => value === valueOf(listed?.body))
    if (!listed || !before || saving.has(core)) return
    const again = { value: entries.length + 1, core, refused: random.chance(0.3), result: '' }
    before.corrected = { ...before, ...again, corrected: undefined }
    entries.push(before.corrected)
    const closeForm = core.reopeners.beginCorrection(listed)
    saving.add(core)
    await press(before.corrected)
    saving.delete(core)
    closeForm()
  }

  /** What may happen next, and how often compared with the others. */
  const actions: [weight: number, name: string, act: (phone: Phone) => unknown][] = [
    [12, 'writes', write],
    [2, 'presses again', pressAgain],
    [5, 'corrects a refused write', correct],
    [3, 'has another connection', network.change],
    [2, 'loses the connection', (phone) => phone.setConnected(false)],
    [2, 'finds the connection', (phone) => phone.setConnected(true)],
    [2, 'changes hands', (phone) => phone.signIn(random.one(accounts))],
    [1, 'is signed out', (phone) => phone.signOut()],
    [1, 'has an expired token', (phone) => network.expireToken(phone.token() ?? '')],
    [2, 'ends and starts the app', (phone) => phone.restart()],
    [
      1,
      'begins or ends support mode',
      ({ core: { api } }) => api.setSupportToken(api.getSupportToken() ? null : 'token:support'),
    ],
  ]
  const chances = actions.flatMap((action) => Array<typeof action>(action[0]).fill(action))

  phones.forEach((phone) => phone.signIn(random.one(accounts)))
  const steps = random.between(15, 40)
  for (let step = 0; step < steps; step++) {
    const phone = random.one(phones)
    const [, name, act] = random.one(chances)
    const detail = act(phone)
    const who = phone.core.account.currentUserId() ?? 'nobody'
    story.push(`${phone.name} (${who}) ${name} ${typeof detail === 'string' ? detail : ''}`)
    await time.pass(random.one([0, 0, 100, 1000, 30000, 6 * MINUTE]))
  }

  network.calm()
  const sentAgain = new Set<number>()
  const refused = new Set<number>()
  const replaced = new Set<number>()
  for (const phone of phones) {
    phone.setConnected(true)
    for (const account of accounts) {
      phone.signOut()
      phone.signIn(account)
      await time.pass(12 * MINUTE)
      // Writes that were given up because the server failed too often are sent again.
      for (const { id, error, body } of await phone.core.store.readRefusedWrites()) {
        if (error === REFUSAL) continue
        sentAgain.add(valueOf(body))
        await phone.core.store.sendAgain(id)
      }
      await time.pass(12 * MINUTE)
      for (const { error, body, canSendAgain } of await phone.core.store.readRefusedWrites()) {
        if (error === REFUSAL) refused.add(valueOf(body))
        else if (!canSendAgain) replaced.add(valueOf(body))
      }
    }
    phone.dispose()
  }
  time.stop()

  const bookings = await server.readBooked()
  const isTold = ({ result }: Entry) => /saved|queued|running/.test(result)
  const problems = entries.flatMap((entry) => {
    const { value, account, path, result, corrected } = entry
    const booked = bookings.filter((booking) => booking.value === value)
    // A write that may wait is stored from the press on, even if the app ends before the answer.
    const isKept =
      !replaced.has(value) &&
      (result === 'saved' || result === 'queued' || (result === 'running' && entry.queue))
    const problem =
      booked.length > 1 || (isKept && !entry.refused && !booked.length)
        ? `booked ${booked.length} times`
        : booked.some((booking) => booking.account !== account)
          ? `booked by ${booked[0]!.account}`
          : isKept &&
              result === 'queued' &&
              entry.refused &&
              !refused.has(value) &&
              !(corrected && isTold(corrected))
            ? 'refused, but not listed'
            : ''
    return problem ? [`${value} (${account}, ${path}, ${result}): ${problem}`] : []
  })

  const newest = new Map<string, number>()
  for (const { value } of bookings) {
    const entry = entries.find((candidate) => candidate.value === value)!
    // A correction has the place of the refused write.
    const isCorrection = entries.some(({ corrected }) => corrected === entry)
    const isInOrder = /saved|queued/.test(entry.result) && !sentAgain.has(value) && !isCorrection
    if (!isInOrder) continue
    const sender = `${entry.account} on ${entry.phone.name}`
    const before = newest.get(sender) ?? 0
    if (value < before) problems.push(`${sender}: ${value} was booked after ${before}`)
    newest.set(sender, value)
  }
  return { problems, story }
}

const valueOf = (body: unknown) => (body as { value: number } | undefined)?.value ?? 0
