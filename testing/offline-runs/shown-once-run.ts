/*
 * Plays a random story of entries, lost connections, wrong clocks and restarts on a phone in
 * virtual time, against a shed kept in memory. After every step, both lists are compared with what
 * was entered: each combines its last answer, or its stored copy, with the phone's own writes. The
 * story stops at the first problem. Otherwise the network calms down, and in the end both lists
 * must equal the server's shed. The seed decides every random choice, so a story can be repeated.
 */
import type { Answer, ApplyWrite } from '@/lib/records/answer'
import { withOwnWrites } from '@/lib/records/answer'
import { type Waiting, withChange } from '@/lib/records/own-rows'
import { withWaitingWrite } from '@/lib/records/record-kind'
import { type Call, REFUSAL, type Reply, type Server } from './fake-server'
import { makeFlakyNetwork } from './flaky-network'
import { makePhone } from './phone'
import { makeRandom } from './random'
import { startVirtualTime } from './virtual-time'

const MINUTE = 60000
const DAY = 86_400_000
const ACCOUNT = 'amal'

type Tool = Waiting<{ id: string; name: string }>
/** `sold` adds up what was sold; every sale has a figure of its own, so that each can be counted. */
type Shed = { tools: Tool[]; stock: Waiting<{ sold: number }> }

/**
 * Each sale has its own digit in base 4. Sales 0 and 1 add up to 1 + 4 = 5; if sale 1 is counted
 * twice, the sum is 9, and `timesIn(9, 1)` is floor(9 / 4) % 4 = 2. A sale counted four times
 * would carry into the next digit.
 */
const figureOf = (sale: number) => 4 ** sale
const timesIn = (sum: number, sale: number) => Math.floor(sum / figureOf(sale)) % 4

const withToolWrite = withWaitingWrite<Tool>({ path: '/tools', fallbacks: {} })

const withShedWrite: ApplyWrite<Shed> = ({ tools, stock }, write) => ({
  tools: withToolWrite(tools, write),
  stock:
    write.path === '/sales'
      ? withChange(stock, write, { sold: stock.sold + (write.body as { sold: number }).sold })
      : stock,
})

/** A server that keeps one shed, and books a write once under its key. */
function openShed(): Server & { shed: Shed } {
  const shed: Shed = { tools: [], stock: { sold: 0 } }
  const kept = new Map<string, Reply>()
  const book = ({ path, body }: Call): Reply => {
    const { name, sold, refused } = JSON.parse(body!)
    if (refused) return { status: 422, body: { error: REFUSAL } }
    if (path === '/sales') {
      shed.stock.sold += sold
      return { status: 200, body: {} }
    }
    // The newest tool comes first. The length before adding gives a new id each time, because no
    // tool is ever removed.
    shed.tools.unshift({ id: `tool-${shed.tools.length}`, name })
    return { status: 200, body: shed.tools[0] }
  }
  return {
    shed,
    readBooked: async () => [],
    async answer(call) {
      // A copy, so that writes booked while the answer is on its way do not change it.
      if (call.method === 'GET') return { status: 200, body: structuredClone(shed) }
      const key = call.headers['Idempotency-Key']!
      // A refusal is kept too, so a repeated key gets the same 422 again.
      if (!kept.has(key)) kept.set(key, book(call))
      return kept.get(key)!
    },
  }
}

type Entry = {
  /** A tool's name, which others have too, or the number of a sale. */
  what: string | number
  refused: boolean
  /** Whether the person was told that it is saved or waits. */
  isTold: boolean
}

/**
 * Somebody enters equal tools and sales while everything goes wrong that can, and looks at two lists
 * of them after every step. Returns the first thing that a list shows wrong, and the story so far.
 */
