/*
 * Checks with fixed numbers how a herd is entered, counted, moved and read. `live` plays a list of
 * events on a project, keeping the recorded totals beside it, and returns the final groups and
 * total as one row. The other tables read stored data directly, in the several shapes in which
 * projects keep their numbers. The last tests look at the stored fields themselves, since later
 * readings start from them.
 */
import { moveHerd, enterHerd, presentQuantity, readHerd } from './herd'
import type { HerdCounts, HerdMoves, HerdProject, Recorded } from './herd-books'
import { countHerd, type HerdNumbers, withNews } from './herd-count'
import { HERDS } from './herd-table'

const project = (project_type: string, quantity: number | null, data = {}): HerdProject => ({
  project_type,
  quantity,
  data,
})

/**
 * Fixes the order male, female, young, in which the tables below write their rows of numbers.
 */
const listed = ({ male, female, young }: HerdCounts) => [male, female, young]

test.each(Object.keys(HERDS))('a herd of %s is read as it was entered and counted', (type) => {
  const entered = { project_type: type, ...enterHerd({ project_type: type }, entries(2, 30, 7)) }
  expect(readHerd(entered)).toMatchObject({ counts: entries(2, 30, 7), total: 39 })
  // The second set of numbers must replace the first and not add to it: 3, 20 and 9 make 32,
  // whatever the 39 before.
  const counted = { ...entered, ...countHerd(entered, entries(3, 20, 9)) }
  expect(readHerd(counted)).toMatchObject({ counts: entries(3, 20, 9), total: 32 })
})

/**
 * The test above may use this constant before its line because its callback runs only after the
 * module has loaded. The table of events calls it while loading, so it must stay above that table.
 */
const entries = (male: number, female: number, young: number) => ({ male, female, young })

/** What happens to a herd, in order: what is recorded, counted, moved, or learned late. */
type Event =
  | { born?: number; died?: number; late?: boolean }
  | { counted: HerdNumbers }
  | { moved: HerdMoves; isSale?: boolean; late?: boolean }

function live(herd: HerdProject, events: Event[]) {
  const recorded = { total_births: 0, total_deaths: 0 }
  let [now, clock] = [herd, Date.parse('2026-03-01T08:00:00')]
  for (const event of events) {
    // Each event gets a minute of its own, so that what happens after a count is also later by the
    // clock.
    clock += 60_000
    if ('counted' in event) {
      now = { ...now, ...countHerd(now, event.counted, recorded, new Date(clock)) }
      // A count changes no recorded total, so it skips the part that raises them.
      continue
    }
    // Late news is dated at time 0, before any count in the list, although it arrives after it.
    const at = event.late ? 0 : clock
    const { born: births = 0, died: deaths = 0 } = 'moved' in event ? {} : event
    // As in the books of a real project, the totals must include the news by the time `withNews`
    // gets them.
    recorded.total_births += births
    recorded.total_deaths += deaths
    const news = 'moved' in event ? { moves: event.moved, isSale: event.isSale } : {}
    now = withNews(now, { at, births, deaths, ...news }, recorded)
  }
  const { counts, total } = readHerd(now, recorded)
  return [...listed(counts), total]
}

/**
 * If 490 hens are counted, 10 of the 500 are known to be gone. Then 15 earlier deaths that arrive
 * late take off only the 5 that the count had not shown, which leaves 485, while 10 later deaths
 * leave 480.
 */
const hens = project('chicken', 500, { hens: 500 })
/**
 * With 50 dead, 350 of the 400 are left. Counting 280 ewes explains 20 of the deaths, so the other
 * 30 are taken from the rams, which read 70. When the rams are then counted as 100, the total
 * rises to 380.
 */
const flock = project('sheep', 400, { sheep: { ewes: 300, rams: 100 } })
const rabbits = project('rabbit', 38, { rabbit: { males: 5, females: 25, kits: 8 } })
const goats = project('goat', 11, { does: 11 })
/**
 * Nobody is in a group here. After 30 deaths and a count of 100 ewes the total is 150, so 50 sheep
 * stay outside the groups. A count of 200 ewes is more than the 180 sheep and raises the total to
 * 200.
 */
const bare = project('sheep', 180)

