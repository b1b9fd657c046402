/*
 * Tests how `withEntriesOfProjects` merges the entries typed into a project with the server's
 * answer. Each row gives the changed filters, the sums received, the sums expected and the days
 * expected, newest first.
 */
import { type FarmProject, withProjectEntries } from '@/features/farm-records'
import { type FarmArchivePage, CLEARED_FILTERS, withEntriesOfProjects } from './farm-archive'

/**
 * In 2026 this project spent 40 and earned 10 × 8 = 80, so the year's revenue is 100 + 80 = 180
 * and the net 30 + 80 − 40 = 70. The cost of 500 has no date of its own and falls outside 2026.
 */
const crop = {
  id: 'house',
  farm_id: 'farm',
  start_date: '2025-02-01',
  data: {
    costs: [{ amount: '500' }, { date: '2026-03-01', amount: 40 }],
    production_entries: [{ date: '2026-04-01', quantity: 10, price: 8 }],
  },
} as unknown as FarmProject

const sums = { total_records: 3, total_revenue: 100, net_profit: 30 }
const filters = { ...CLEARED_FILTERS, year: '2026', month: '' }

test.each<[string, object, object, object, string[]]>([
  ['of a year', {}, sums, { total_revenue: 180, net_profit: 70 }, ['2026-04-01', '2026-03-01']],
  [
    'of a month',
    { month: '2026-03' },
    sums,
    { total_revenue: 100, net_profit: -10 },
    ['2026-03-01'],
  ],
  [
    'of sales',
    { operation_type: 'sale' },
    sums,
    { total_revenue: 180, net_profit: 110 },
    ['2026-04-01'],
  ],
  ['of another project', { project_id: 'other' }, sums, sums, []],
  ['of what somebody entered', { employee_id: 'person' }, sums, sums, []],
  [
    'without the hidden money',
    { month: '2026-04' },
    { total_records: 3 },
    { total_revenue: undefined },
    ['2026-04-01'],
  ],
])(
  'the archive %s lists only the projects’ entries that fit its filters',
  (_, changes, received, shown, days) => {
    const answer = { records: [], summary: received } as unknown as FarmArchivePage
    const entries = withProjectEntries([], [crop], false)
    const chosen = { ...filters, ...changes }
    const { summary, records } = withEntriesOfProjects(answer, entries, chosen, 0)
    expect(summary).toMatchObject({ ...shown, total_records: 3 + days.length })
    expect(records.map(({ record_date }) => record_date)).toEqual(days)
    // On a later page the sums still include the entries, but the rows stay the server's.
    expect(withEntriesOfProjects(answer, entries, chosen, 1)).toEqual({ ...answer, summary })
  },
)
