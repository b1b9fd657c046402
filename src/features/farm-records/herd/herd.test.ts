/*
 * Checks the herd arithmetic of `./herd` by running its functions on small projects and comparing
 * plain numbers. The first tests feed counts, births, deaths, sales and moves through `live`,
 * which carries the changed project and the recorded totals from one event to the next, then reads
 * the herd once at the end. The later tests give `readHerd` stored data in different shapes, or
 * look at the fields that `herdAfterCount` writes. Nothing is shared between cases except constant
 * projects, which stay intact because the herd functions return new objects.
 */
import {
  herdAfterCount,
  type HerdCounts,
  type HerdMoves,
  type HerdNumbers,
  type HerdProject,
  herdAfterMoves,
  currentQuantity,
  readHerd,
  type RecordedTotals,
  withLateRecords,
} from './herd'
import { HERDS } from './herd-table'

const project = (project_type: string, quantity: number | null, data = {}): HerdProject => ({
  project_type,
  quantity,
  data,
})

/**
 * Fixes the order of the bare number lists in the tables below: males, females, young.
 */
const listed = ({ male, female, young }: HerdCounts) => [male, female, young]
const groups = (male: number, female: number, young: number) => ({ male, female, young })

// Runs for each project type in `HERDS`, so a type whose keys are written in one place and read
// from another would fail here. The project starts without `data` or `quantity`.
test.each(Object.keys(HERDS))('a herd of %s is read as it was counted', (type) => {
  const entered = {
    project_type: type,
    ...herdAfterCount({ project_type: type }, groups(2, 30, 7)),
  }
  expect(readHerd(entered)).toMatchObject({ counts: groups(2, 30, 7), total: 39 })
  // The second count has fewer females than the first. As all three groups are counted, no animals
  // are left ungrouped and the total is simply 3 + 20 + 9 = 32.
  const counted = { ...entered, ...herdAfterCount(entered, groups(3, 20, 9)) }
  expect(readHerd(counted)).toMatchObject({ counts: groups(3, 20, 9), total: 32 })
})

/** What happens to a herd, in order; `late` events happened before all counts. */
type Event =
  | { counted: HerdNumbers }
  | { born?: number; died?: number; sold?: number; moved?: HerdMoves; late?: boolean }

/**
 * Returns five numbers: the three groups, the total and the missing. Births, deaths and registered
 * sales only raise `recorded`, while `moved` changes the stored numbers, so an event that used
 * both for the same animals would take them off twice.
 */
function live(herd: HerdProject, events: Event[]) {
  // These totals run on through the whole story and are not reset by a count. `last_count` keeps
  // where they stood, and only the difference counts as new.
  const recorded = { total_births: 0, total_deaths: 0, total_sold: 0 }
  let [now, clock] = [herd, Date.parse('2026-03-01T08:00:00')]
  for (const event of events) {
    // Each event comes a minute after the one before, so an event that isn't `late` is newer than
    // every earlier count.
    clock += 60_000
    if ('counted' in event) {
      now = { ...now, ...herdAfterCount(now, event.counted, recorded, clock) }
      continue
    }
    const { born = 0, died = 0, sold = 0, moved = {}, late } = event
    // A time of 1 ms lies before any count made by this clock, so `wasCounted` is true for a late
    // event once its group was counted.
    const entryTime = { at: late ? 1 : clock }
    recorded.total_births += born
    recorded.total_deaths += died
    recorded.total_sold += sold
    const change = { total_births: born, total_deaths: died, total_sold: sold }
    // A late death is added to `recorded` and to `last_count` alike, so their difference stays the
    // same and the counted animals aren't reduced again.
    now = withLateRecords({ ...now, ...herdAfterMoves(now, moved, entryTime) }, entryTime, change)
  }
  const { counts, total, missing } = readHerd(now, recorded)
  return [...listed(counts), total, missing]
}

/**
 * With 100 deaths recorded and 490 hens then counted, the total is 490. Taking back 90 late deaths
 * lowers both totals to 10, and 30 further deaths give 460.
 */
const hens = project('chicken', 500, { hens: 500 })
/**
 * After 50 deaths, a count of 280 ewes explains 20 of them. The other 30 stay missing among the
 * rams, so the total is 380 - 30 = 350.
 */