// prettier-ignore
test.each<[string, HerdProject, Event[], number[]]>([
  ['500 hens, 200 hatched, 60 hens dead; hens counted 440', hens, [{ born: 200, died: 60 }, { counted: { female: 440 } }], [0, 440, 200, 640]],
  ['100 of 500 hens dead, then 20 hatched', hens, [{ died: 100 }, { born: 20 }], [0, 400, 20, 420]],
  ['hens counted 490, then 10 earlier deaths arrive', hens, [{ counted: { female: 490 } }, { died: 10, late: true }], [0, 490, 0, 490]],
  ['hens counted 490, then 15 earlier deaths arrive', hens, [{ counted: { female: 490 } }, { died: 15, late: true }], [0, 485, 0, 485]],
  ['hens counted 490, then 10 more die', hens, [{ counted: { female: 490 } }, { died: 10 }], [0, 480, 0, 480]],
  ['hens counted 490, then an earlier sale of 10 arrives', hens, [{ counted: { female: 490 } }, { moved: { female: -10 }, isSale: true, late: true }], [0, 490, 0, 490]],
  ['100 deaths typed for 10, counted 490, record corrected, 30 more die', hens, [{ died: 100 }, { counted: { female: 490 } }, { died: -90, late: true }, { died: 30 }], [0, 460, 0, 460]],
  ['100 deaths typed for 10, counted 440, record corrected', hens, [{ died: 100 }, { counted: { female: 440 } }, { died: -90, late: true }], [0, 440, 0, 440]],
  ['100 deaths typed for 10, counted 490, and 50 chicks hatch', hens, [{ died: 100 }, { counted: { female: 490 } }, { born: 50 }], [0, 490, 50, 540]],
  ['300 ewes, 100 rams, 50 dead; ewes counted 280', flock, [{ died: 50 }, { counted: { female: 280 } }], [70, 280, 0, 350]],
  ['and then the rams are 100 all the same', flock, [{ died: 50 }, { counted: { female: 280 } }, { counted: { male: 100 } }], [100, 280, 0, 380]],
  ['rabbits 5, 25, 8, one dead; counted 5, 30, 20', rabbits, [{ died: 1 }, { counted: entries(5, 30, 20) }], [5, 30, 20, 55]],
  ['a kid by the daily record, one by the register; one sold, the registered one dies', goats, [{ born: 1 }, { moved: { young: 1 } }, { moved: { young: -1 }, isSale: true }, { moved: { young: -1 } }], [0, 11, 0, 11]],
  ['three kids in the records, of which two are sold', goats, [{ born: 3 }, { moved: { young: -2 }, isSale: true }], [0, 11, 1, 12]],
  ['new cocks bring no dead hen back', hens, [{ died: 100 }, { counted: { male: 20 } }], [20, 400, 0, 420]],
  ['ewes in a flock without groups', bare, [{ died: 30 }, { counted: { female: 100 } }], [0, 100, 0, 150]],
  ['more ewes than there were sheep', bare, [{ counted: { female: 200 } }], [0, 200, 0, 200]],
  ['rams sold from no group, then ewes counted', bare, [{ moved: { male: -3 }, isSale: true }, { counted: { female: 100 } }], [0, 100, 0, 177]],
  ['hives, of which some have split', project('apiary', 40), [{ born: 5 }, { counted: { total: 43 } }, { moved: { ungrouped: -14 } }], [0, 0, 0, 29]],
  ['fewer fish than their groups say', project('fish', 90, { fish: { fry: 90 } }), [{ counted: { total: 70 } }, { born: 2 }], [0, 0, 72, 72]],
  ['more deaths than there were animals', goats, [{ died: 30 }], [0, 0, 0, 0]],
])('%s', (_, herd, events, numbers) => {
  expect(live(herd, events)).toEqual(numbers)
})

/**
 * The 20 ewes still include the 5 sold, so 15 are left, and 19 with the lambs. Both a quantity of
 * 24 and one of 19 must read as these 19. With 30, six are in no group, and each limit is six
 * above its count: 6, 21 and 10.
 */
const ewes = { sheep: { ewes: 20, ewes_sold: 5, lambs: 4 } }
/**
 * The 40 hatched, stored as text, less the 10 sold make the 30 expected. The 5 in `chicks` do not
 * come on top.
 */
const hatched = { chicks: 5, chick_sold: 10, hatch_records: [{ hatched_count: '40' }] }
/**
 * Only what was recorded after the count changes the herd. With totals of 4 births and 5 deaths, 2
 * of each are new, so 1 kid becomes 3 and the total stays 9. Two recorded kids sold make that 1
 * and 7.
 */