export async function shownOnceRun(seed: number) {
  const random = makeRandom(seed)
  const server = openShed()
  const network = makeFlakyNetwork(server, random)
  const time = startVirtualTime(network.isAnswering)
  // This is the virtual clock, since virtual time has already started. A wrong clock changes only
  // what `Date.now` tells; the timers go on by the virtual time itself.
  const correctNow = Date.now
  // An answer takes some time on its way back, so that a write may overtake it.
  const phone = makePhone('east', async (url, init) => {
    const response = await network.fetch(url, init)
    await new Promise((resolve) => setTimeout(resolve, random.one([0, 0, 400, 3000])))
    return response
  })
  const entries: Entry[] = []
  const story: string[] = []

  const openList = (key: string) => {
    // A list belongs to the start of the app in which it was opened, so a restart needs new lists.
    const { core } = phone
    const offlineCopy = { key, seconds: (7 * DAY) / 1000 }
    const source = { read: () => core.api.apiGet<Shed>('/shed'), applyWrite: withShedWrite }
    let lastKnown: Answer<Shed> | undefined
    let isReading = false
    return {
      key,
      async read() {
        // A list has one read under way at most; a further one is dropped, not queued.
        if (isReading) return
        isReading = true
        const renewing = core.answers.renewAnswer(
          ACCOUNT,
          { ...source, offlineCopy },
          () => lastKnown,
        )
        // A failed read leaves the last known answer in place.
        lastKnown = await renewing.catch(() => lastKnown)
        isReading = false
      },
      async look() {
        const answer = lastKnown ?? (await core.answers.readCopy<Shed>(ACCOUNT, { offlineCopy }))
        return withOwnWrites(answer!, core.ownWrites.getOwnWrites(), withShedWrite)
      },
    }
  }
  const openLists = () => ['dashboard', 'register'].map(openList)
  let lists = openLists()
  const readAll = () => lists.forEach((list) => void list.read())

  const enter = (what: Entry['what'], path: string, body: object) => {
    // Remembered so that an answer arriving after a restart does not count as told: the person who
    // would have seen it was using the ended app.
    const { core } = phone
    const entry = { what, refused: random.chance(0.1), isTold: false }
    // `push` adds the entry before the request begins and returns the new length, which numbers
    // the entries from 1.
    core.api
      .apiPost(path, { ...body, refused: entry.refused }, { entry: entries.push(entry) })
      .then(
        () => (entry.isTold = phone.core === core),
        () => {},
      )
  }
  // The number of the next sale. `enter` receives it before `sales++` raises it, so the entry and
  // its figure belong to the same sale. With at most 25 sales the sum stays below 4 ** 25, or 2 **
  // 50, even if each is counted three times, so it remains an exact integer.
  let sales = 0

  const actions: [weight: number, name: string, act: () => unknown][] = [
    [3, 'enters a pump', () => enter('pump', '/tools', { name: 'pump' })],
    [1, 'enters a hose', () => enter('hose', '/tools', { name: 'hose' })],
    [4, 'sells', () => sales < 25 && enter(sales, '/sales', { sold: figureOf(sales++) })],
    [8, 'reads a list', () => void random.one(lists).read()],
    [3, 'has another connection', network.change],
    [1, 'loses the connection', () => phone.setConnected(false)],
    [2, 'finds the connection', () => phone.setConnected(true)],
    [
      1,
      'sets the clock wrong',
      () => {
        // Each error is measured from the virtual clock and replaces the one before, so errors do
        // not add up. Two of them differ by less than four days, which is within the seven days
        // given for the offline copies.
        const error = random.between(-2 * DAY, 2 * DAY)
        Date.now = () => correctNow() + error
      },
    ],
    [
      2,
      'ends and starts the app',
      () => {
        // The restart comes first, because `openList` takes the core that the phone has at that
        // moment.
        phone.restart()
        lists = openLists()
      },
    ],
  ]
  // Each action is repeated by its weight. The weights add up to 25, so a list is read in 8 of 25
  // steps on average.
  const chances = actions.flatMap((action) => Array<typeof action>(action[0]).fill(action))

  /** What the person was told of shows once, unless it was given up since. No entry shows twice. */
  const findProblems = async () => {
    const problems: string[] = []
    for (const list of lists) {
      const { tools, stock } = await list.look()
      const told = entries.filter(({ isTold, refused }) => isTold && !refused)
      // Writes that were meant to be refused are left out, because `told` does not count them
      // either.
      const givenUp = (await phone.core.store.readRefusedWrites())
        .map(({ body }) => body as { name?: string; sold?: number; refused: boolean })
        .filter(({ refused }) => !refused)
      for (const what of new Set(entries.map((entry) => entry.what))) {
        const isTool = typeof what === 'string'
        const count = (among: Entry[]) => among.filter((entry) => entry.what === what).length
        const lost = givenUp.filter(({ name, sold }) =>
          isTool ? name === what : sold === figureOf(what),
        )
        const shown = isTool
          ? tools.filter(({ name }) => name === what).length
          : timesIn(stock.sold, what)
        // Three pumps entered, two of them told and one given up, allow 1 to 3 pumps. Entries not
        // yet told may show already, so they raise only the upper limit.
        const [least, most] = [count(told) - lost.length, count(entries)]
        if (shown < least || shown > most) {
          problems.push(`${list.key} shows ${what} ${shown} times, not ${least} to ${most}`)
        }
      }
    }
    return problems
  }

  try {
    phone.signIn(ACCOUNT)
    readAll()
    await time.pass(MINUTE)
    for (let steps = random.between(20, 50); steps > 0; steps--) {
      const [, name, act] = random.one(chances)
      // Not awaited, so that a slow action can still be under way when the next one begins.
      act()
      const pause = random.one([0, 100, 300, 1000, 1000, 30000, 6 * MINUTE])
      story.push(`${name}, and ${pause} ms pass`)
      await time.pass(pause)
      const problems = await findProblems()
      if (problems.length) return { problems, story }
    }

    // The connection must be good before the wait, so that writes still in the queue can be sent
    // within these twenty minutes.
    network.calm()
    phone.setConnected(true)
    await time.pass(20 * MINUTE)
    const problems = await findProblems()
    const isMarked = ({ tools, stock }: Shed) => [...tools, stock].some(({ waiting }) => waiting)
    // Looked at before the lists are read again below, so the marks have to go without that read.
    if (isMarked(await lists[0]!.look()))
      problems.push('a row is marked as waiting when all is booked')
    readAll()
    await time.pass(MINUTE)
    for (const list of lists) {
      // Compares the text, so the order of the tools counts, and a mark that is left makes a
      // difference.
      const isServers = JSON.stringify(await list.look()) === JSON.stringify(server.shed)
      if (!isServers) problems.push(`${list.key} is not the server's in the end`)
    }
    return { problems, story }
  } finally {
    // Also runs when a problem ends the story early. `time.stop` puts the real `Date.now` back,
    // and with it ends any wrong clock.
    phone.dispose()
    time.stop()
  }
}
