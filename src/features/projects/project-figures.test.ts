/*
 * Tests the figures shown for projects: donut slices, groups, durations, progress and the age of
 * trees. The helper `project` supplies an active wheat project without an area, and each case
 * overrides only the fields it is about. The clock is fixed for the whole file, because progress
 * and ages are counted up to today.
 */
import type { FarmProject } from '@/features/farm-records'
import { buildDonutSlices } from './list/build-donut-slices'
import { groupProjects, lookOfType } from './list/project-groups'
import { projectProgress, treeAge } from './list/project-progress'
import { computeAgeFromDate } from './project-duration'

const project = (fields: Partial<FarmProject>) =>
  ({ status: 'active', project_type: 'wheat', area: null, ...fields }) as FarmProject

// Half past midnight is local time. East of Greenwich by an hour or more, the UTC date is still
// the day before, so code that took today from UTC would fail there.
beforeAll(() => {
  jest.useFakeTimers({ now: new Date('2026-03-11T00:30:00'), doNotFake: ['performance'] })
})
afterAll(() => jest.useRealTimers())

test('donut slices are as large as the area, or as the number of projects without one', () => {
  const values = (projects: FarmProject[]) => buildDonutSlices(projects).map(({ value }) => value)
  const sheep = project({ project_type: 'sheep' })
  // The two wheat areas, one of them text, add up to 8, and the sheep without an area count as 1.
  // In the next line nothing has an area, so the slices are two sheep and one wheat.
  expect(values([project({ area: '5' }), sheep, project({ area: 3 })])).toEqual([8, 1])
  expect(values([sheep, project({}), sheep])).toEqual([2, 1])
  expect(buildDonutSlices([project({ project_type: 'spaceport' })])[0]!.label).toBe('أخرى')
})

test('a project is listed in one group; its card looks like its first category, or else like trees', () => {
  const groupOf = (type: string) =>
    groupProjects([project({ project_type: type })]).find(({ projects }) => projects.length)?.key
  expect(['wheat', 'olive', 'spaceport', 'warehouse'].map(groupOf)).toEqual([
    'crops',
    'trees',
    '_other',
    'food_processing',
  ])
  expect(['wheat', 'sheep', 'olive'].map((type) => lookOfType(type).key)).toEqual([
    'trees',
    'livestock',
    'trees',
  ])
})

test.each([
  ['2026-03-12', null, null],
  // A project that began today is a day old tomorrow, whatever the hour.
  ['2026-03-11', null, '0 يوم'],
  ['2026-03-10', null, '1 يوم'],
  ['2025-01-01', '2026-01-01', '1 سنة'],
  ['2025-01-01', '2026-02-05', '1 سنة و35 يوم'],
  ['قديماً', null, null],
  [null, null, null],
])('from %s to %s: %s', (from, to, expected) => {
  expect(computeAgeFromDate(from, to)).toBe(expected)
})

// In the first case 10 of 20 days have passed, which gives 50. Equal dates leave no span to divide
// by, hence null, unless the status is harvested.
test.each<[Partial<FarmProject>, number | null]>([
  [{ planting_date: '2026-03-01', harvest_date: '2026-03-21' }, 50],
  [{ planting_date: '2026-04-01', harvest_date: '2026-05-01' }, 0],
  [{ planting_date: '2025-04-01', harvest_date: '2025-05-01' }, 100],
  [{ planting_date: '2026-03-01', harvest_date: '2026-03-01' }, null],
  [{ planting_date: '2026-03-01' }, null],
  [{ project_type: 'sheep', planting_date: '2026-03-01', harvest_date: '2026-03-21' }, null],
  [{ project_type: 'sheep', is_completed: true }, 100],
  [{ status: 'harvested' }, null],
  [{ status: 'harvested', planting_date: '2026-03-01', harvest_date: '2026-03-01' }, 100],
])('the progress of %j is %s', (fields, expected) => {
  expect(projectProgress(project(fields))).toBe(expected)
})

test('trees stop ageing when their project ends', () => {
  const grove = { project_type: 'olive', planting_date: '2024-01-01', end_date: '2024-01-31' }
  expect(treeAge(project({ ...grove, status: 'completed' }))).toBe('30 يوم')
  // Still active, so the end date is ignored. The 800 days up to the fixed today are 2 × 365 + 70,
  // with the leap day counted among the 70.
  expect(treeAge(project(grove))).toBe('2 سنة و70 يوم')
})