const older = { goat_kids: 1, recorded_at_count: { total_births: 2, total_deaths: 3 } }

// prettier-ignore
test.each<[string, HerdProject, Recorded, number[], number[], number]>([
  ['sheep whose quantity still holds the sold', project('sheep', 24, ewes), {}, [0, 15, 4], [0, 15, 4], 19],
  ['sheep whose quantity was lowered', project('sheep', 19, ewes), {}, [0, 15, 4], [0, 15, 4], 19],
  ['sheep of which most have died', project('sheep', 24, ewes), { total_deaths: 17 }, [0, 2, 2], [0, 2, 2], 2],
  ['sheep of which six are in no group', project('sheep', 30, ewes), {}, [0, 15, 4], [6, 21, 10], 25],
  ['cows as a new project stores them', project('cows', 50, { cows: { cows: 50 } }), { total_births: 3 }, [0, 50, 3], [0, 50, 3], 53],
  ['50 cattle in no group, and one cow', project('cows', 51, { dairy_cows: 1 }), {}, [0, 1, 0], [50, 51, 50], 51],
  ['calves in their first place that is not 0', project('cows', 4, { cow_calves: 4, calves: 2 }), {}, [0, 0, 4], [0, 0, 4], 4],
  ['calves in records alone', project('cows', 1, { calves: 0, calf_records: [{ sold: true }, {}] }), {}, [0, 0, 1], [0, 0, 1], 1],
  ['hatched chicks', project('poultry', 0, hatched), {}, [0, 0, 30], [0, 0, 30], 30],
  ['goats counted before counts had a time', project('goat', 9, older), { total_births: 4, total_deaths: 5 }, [0, 0, 3], [6, 6, 9], 9],
  ['and of which two recorded kids were sold', project('goat', 9, { ...older, recorded_births_sold: 2 }), { total_births: 4, total_deaths: 5 }, [0, 0, 1], [6, 6, 7], 7],
])('the figures and limits of %s', (_, herd, recorded, counts, limits, total) => {
  const read = readHerd(herd, recorded)
  // The counts can add up to more than the total when nobody knows which group lost animals. With
  // 17 of 19 sheep dead, the last two may be ewes or lambs, so both groups read 2 and the total is
  // 2.
  expect([listed(read.counts), listed(read.limits), read.total]).toEqual([counts, limits, total])
  expect(presentQuantity(herd, recorded)).toBe(total)
})

test('deaths that were typed by mistake are taken back, also where the server tells no count of it', () => {
  const counted = { ...flock, ...countHerd(flock, { female: 290 }, { total_deaths: 150 }) }
  // One counted herd is read with three totals of deaths, and no news of the correction reaches
  // the project. With 150 deaths the 100 rams are used up and the 290 counted ewes remain. With
  // 15, ten are the missing ewes and five are rams, so 385 remain, and with 35 it is 365.
  const totals = [150, 15, 35].map((total_deaths) => readHerd(counted, { total_deaths }).total)
  expect(totals).toEqual([290, 385, 365])
})

test('a count reaches every place that holds a number, and leaves the rest', () => {
  const flock = project('chicken', 50, { chicken: { hens: 50, total_count: 50, breed: 'بلدي' } })
  expect(countHerd(flock, { female: 60 })).toMatchObject({
    quantity: 60,
    data: { hens: 60, chicken: { hens: 60, total_count: 60, breed: 'بلدي' } },
  })
  const sheep = project('sheep', 30, { sheep: { ewes: 30 } })
  // A sale from a group that has a place for its sold leaves the quantity and the ewes at 30 and
  // notes the 5 beside them. A count of 28 must therefore be stored as 33, or the sold would be
  // taken off twice.
  const sold = { ...sheep, ...moveHerd(sheep, { female: -5 }, { isSale: true }) }
  expect(sold).toMatchObject({ quantity: 30, data: { sheep: { ewes: 30, ewes_sold: 5 } } })
  expect(countHerd(sold, { female: 28 })).toMatchObject({
    quantity: 33,
    data: { sheep: { ewes: 33, ewes_sold: 5 } },
  })
  // The counted 35 are stored as they are: the 2 deaths recorded before are already missing from
  // the count.
  expect(countHerd(project('apiary', 40), { total: 35 }, { total_deaths: 2 })).toMatchObject({
    quantity: 35,
    data: { hive_count: 35 },
  })
})
