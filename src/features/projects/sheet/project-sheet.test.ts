/*
 * Checks, table by table, the tabs of a project's sheet, its harvest notice and its rows of basic
 * data. Every case states just the fields it is about, laid over an active wheat project.
 */
import type { FarmProject } from '@/features/farm-records'
import { addDays, today } from '@/lib/dates'
import { harvestState, projectFacts } from './project-facts'
import { projectSheetTabs } from './project-sheet-tabs'

const project = (fields: Partial<FarmProject>) =>
  ({ project_type: 'wheat', status: 'active', ...fields }) as FarmProject

test.each<[string, Partial<FarmProject>, string]>([
  [
    'admin',
    { project_type: 'tilapia' },
    'males mothers births production costs sales warehouse archive edit',
  ],
  [
    'admin',
    { project_type: 'nursery', show_costs_to_investor: false },
    'nursery production costs sales archive edit',
  ],
  ['employee', { project_type: 'hydroponic' }, 'crops production sales warehouse'],
  ['investor', { show_costs_to_investor: false }, 'production sales warehouse'],
  ['client', { show_revenue_to_investor: false }, 'production costs warehouse'],
])('the tabs of an %s on %j', (role, fields, tabs) => {
  // Only the admin may edit here. Joining the ids checks their order as well as their presence,
  // with `info daily` expected in front each time.
  const ids = projectSheetTabs(project(fields), role, role === 'admin').map(({ id }) => id)
  expect(ids.join(' ')).toBe(`info daily ${tabs}`)
})

test.each([
  [4, 'active', 'warning', 'متبقي 4 يوم للحصاد'],
  [0, 'active', 'warning', 'متبقي اليوم! للحصاد'],
  [-3, 'active', 'danger', 'تجاوز موعد الحصاد بـ 3 يوم'],
  [-3, 'harvested', 'warning', 'التاريخ المتوقع للحصاد'],
  [-3, 'completed', 'success', 'تم الحصاد'],
])('a harvest in %i days of a project that is %s', (days, status, tone, words) => {
  // The date is reckoned from today, so the cases hold on whichever day they run. The last two
  // share a date 3 days past, to show that the status decides before the countdown.
  const state = harvestState(project({ status, harvest_date: addDays(today(), days) }))
  expect([state.tone, state.lines[0]]).toEqual([tone, expect.stringContaining(words)])
})

// The capital of 0 must win over the 7 in `data`. The olive trees must stop ageing at the end
// date: 1 to 31 January is 30 days.
test.each<[Partial<FarmProject>, string, unknown]>([
  [{ project_type: 'greenhouse', area: '4', unit: 'plastic_houses' }, 'المساحة', '4 دونم'],
  [{ project_type: 'cucumber', quantity: 5000, unit: 'dunum' }, 'الكمية', '5,000'],
  [{ project_type: 'apiary', quantity: 50, unit: 'count' }, 'عدد الخلايا', '50 عدد'],
  [{ founding_capital: 0, data: { founding_capital: 7 } }, 'رأس المال التأسيسي', '0 $'],
  [{ data: { planting_year: 2020 } }, 'تاريخ بدء الزراعة', '01/01/2020'],
  [
    {
      project_type: 'olive',
      status: 'completed',
      planting_date: '2020-01-01',
      end_date: '2020-01-31',
    },
    'عمر الأشجار',
    '30 يوم',
  ],
])('of %j, %s is %s', (fields, label, value) => {
  expect(projectFacts(project(fields), '$').find((row) => row.label === label)?.value).toBe(value)
})
