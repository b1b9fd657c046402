import { moveHerd, readHerd, recountHerd } from './herd'
import { HERDS } from './herd-table'

const project = (project_type: string, quantity: number | null, data = {}) => ({
  project_type,
  quantity,
  data,
})

test.each(Object.keys(HERDS))('a herd of %s is read as it was counted', (type) => {
  const counts = { male: 2, female: 30, young: 7 }
  const counted = recountHerd(project(type, null), counts)
  expect(readHerd({ project_type: type, ...counted })).toMatchObject({ counts, total: 39 })
})

test('more hens make a larger flock, in every place that holds them', () => {
  const flock = project('chicken', 50, { chicken: { hens: 50, total_count: 50, breed: 'بلدي' } })
  expect(recountHerd(flock, { female: 60 })).toMatchObject({
    quantity: 60,
    data: { hens: 60, chicken: { hens: 60, total_count: 60, breed: 'بلدي' } },
  })
  expect(recountHerd(flock, { female: 40 }).quantity).toBe(40)
})

test.each([
  [100, 180],
  [200, 200],
])('180 sheep without groups that get %i ewes are %i', (female, total) => {
  expect(recountHerd(project('sheep', 180), { female }).quantity).toBe(total)
})

test('sold ewes stay in the stored number, and out of what people read and type', () => {
  const sold = moveHerd(
    project('sheep', 30, { sheep: { ewes: 30 } }),
    { female: -5 },
    { isSale: true },
  )
  expect(sold).toMatchObject({
    quantity: 25,
    data: { sheep: { ewes: 30, ewes_sold: 5, total_count: 25 } },
  })
  const flock = { project_type: 'sheep', ...sold }
  expect(readHerd(flock).counts.female).toBe(25)
  expect(recountHerd(flock, { female: 28 })).toMatchObject({
    quantity: 28,
    data: { sheep: { ewes: 33, ewes_sold: 5 } },
  })
})

test.each([
  ['a transfer', project('cows', 9, { calves: 9 }), { young: -1, female: 1 }, [0, 1, 8], 9],
  ['a loss from no group', project('sheep', 180), { male: -3 }, [0, 0, 0], 177],
  ['hives', project('apiary', null, { hive_count: 40 }), { ungrouped: -4 }, [0, 0, 0], 36],
])('%s moves the herd by its number', (_, before, moves, counts, total) => {
  const after = readHerd({ ...before, ...moveHerd(before, moves) })
  expect([Object.values(after.counts), after.total]).toEqual([counts, total])
})
