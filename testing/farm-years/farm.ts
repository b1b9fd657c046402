import type { signedIn } from '../signed-in'
import { makeRandom } from '../offline-runs/random'
import type { DailyRecordCategory } from '@/features/farm-records'
import type { DailyRecordForm } from '@/features/projects/daily/form/entry-values'
import { newWriteKey } from '@/lib/api/write-key'
import type { Meaning } from './meanings'

export type Person = Awaited<ReturnType<typeof signedIn>>

export type Entry = Meaning & {
  /** The daily record that stands for it. */
  record?: string
  /** What stands in that record's form. */
  typed?: Partial<DailyRecordForm>
  category?: DailyRecordCategory
  /** The nursery's item that it concerns; the entry that brought that in also tells how. */
  item?: string
  bought?: { name: string; count: number; price: number }
  /** A phase of the establishment, with what its sections cost. */
  phase?: string
  sections?: Record<string, number>
}

export type Farm = Awaited<ReturnType<typeof foundFarm>>

/** A new farm with one project of each sort, and what has been entered there so far. */
export async function foundFarm(seed: number, people: [Person, Person], investor: Person) {
  const random = makeRandom(seed)
  const entries = new Set<Entry>()

  const ask = async (person: Person, method: string, path: string, body?: object, more = {}) => {
    const answer = await person.ask(method, `/api${path}`, body, more)
    if (answer.status < 400) return answer.body
    throw new Error(`${method} ${path} ${JSON.stringify(body)}: ${answer.body?.error}`)
  }
  /** Sends as a phone does: what gets no answer goes out again, under the same key. */
  const writeAs = async (person: Person, method: string, path: string, body?: object) => {
    const key = { 'Idempotency-Key': newWriteKey() }
    if (random.chance(0.2)) await ask(person, method, path, body, key)
    return ask(person, method, path, body, key)
  }
  const write = (method: string, path: string, body?: object) =>
    writeAs(random.one(people), method, path, body)
  const read = <Answer>(path: string): Promise<Answer> => ask(people[0], 'GET', path)
  const readAsInvestor = <Answer>(path: string): Promise<Answer> => ask(investor, 'GET', path)

  const { customer } = await readAsInvestor<{ customer: { id: string } }>('/investor/farms')
  const farm = {
    farm_code: newWriteKey(),
    name: 'مزرعة',
    flow_type: 'establish',
    investor_id: customer.id,
  }
  // Who founds a farm sees it, as the office does.
  const { id } = await writeAs(people[1], 'POST', '/farms', { farm, projects: [] })
  const add = async (project_type: string, fields = {}): Promise<string> => {
    const project = { name: project_type, project_type, ...fields }
    return (await write('POST', `/farms/${id}/projects`, project)).id
  }
  const projects = {
    field: await add('wheat'),
    greenhouse: await add('greenhouse'),
    herd: await add('sheep', { quantity: 300 }),
    nursery: await add('nursery'),
  }
  entries.add({ project: projects.herd, animals: 300 })
  const feed = { name: 'علف', category: 'feed', unit: 'bag', quantity: 0 }
  const { id: feedId } = await write('POST', `/farms/${id}/warehouse`, feed)

  return {
    ...{ id, ...projects, feedId: feedId as string, entries, random, people },
    ...{ read, readAsInvestor, write, writeAs },
    /** One of the entries, if any fits. */
    pick(fits: (entry: Entry) => unknown) {
      const fitting = [...entries].filter(fits)
      return fitting.length > 0 ? random.one(fitting) : undefined
    },
  }
}
