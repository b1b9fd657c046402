/*
 * Applies single waiting writes to the record list of one project and checks which rows result, in
 * what order and with what revenue. The entry sells 4 at 2.5, so its own revenue is 10.
 */
import { toDailyRecord } from './daily-record'
import { withWaitingRecord } from './use-daily-records'

const place = { farm_id: 'farm', project_id: 'project' }
const entry = {
  ...place,
  record_date: '2026-03-02',
  sale_quantity: '4',
  sale_price_per_unit: '2.5',
}
const queuedAt = Date.parse('2026-03-02T10:00:00Z')
const listed = (id: string, fields: object) =>
  toDailyRecord({ ...entry, total_revenue: 10, id, ...fields })
const apply = (
  rows: ReturnType<typeof listed>[],
  method: 'POST' | 'PATCH',
  path: string,
  body: object,
) => withWaitingRecord(place)(rows, { id: 1, method, path, body, queuedAt })

test('a waiting record is listed at its date with its revenue, and only in its own project', () => {
  const rows = [
    listed('later', { record_date: '2026-03-05' }),
    listed('earlier', { record_date: '2026-03-01' }),
  ]
  // Index 1 is the place between 5 March and 1 March, since the list runs from the newest to the
  // oldest.
  expect(apply(rows, 'POST', '/daily-records', entry)[1]).toMatchObject({
    waiting: 'creation',
    total_revenue: 10,
  })
  expect(apply(rows, 'POST', '/daily-records', { ...entry, project_id: 'other' })).toEqual(rows)
})

test('a waiting sale from the store has the category of its project', () => {
  // The sale itself names no project type; `sheep` in `about` is what leads to `livestock`.
  const about = { project: { name: 'غنم', project_type: 'sheep' } }
  const sale = { id: 1, method: 'POST', path: '/sell-from-storage', body: entry, about } as const
  expect(withWaitingRecord(place)([], { ...sale, queuedAt })).toMatchObject([
    { project_category: 'livestock', total_revenue: 10 },
  ])
})

test('a waiting change affects the revenue only if it changes the sale', () => {
  // 11 differs from 4 × 2.5 on purpose: a needless recalculation would turn it into 10. A new
  // price of 3 does recalculate, to 4 × 3 = 12.
  const rows = [listed('a', { total_revenue: 11 })]
  const revenueAfter = (changes: object) =>
    apply(rows, 'PATCH', '/daily-records/a', changes)[0]?.total_revenue
  expect([revenueAfter({ notes: 'x' }), revenueAfter({ sale_price_per_unit: '3' })]).toEqual([
    11, 12,
  ])
})
