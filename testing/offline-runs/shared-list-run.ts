import { ownChange, ownNotes } from '@/lib/own-changes'
import type { Call, Reply } from './fake-server'
import { makeFlakyNetwork } from './flaky-network'
import { makePhone } from './phone'
import { makeRandom } from './random'
import { startVirtualTime } from './virtual-time'

const PATH = '/tasks/1'

/**
 * Somebody adds and removes photos of a task on a bad connection and notes each new one, while a
 * colleague does the same on the server. Returns the photos and notes that are stored in the end, and
 * those that both of them wanted.
 */
export async function sharedListRun(seed: number) {
  const random = makeRandom(seed)
  const kept = new Map<string, Reply>()
  const task = { id: '1', images: ['a0'], notes: 'a0' }
  const wanted = new Set(task.images)
  const noted = new Set(task.images)
  let count = 0

  /** Called before a read only: records have no versions, so a change between read and write would be lost. */
  const changeByColleague = () => {
    if (random.chance(0.5)) {
      const image = `theirs${++count}`
      task.images.push(image)
      task.notes += `\n${image}`
      wanted.add(image)
      noted.add(image)
    } else {
      const gone = task.images.find((image) => image.startsWith('theirs'))
      task.images = task.images.filter((image) => image !== gone)
      wanted.delete(gone!)
    }
  }
  const answer = async ({ method, headers, body }: Call): Promise<Reply> => {
    if (method === 'GET') {
      changeByColleague()
      return { status: 200, body: structuredClone(task) }
    }
    const key = headers['Idempotency-Key']!
    if (!kept.has(key)) Object.assign(task, JSON.parse(body!))
    kept.set(key, { status: 200, body: {} })
    return kept.get(key)!
  }

  const network = makeFlakyNetwork({ answer, readBooked: async () => [] }, random, 'arrives late')
  const time = startVirtualTime(network.isAnswering)
  const phone = makePhone('phone', network.fetch)
  phone.signIn('amal')

  /** The photos whose change was called a failure: nothing is expected of them. */
  const failed = new Set<string>()
  const save = (newest: string, from: string[], to: string[], notes?: string) => {
    const changes = {
      newest,
      images: ownChange(from, to),
      ...(notes && { notes: ownNotes(null, notes) }),
    }
    phone.core.api
      .apiPatch(PATH, changes, { storedIn: { path: PATH } })
      .catch(() => failed.add(newest))
  }
  const add = () => {
    const image = `own${++count}`
    wanted.add(image)
    noted.add(image)
    save(image, [], [image], image)
  }
  const remove = () => {
    const own = [...wanted].filter((image) => !image.startsWith('theirs'))
    if (own.length === 0) return
    const image = random.one(own)
    wanted.delete(image)
    save(image, [image], [])
  }
  /** Waits, because what the ended app sent has to arrive before the next start reads anything. */
  const restart = async () => {
    phone.stop()
    await time.pass(1000)
    phone.restart()
  }
  const actions = [
    ...[add, add, add, remove, network.change, restart],
    () => phone.setConnected(false),
    () => phone.setConnected(true),
  ]
  for (let step = random.between(8, 25); step > 0; step--) {
    await random.one(actions)()
    await time.pass(random.one([0, 0, 100, 1000, 30_000, 360_000]))
  }
  network.calm()
  phone.setConnected(true)
  await time.pass(720_000)
  // Writes that were given up because the server failed too often are listed.
  for (const { body } of await phone.core.store.readRefusedWrites())
    failed.add((body as { newest: string }).newest)
  phone.dispose()
  time.stop()
  const expected = (images: Iterable<string>) =>
    [...images].filter((image) => !failed.has(image)).sort()
  return {
    stored: [expected(task.images), expected(task.notes.split('\n'))],
    wanted: [expected(wanted), expected(noted)],
  }
}