const flock = project('sheep', 400, { sheep: { ewes: 300, rams: 100 } })
const sheep = project('sheep', 110, { sheep: { ewes: 100, rams: 10 } })
/**
 * Kids have no stored number here. Three births and two kids sold leave -2 stored, which reads as
 * -2 + 3 = 1.
 */
const goats = project('goat', 11, { does: 11 })
/**
 * All 180 are ungrouped. Counting 100 ewes takes them from there and leaves 80, so the total
 * doesn't grow.
 */
const bare = project('sheep', 180)

// Males, females, young, the total, and the missing.
// prettier-ignore
test.each<[string, HerdProject, Event[], number[]]>([
  ['a death in the daily log', flock, [{ died: 1 }], [100, 300, 0, 399, 1]],
  ['two ewes sold by the head', flock, [{ moved: { female: -2 } }], [100, 298, 0, 398, 0]],
  ['a registered ewe sold', flock, [{ sold: 1 }], [100, 300, 0, 399, 1]],
  ['three sold, counted, and then entered', flock, [{ counted: { female: 297 } }, { moved: { female: -3 }, late: true }], [100, 297, 0, 397, 0]],
  ['56 chicks', hens, [{ born: 56 }], [0, 500, 56, 556, 0]],
  ['100 deaths entered instead of 10, counted 490, corrected, 30 more die', hens, [{ died: 100 }, { counted: { female: 490 } }, { died: -90, late: true }, { died: 30 }], [0, 490, 0, 460, 30]],
  ['the same, corrected after they died', hens, [{ died: 100 }, { counted: { female: 490 } }, { died: 30 }, { died: -90, late: true }], [0, 490, 0, 460, 30]],
  ['the same beside 200 chicks', hens, [{ born: 200 }, { died: 100 }, { counted: { female: 490 } }, { died: -90, late: true }], [0, 490, 200, 690, 0]],
  ['200 hatched, 60 hens dead; hens counted 440', hens, [{ born: 200, died: 60 }, { counted: { female: 440 } }], [0, 440, 200, 640, 0]],
  ['50 dead; ewes counted 280', flock, [{ died: 50 }, { counted: { female: 280 } }], [100, 280, 0, 350, 30]],
  ['50 dead; rams counted, then 90 deaths entered by mistake and taken back', flock, [{ died: 50 }, { counted: { male: 100 } }, { died: 90, late: true }, { died: -90, late: true }], [100, 300, 0, 350, 50]],
  ['20 bought after 5 ewes died; ewes counted 115, nobody missing', sheep, [{ died: 5 }, { counted: { female: 115, missing: 0 } }], [10, 115, 0, 125, 0]],
  ['5 bought after 5 ewes died, nobody missing, then an earlier death arrives', sheep, [{ died: 5 }, { counted: { missing: 0 } }, { died: 1, late: true }], [10, 100, 0, 110, 0]],
  ['3 missing of 5', sheep, [{ died: 5 }, { counted: { missing: 3 } }], [10, 100, 0, 107, 3]],
  ['1000 entered as missing by mistake, then births', sheep, [{ died: 5 }, { counted: { missing: 1000 } }, { born: 2 }], [10, 100, 2, 2, 110]],
  ['nobody missing in a flock without groups', bare, [{ died: 30 }, { counted: { missing: 0 } }], [0, 0, 0, 150, 0]],
  ['hens counted 490, then earlier deaths arrive', hens, [{ counted: { female: 490 } }, { died: 15, late: true }], [0, 490, 0, 490, 0]],
  ['ewes counted, then an earlier birth arrives', flock, [{ counted: { female: 290 } }, { born: 2, late: true }], [100, 290, 2, 392, 0]],
  ['lambs counted, then an earlier birth arrives', flock, [{ counted: { young: 9 } }, { born: 2, late: true }], [100, 300, 9, 409, 0]],
  ['three kids that only the records count, of which two are sold', goats, [{ born: 3 }, { moved: { young: -2 } }], [0, 11, 1, 12, 0]],
  ['a grown kid', goats, [{ born: 3 }, { moved: { young: -1, male: 1 } }], [1, 11, 2, 14, 0]],
  ['new cocks bring no dead hen back', hens, [{ died: 100 }, { counted: { male: 20 } }], [20, 500, 0, 420, 100]],
  ['ewes in a flock without groups', bare, [{ died: 30 }, { counted: { female: 100 } }], [0, 100, 0, 150, 30]],
  ['more ewes than there were sheep', bare, [{ counted: { female: 200 } }], [0, 200, 0, 200, 0]],
  ['rams sold from no group, then ewes counted', bare, [{ moved: { male: -3 } }, { counted: { female: 100 } }], [0, 100, 0, 177, 0]],
  ['hives that have split, counted and sold', project('apiary', 40), [{ born: 5 }, { counted: { total: 43 } }, { moved: { ungrouped: -14 } }], [0, 0, 0, 29, 0]],
  ['fewer fish than their groups say', project('fish', 90, { fish: { fry: 90 } }), [{ counted: { total: 70 } }, { born: 2 }], [0, 0, 2, 72, 0]],
  ['camels counted after a calf died', project('camel', 9, { camel_females: 9 }), [{ born: 1, died: 1 }, { counted: { female: 9 } }], [0, 9, 1, 9, 1]],
  ['more deaths than there were animals', goats, [{ died: 30 }], [0, 11, 0, 0, 11]],
])('%s', (_, herd, events, numbers) => {
  expect(live(herd, events)).toEqual(numbers)
})

