import {
  type HerdCounts,
  type HerdProject,
  moveHerd,
  presentQuantity,
  readHerd,
  type Recorded,
  recountHerd,
} from './herd'
import { HERDS } from './herd-table'

const project = (project_type: string, quantity: number | null, data = {}) => ({
  project_type,
  quantity,
  data,
})

test.each(Object.keys(HERDS))('a herd of %s is read as it was counted', (type) => {
  const counts = { male: 2, female: 30, young: 7 }
  const counted = recountHerd(project(type, null), counts)
  expect(readHerd({ project_type: type, ...counted }, 'form')).toMatchObject({ counts, total: 39 })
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

test('sold ewes stay in the stored numbers, and out of what people read and type', () => {
  const before = project('sheep', 30, { sheep: { ewes: 30 } })
  const flock = { ...before, ...moveHerd(before, { female: -5 }, { isSale: true }) }
  expect(flock).toMatchObject({ quantity: 30, data: { sheep: { ewes: 30, ewes_sold: 5 } } })
  expect([readHerd(flock, 'form').counts.female, presentQuantity(flock)]).toEqual([25, 25])
  expect(recountHerd(flock, { female: 28 })).toMatchObject({
    quantity: 33,
    data: { sheep: { ewes: 33, ewes_sold: 5 } },
  })
})

const ewes = { sheep: { ewes: 20, ewes_sold: 5, lambs: 4 } }
const hatched = { chicks: 5, chick_sold: 10, hatch_records: [{ hatched_count: '40' }] }
const born = { total_births: 3 }

// prettier-ignore
test.each([
  ['sheep whose quantity still holds the sold', project('sheep', 24, ewes), {}, [0, 15, 4], [0, 15, 4], 19],
  ['sheep whose quantity was lowered', project('sheep', 19, ewes), {}, [0, 15, 4], [0, 15, 4], 19],
  ['sheep with three lambs born', project('sheep', 19, ewes), born, [0, 15, 7], [0, 15, 7], 22],
  ['sheep of which most have died', project('sheep', 24, ewes), { total_deaths: 17 }, [0, 15, 4], [0, 2, 2], 2],
  ['sheep of which six are in no group', project('sheep', 30, ewes), {}, [0, 15, 10], [6, 21, 10], 25],
  ['cows as a new project stores them', project('cows', 50, { cows: { cows: 50 } }), born, [0, 50, 3], [0, 50, 3], 53],
  ['50 cattle in no group, and one cow', project('cows', 51, { dairy_cows: 1 }), {}, [0, 1, 0], [50, 51, 50], 51],
  ['calves in their first place that is not 0', project('cows', 4, { cow_calves: 4, calves: 2 }), {}, [0, 0, 4], [0, 0, 4], 4],
  ['calves in records alone', project('cows', 1, { calves: 0, calf_records: [{ sold: true }, {}] }), {}, [0, 0, 1], [0, 0, 1], 1],
  ['hatched chicks', project('poultry', 0, hatched), {}, [0, 0, 30], [0, 0, 30], 30],
])('the figures and limits of %s', (_, herd, recorded, counts, limits, total) => {
  const read = readHerd(herd, 'overview', recorded)
  const listed = ({ male, female, young }: HerdCounts) => [male, female, young]
  expect([listed(read.counts), listed(read.limits), read.total]).toEqual([counts, limits, total])
})

test('each screen reads its own place first, and a new count reaches them all', () => {
  const cows = project('cows', 0, {
    bulls: 1,
    cow_calves: 2,
    calves: 3,
    cows: { bulls: 4, calves: 5 },
  })
  const shown = (herd: HerdProject) =>
    (['overview', 'form', 'card'] as const).map((screen) => {
      const { male, young } = readHerd(herd, screen).counts
      return `${male} ${young}`
    })
  expect(shown(cows)).toEqual(['1 2', '1 5', '4 5'])
  expect(shown({ ...cows, ...recountHerd(cows, { young: 7 }) })).toEqual(['1 7', '1 7', '4 7'])
})

const hens = project('chicken', 500, { hens: 500 })
const flock = project('sheep', 400, { sheep: { ewes: 300, rams: 100 } })

// prettier-ignore
test.each<[string, HerdProject, Recorded, Parameters<typeof recountHerd>[1], number]>([
  ['hens of which 100 died are 400', hens, { total_deaths: 100 }, { female: 400 }, 400],
  ['hens may be more than was thought', hens, { total_deaths: 100 }, { female: 480 }, 480],
  ['new cocks bring no dead hen back', hens, { total_deaths: 100 }, { male: 20 }, 420],
  ['20 of 50 dead were ewes, so 30 were rams', flock, { total_deaths: 50 }, { female: 280 }, 350],
  ['born lambs stay when the ewes are counted', flock, { total_births: 9 }, { female: 280 }, 389],
  ['lambs are counted with those born', flock, { total_births: 9 }, { young: 8 }, 408],
  ['sheep in no group', project('sheep', 180), { total_deaths: 30 }, { female: 100 }, 150],
  ['hives', project('apiary', 40, { hive_count: 40 }), { total_births: 5 }, { total: 43 }, 43],
  ['fewer fish than their groups say', project('fish', 90, { fish: { fry: 90 } }), {}, { total: 70 }, 70],
])('%s: a count stands on every screen until more is recorded', (_, before, recorded, counted, total) => {
  const after = { ...before, ...recountHerd(before, counted, recorded) }
  const totals = (since: Recorded) => [
    presentQuantity(after, since),
    readHerd(after, 'form', since).total,
    readHerd(after, 'overview', since).limits.ungrouped,
  ]
  expect(totals(recorded)).toEqual([total, total, total])
  const { total_births = 0, total_deaths = 0 } = recorded as Record<string, number>
  const later = { total_births: total_births + 2, total_deaths: total_deaths + 5 }
  expect(totals(later)).toEqual([total - 3, total - 3, total - 3])
})

test('the dead of a herd of one group are missing from that group', () => {
  const { counts, limits } = readHerd(hens, 'overview', { total_deaths: 100 })
  expect([counts.female, limits.female]).toEqual([400, 400])
})

test.each([
  ['a transfer', project('cows', 9, { calves: 9 }), { young: -1, female: 1 }, [0, 1, 8], 9],
  ['a loss from no group', project('sheep', 180), { male: -3 }, [0, 0, 0], 177],
  [
    'a ewe after sales from no group',
    project('sheep', 9, { sheep: { ewes_sold: 2 } }),
    { female: 1 },
    [0, 1, 0],
    8,
  ],
  ['hives', project('apiary', null, { hive_count: 40 }), { ungrouped: -4 }, [0, 0, 0], 36],
])('%s moves the herd by its number', (_, before, moves, counts, total) => {
  const after = readHerd({ ...before, ...moveHerd(before, moves) }, 'card')
  expect([Object.values(after.counts), after.total]).toEqual([counts, total])
})
