/*
 * Checks splitArea on four projects: two units, one project without a unit and one area that isn't
 * a number.
 */
import { splitArea } from './area-split'

test('the area of a farm is split into plants, animals and buildings', () => {
  const { total, parts } = splitArea([
    { project_type: 'wheat', area: '9.5', unit: 'dunum' },
    { project_type: 'tomato', area: 500, unit: 'sqm' },
    { project_type: 'tilapia', area: 30 },
    { project_type: 'nursery', area: 'واسعة' },
  ])
  // 9.5 dunums and 500 sqm (0.5 dunum) make 10, tilapia adds 30, and the area in words counts as
  // 0.
  expect(total).toBe(40)
  expect(parts.map(({ label, percent }) => [label, percent])).toEqual([
    ['نباتي', 25],
    ['حيواني', 75],
  ])
})