/**
 * The stored 20 ewes include the 5 sold, so 15 are left. A quantity of 19 is first raised to the
 * groups' sum of 24, and therefore gives the same total as 24 does: 19.
 */
const ewes = { sheep: { ewes: 20, ewes_sold: 5, lambs: 4 } }
/**
 * The 40 hatched replace the lower stored 5, and the 10 sold come off: 30.
 */
const hatched = { chicks: 5, chick_sold: 10, hatch_records: [{ hatched_count: '40' }] }

// prettier-ignore
test.each<[string, HerdProject, RecordedTotals, number[], number[], number]>([
  ['sheep whose quantity still includes the sold', project('sheep', 24, ewes), {}, [0, 15, 4], [0, 15, 4], 19],
  ['sheep whose quantity was lowered', project('sheep', 19, ewes), {}, [0, 15, 4], [0, 15, 4], 19],
  ['sheep of which most have died', project('sheep', 24, ewes), { total_deaths: 17 }, [0, 15, 4], [0, 2, 2], 2],
  ['sheep of which six are in no group', project('sheep', 30, ewes), {}, [0, 15, 4], [6, 21, 10], 25],
  ['cows as a new project stores them', project('cows', 50, { cows: { cows: 50 } }), { total_births: 3 }, [0, 50, 3], [0, 50, 3], 53],
  ['50 cattle in no group, and one cow', project('cows', 51, { dairy_cows: 1 }), {}, [0, 1, 0], [50, 51, 50], 51],
  ['calves in their first key that is not 0', project('cows', 4, { cow_calves: 4, calves: 2 }), {}, [0, 0, 4], [0, 0, 4], 4],
  ['calves in records alone', project('cows', 1, { calves: 0, calf_records: [{ sold: true }, {}] }), {}, [0, 0, 1], [0, 0, 1], 1],
  ['hatched chicks', project('poultry', 0, hatched), {}, [0, 0, 30], [0, 0, 30], 30],
])('the figures and limits of %s', (_, herd, recorded, counts, limits, total) => {
  const read = readHerd(herd, recorded)
  expect([listed(read.counts), listed(read.limits), read.total]).toEqual([counts, limits, total])
  // `currentQuantity` must agree with the total of `readHerd` for the same records.
  expect(currentQuantity(herd, recorded)).toBe(total)
})

test('a count changes every key that holds a number, and nothing else', () => {
  const chicken = project('chicken', 50, { chicken: { hens: 50, total_count: 50, breed: 'بلدي' } })
  expect(herdAfterCount(chicken, { female: 60 })).toMatchObject({
    quantity: 60,
    data: { hens: 60, chicken: { hens: 60, total_count: 60, breed: 'بلدي' } },
  })
  // The 28 counted ewes are living ones, so 28 + 5 = 33 is stored; reading takes the 5 sold off
  // again.
  const sold = project('sheep', 30, { sheep: { ewes: 30, ewes_sold: 5 } })
  expect(herdAfterCount(sold, { female: 28 })).toMatchObject({
    quantity: 33,
    data: { sheep: { ewes: 33, ewes_sold: 5 } },
  })
  // The count of 35 already allows for the 2 deaths, so they go into `last_count` and not off the
  // quantity.
  expect(herdAfterCount(project('apiary', 40), { total: 35 }, { total_deaths: 2 })).toMatchObject({
    quantity: 35,
    data: { hive_count: 35 },
  })
})
