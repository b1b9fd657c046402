import type { signedIn } from '../server/signed-in'
import { makeRandom } from '../offline-runs/random'
import type { DailyRecordCategory } from '@/features/farm-records'
import type { DailyRecordForm } from '@/features/projects/daily/form/entry-values'
import { newWriteKey } from '@/lib/api/write-key'

/** What somebody has entered, and what it means for the farm, as people work it out by hand. */
export type Entry = {
  /** Missing if the entry concerns the whole farm. */
  project?: string
  revenue?: number
  costs?: number
  /** What was harvested, milked or grown. */
  produced?: number
  /** How much it adds to the store; what it takes out is negative. */
  stock?: number
  unit?: string
  /** Bags taken from the warehouse. */
  bags?: number
  animals?: number
  /** The herd was counted later, so a correction of this entry doesn't change its number. */
  isCounted?: boolean
  /** The id of the animals' birth in the register. */
  birth?: string
  /** The id of its daily record, and the values in that record's form. */
  record?: string
  typed?: Partial<DailyRecordForm>
  category?: DailyRecordCategory
  /** The nursery's item that it concerns. The item's first entry has `bought`. */
  item?: string
  bought?: { name: string; count: number; price: number }
  /** A phase of the establishment, with the costs of its sections and its own. */
  phase?: string
  sections?: Record<string, number>
  phaseCost?: number
}

/** What a form sends. */
export type Write = {
  method?: string
  path: string
  body?: object
  /** Only an administrator may send it. */
  needsAdmin?: boolean
  means?: Entry
  /** Updates the farm's entries once the server has answered, with the id of a new record. */
  after?: (id: string) => void
  /** The second write of the same press. */
  follows?: Write
}

type Person = Awaited<ReturnType<typeof signedIn>>

/** The key figures of all farms together. */
export const COMPANY = '/dashboard/financial-summary'
export type Company = Record<string, string>

export type Farm = Awaited<ReturnType<typeof createFarm>>

/** A new farm with a project of each sort, on which two people work and an investor looks. */
export async function createFarm(
  seed: number,
  people: readonly [Person, Person],
  investor: Person,
) {
  const random = makeRandom(seed)
  const entries = new Set<Entry>()

  const ask = async (person: Person, method: string, path: string, body?: object, more = {}) => {
    const answer = await person.ask(method, `/api${path}`, body, more)
    if (answer.status < 400) return answer.body
    throw new Error(`${method} ${path} ${JSON.stringify(body)}: ${answer.body?.error}`)
  }
  /** Sends some writes twice under the same key, as a phone does after a lost answer. */
  const send = async (
    write: Write,
    person = write.needsAdmin ? people[0] : random.one(people),
  ): Promise<string> => {
    const { method = 'POST', path, body, means, after, follows } = write
    const key = { 'Idempotency-Key': newWriteKey() }
    if (random.chance(0.2)) await ask(person, method, path, body, key)
    const id = (await ask(person, method, path, body, key))?.id
    if (follows) await send(follows, person)
    if (means) entries.add({ record: id, ...means })
    after?.(id)
    return id
  }
  const read = <Answer>(path: string): Promise<Answer> => ask(people[0], 'GET', path)
  const readAsInvestor = <Answer>(path: string): Promise<Answer> => ask(investor, 'GET', path)

  const company = await read<Company>(COMPANY)
  const { customer } = await readAsInvestor<{ customer: { id: string } }>('/investor/farms')
  const currency = random.one(['USD', 'KWD'])
  const own = { farm_code: newWriteKey(), name: 'مزرعة', currency, investor_id: customer.id }
  // An engineer sees the farms that they have created, and the office sees all.
  const id = await send(
    { path: '/farms', body: { farm: { ...own, flow_type: 'establish' }, projects: [] } },
    people[1],
  )
  const add = (project_type: string, fields = {}) =>
    send({
      path: `/farms/${id}/projects`,
      body: { name: project_type, project_type, ...fields },
    })
  const projects = {
    field: await add('wheat', { data: { direct_cost: '70' } }),
    greenhouse: await add('greenhouse'),
    herd: await add('sheep', { quantity: 300 }),
    nursery: await add('nursery'),
  }
  entries.add({ project: projects.field, costs: 70 })
  entries.add({ project: projects.herd, animals: 300 })
  const feed = { name: 'علف', category: 'feed', unit: 'bag', quantity: 0 }
  return {
    /** The entries of the project `field` while it is deleted. */
    bin: undefined as Entry[] | undefined,
    /** The company's key figures before this farm. */
    company,
    id,
    ...projects,
    currency,
    entries,
    random,
    send,
    read,
    readAsInvestor,
    feed: await send({ path: `/farms/${id}/warehouse`, body: feed }),
    /** Returns one of the entries that fit, if there are any. */
    pick(fits: (entry: Entry) => unknown) {
      const fitting = [...entries].filter(fits)
      return fitting.length > 0 ? random.one(fitting) : undefined
    },
  }
}
