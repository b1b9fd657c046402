/*
 * Applies one write at a time to hand-written summaries with `withWaitingTotals` and compares
 * counts, money, deaths, eggs and harvests with sums that can be checked by hand. Each call starts
 * from the same summaries, so no case builds on the result of another.
 */
import { ownChange } from '@/lib/own-changes'
import { producedBy, withWaitingTotals } from './project-summary'

const place = { farm_id: 'farm', project_id: 'project' }
const entry = {
  ...place,
  record_date: '2026-03-02',
  sale_quantity: '4',
  sale_price_per_unit: '2.5',
}
const queuedAt = Date.parse('2026-03-02T10:00:00Z')

test('records that wait count in the totals of their project: new, changed and deleted', () => {
  const summaries = [
    { project_id: 'project', records_count: 1, total_revenue: 10, total_deaths: 1 },
    { project_id: 'other', records_count: 4 },
  ]
  const after = (method: 'POST' | 'PATCH' | 'DELETE', path: string, body: object, about?: object) =>
    withWaitingTotals(summaries, { id: 1, method, path, body, about, queuedAt })
  const dead = (deaths_count: string) => ({ extra_data: { deaths_count } })
  // One record is added: 1 + 1 = 2 records, 10 + 4 × 2.5 = 20 revenue and 1 + 3 = 4 deaths.
  const [project, other] = after('POST', '/daily-records', { ...entry, ...dead('3') })
  expect(project).toMatchObject({ records_count: 2, total_revenue: 20, total_deaths: 4 })
  // `toBe` demands the very same object: summaries of other projects are passed through without
  // being copied.
  expect(other).toBe(summaries[1])

  const stored = { ...entry, total_revenue: 10, ...dead('1') }
  const changes = {
    sale_quantity: '2',
    extra_data: ownChange(stored.extra_data, dead('5').extra_data),
  }
  // The old record is taken back before the new one counts: revenue 10 - 10 + 2 × 2.5 = 5, deaths
  // 1 - 1 + 5 = 5.
  expect(after('PATCH', '/daily-records/a', changes, stored)[0]).toMatchObject({
    records_count: 1,
    total_revenue: 5,
    total_deaths: 5,
  })
  expect(after('DELETE', '/daily-records/a', {}, stored)[0]).toMatchObject({
    records_count: 0,
    total_revenue: 0,
    total_deaths: 0,
  })
})

test('a waiting harvest is added to the total in its unit, and a corrected one replaces the old', () => {
  const summary = { project_id: 'project', unit: 'كغ', total_production: 60, total_eggs: 30 }
  const harvest = (quantity: number, production_unit: string) => ({
    ...place,
    project: { name: 'حقل', project_type: 'tomato' },
    production_quantity: quantity,
    production_unit,
    extra_data: { egg_count: '5' },
  })
  const after = (method: 'POST' | 'PATCH', path: string, body: object, about?: object) => {
    const [project] = withWaitingTotals([summary], { id: 1, method, path, body, about, queuedAt })
    return [producedBy(project!), project!.total_eggs]
  }
  const [kilos, crates] = [harvest(10, 'كجم'), harvest(4, 'صندوق')]
  // Both spellings of the kilogram end up in one sum, 60 + 10 = 70.
  expect(after('POST', '/daily-records', kilos)).toEqual([[{ unit: 'كغ', sum: 70 }], 35])
  // The corrected harvest leaves 60 - 10 = 50 kilograms and opens a second unit with 4. Eggs stay
  // at 30 - 5 + 5 = 30.
  expect(after('PATCH', '/daily-records/a', crates, kilos)).toEqual([
    [
      { unit: 'كغ', sum: 50 },
      { unit: 'صندوق', sum: 4 },
    ],
    30,
  ])
})
