import { ownStep } from '@/lib/own-changes'
import type { Call, Reply } from './fake-server'
import { makeFlakyNetwork } from './flaky-network'
import { makePhone } from './phone'
import { makeRandom } from './random'
import { startVirtualTime } from './virtual-time'

const HERD = '/animals'
const SALES = '/sales'
const LIVING = ['active']

type Animal = { id: string; status: string }

/**
 * Somebody sells a herd on a bad connection, animal by animal, while a colleague sells and loses the same
 * ones. Returns the animals whose price is not booked once for each sale, and the story so far.
 */
export async function herdSaleRun(seed: number) {
  const random = makeRandom(seed)
  const kept = new Map<string, Reply>()
  const herd: Animal[] = Array.from({ length: 12 }, (_, n) => ({ id: `a${n}`, status: 'active' }))
  const sales: string[] = []
  const story: string[] = []
  /** The colleague leaves these alone: after a lost answer, nobody could tell who has sold the animal. */
  const underWay = new Set<string>()

  const changeByColleague = () => {
    const open = herd.filter(({ id, status }) => status === 'active' && !underWay.has(id))
    if (open.length === 0 || random.chance(0.5)) return
    const animal = random.one(open)
    animal.status = random.one(['sold', 'dead'])
    if (animal.status === 'sold') sales.push(animal.id)
    story.push(`a colleague: ${animal.id} is ${animal.status}`)
  }
  const book = ({ path, body }: Call): Reply => {
    const entered = JSON.parse(body!)
    if (path === SALES) sales.push(entered.animal)
    else
      Object.assign(
        herd.find(({ id }) => path === `${HERD}/${id}`)!,
        entered,
      )
    return { status: 200, body: {} }
  }
  const answer = async (call: Call): Promise<Reply> => {
    if (call.method === 'GET') {
      changeByColleague()
      return { status: 200, body: structuredClone(herd) }
    }
    const key = call.headers['Idempotency-Key']!
    if (!kept.has(key)) kept.set(key, book(call))
    return kept.get(key)!
  }

  const network = makeFlakyNetwork({ answer, readBooked: async () => [] }, random)
  const time = startVirtualTime(network.isAnswering)
  const phone = makePhone('phone', (url, init) => {
    if (init.method === 'PATCH') underWay.add(url.pathname.split('/').at(-1)!)
    return network.fetch(url, init)
  })
  phone.signIn('amal')

  /** The animals of which the person was told that the sale failed, and may be tried again. */
  const failed = new Set<string>()
  const sell = () => {
    const { id } = random.one(herd)
    const { apiPatch, apiPost } = phone.core.api
    const path = `${HERD}/${id}`
    const status = ownStep(LIVING, 'sold', undefined, { once: true })
    apiPatch(path, { status }, { storedIn: { path: HERD, id } }).catch(() => {})
    apiPost(SALES, { animal: id }, { follows: path }).catch(() => failed.add(id))
    story.push(`sells ${id}`)
  }
  const actions: [name: string, act: () => unknown][] = [
    ...Array<[string, () => void]>(5).fill(['', sell]),
    ['has another connection', network.change],
    ['ends and starts the app', () => phone.restart()],
    ['loses the connection', () => phone.setConnected(false)],
    ['finds the connection', () => phone.setConnected(true)],
  ]
  for (let step = random.between(10, 30); step > 0; step--) {
    const [name, act] = random.one(actions)
    act()
    if (name) story.push(name)
    await time.pass(random.one([0, 0, 100, 1000, 30_000, 360_000]))
  }
  network.calm()
  phone.setConnected(true)
  await time.pass(1_200_000)

  // Writes that were given up because the server failed too often are listed for their author.
  const listed = JSON.stringify(await phone.core.store.readRefusedWrites())
  phone.dispose()
  time.stop()
  const problems = herd.flatMap(({ id, status }) => {
    const booked = sales.filter((animal) => animal === id).length
    const isTold = failed.has(id) || listed.includes(`"animal":"${id}"`)
    return (isTold && booked === 0) || booked === (status === 'sold' ? 1 : 0)
      ? []
      : [`${id} is ${status}, and was paid ${booked} times`]
  })
  return { problems, story }
}
