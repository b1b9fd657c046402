/*
 * Checks two pure helpers with worked values: how the projects' areas are summed and shared out,
 * and how a file name is made fit for storage.
 */
import { storedName } from '@/lib/stored-files'
import { splitArea } from './overview/area-split'

test('the area of a farm falls on plants, animals and buildings', () => {
  const { total, parts } = splitArea([
    { project_type: 'wheat', area: '9.5', unit: 'dunum' },
    { project_type: 'tomato', area: 500, unit: 'sqm' },
    { project_type: 'tilapia', area: 30 },
    { project_type: 'nursery', area: 'واسعة' },
  ])
  // 9.5 dunum, 500 sqm as 0.5 and 30 without a unit make 40; the area written in words adds
  // nothing. Plants have 10 of the 40, fish 30.
  expect(total).toBe(40)
  expect(parts.map(({ label, percent }) => [label, percent])).toEqual([
    ['نباتي', 25],
    ['حيواني', 75],
  ])
})

test('a stored file keeps what the storage can take of its name', () => {
  // Each of the three Arabic letters and the space becomes an underscore, after the `5_` in front.
  expect(storedName('عقد 12.pdf', 5)).toBe('5_____12.pdf')
  expect(storedName('../a/b.png', 5)).toBe('5_.._a_b.png')
})
