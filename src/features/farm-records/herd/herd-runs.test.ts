/*
 * Plays random lives of herds and checks that the project reads as many animals as are alive.
 * Events change `living` at once, while their entry into `project` and `recorded` may wait as a
 * function until the next connection. Each step moves the clock, runs one event and reads the
 * herd, and the totals must agree whenever nothing waits. A failing herd is reported with its seed
 * and all its steps before the failure.
 */
import { FIRST_SEED, makeRandom, type Random } from '../../../../testing/offline-runs/random'
import {
  herdAfterCount,
  type HerdProject,
  herdAfterMoves,
  readHerd,
  type EntryTime,
  withLateRecords,
} from './herd'
import { HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'

const RUNS = Number(process.env.RUNS ?? 2000)
const STEPS = 25
const HOUR = 3_600_000

/** The living animals, and beside them the project in which people keep their numbers. */
function newFarm(random: Random) {
  const project_type = random.one([...Object.keys(HERDS), 'apiary', 'livestock'])
  // This decides only how the herd is counted. Moves ask whether the type is in `HERDS` at all, so
  // a type without a section label may be moved by group and yet counted by its total.
  const isGrouped = !!HERDS[project_type]?.sectionLabel
  /** Events may be entered hours later. Then only a count of all animals is sure to include them. */
  const entersLate = random.chance(0.5)
  const living = Array.from({ length: random.between(0, 60) }, () => random.one(HERD_GROUPS))
  const countOf = (group: HerdGroup) => living.filter((one) => one === group).length
  const numbersOf = (groups: readonly HerdGroup[]) =>
    Object.fromEntries(groups.map((group) => [group, countOf(group)]))
  const someGroups = () => HERD_GROUPS.filter(() => random.chance(0.6))

  let clock = Date.parse('2026-03-01T06:00:00')
  // The herd starts with a quantity alone, so none of its animals is in a group until a count or a
  // move names one.
  let project: HerdProject = { project_type, quantity: living.length }
  const recorded = { total_births: 0, total_deaths: 0, total_sold: 0 }
  const waiting: (() => void)[] = []
  const enter = (change: (entryTime: EntryTime) => void) => {
    // The time is taken when the event happens and goes along with the waiting change. The change
    // itself uses the project as it is on arrival, so it does not undo what was entered in
    // between.
    const entryTime = { at: clock }
    if (entersLate && random.chance(0.5)) waiting.push(() => change(entryTime))
    else change(entryTime)
  }
  const record = (name: keyof typeof recorded, count: number, entryTime: EntryTime) => {
    // The total rises first, and `withLateRecords` then gets the difference alone, with zeros for
    // the other totals.
    recorded[name] += count
    const change = { total_births: 0, total_deaths: 0, total_sold: 0, [name]: count }
    project = withLateRecords(project, entryTime, change)
  }
  const leaving = (most: number) =>
    living.splice(random.between(0, living.length), random.between(1, most))

  const events = {
    births() {
      const count = random.between(1, 9)
      living.push(...Array<HerdGroup>(count).fill('young'))
      enter((entryTime) => record('total_births', count, entryTime))
    },
    deaths() {
      const { length } = leaving(6)
      enter((entryTime) => record('total_deaths', length, entryTime))
    },
    // The wrong number is entered at once and its correction waits with the same time. If 2 died
    // and 30 were typed, -28 follows, and the sum is right once it has arrived.
    mistypedDeaths() {
      if (!entersLate) return
      const [{ length }, typed] = [leaving(4), random.between(0, 40)]
      const entryTime = { at: clock }
      record('total_deaths', typed, entryTime)
      waiting.push(() => record('total_deaths', length - typed, entryTime))
    },
    saleOfRegistered() {
      const { length } = leaving(2)
      enter((entryTime) => record('total_sold', length, entryTime))
    },
    saleByTheHead() {
      const sold = leaving(5)
      const of = (group: HerdGroup) => -sold.filter((one) => one === group).length
      const moves = HERDS[project_type]
        ? Object.fromEntries(HERD_GROUPS.map((group) => [group, of(group)]))
        : { ungrouped: -sold.length }
      // The project is replaced inside the function, so a sale that waits leaves the books
      // unchanged until it arrives.
      enter((entryTime) => (project = { ...project, ...herdAfterMoves(project, moves, entryTime) }))
    },
    growth() {
      const index = living.indexOf('young')
      if (index < 0 || !HERDS[project_type]) return
      const grown = (living[index] = random.one(['male', 'female'] as const))
      const moves = { young: -1, [grown]: 1 }
      enter((entryTime) => (project = { ...project, ...herdAfterMoves(project, moves, entryTime) }))
    },
    purchase() {
      living.push(...Array.from({ length: random.between(1, 9) }, () => random.one(HERD_GROUPS)))
      // With `missing: 0`, it is enough to count the groups that have changed.
      const { counts } = readHerd(project, recorded)
      // No record tells of a purchase, so a count must follow at once. The groups to count are
      // those in which the living differ from what the books say.
      const changed = HERD_GROUPS.filter((group) => countOf(group) !== counts[group])
      events.count(entersLate ? HERD_GROUPS : changed, { missing: 0 })
    },
    // Emptying the list first gives each change exactly one run, in the order in which they were
    // queued.
    connection: () => waiting.splice(0).forEach((arrive) => arrive()),
    count(groups = entersLate ? HERD_GROUPS : someGroups(), more = {}) {
      const numbers = isGrouped ? { ...numbersOf(groups), ...more } : { total: living.length }
      project = { ...project, ...herdAfterCount(project, numbers, recorded, clock) }
      const { counts, missing } = readHerd(project, recorded)
      // A herd counted by its total is compared with nothing here; its total is checked in `live`.
      expect({ ...counts, missing }).toMatchObject(isGrouped ? numbers : {})
    },
  }

  return function live() {
    clock += random.between(1, 12) * HOUR
    const event = random.one(Object.keys(events) as (keyof typeof events)[])
    events[event]()
    clock += HOUR
    const { total, missing } = readHerd(project, recorded)
    expect(missing).toBeGreaterThanOrEqual(0)
    // The number missing may not be negative at any step, but the total can be compared only when
    // nothing waits.
    if (waiting.length === 0) expect(total).toBe(living.length)
    return `${event}: ${JSON.stringify({ project, recorded, living: numbersOf(HERD_GROUPS) })}`
  }
}

test(`a herd has as many animals as are alive, in ${RUNS} herds from seed ${FIRST_SEED}`, () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed++) {
    const live = newFarm(makeRandom(seed))
    const story: string[] = []
    try {
      for (let step = 0; step < STEPS; step++) story.push(live())
    } catch (failure) {
      // The message names the settings that play this one herd again, since each herd depends on
      // its own seed.
      throw new Error(`SEED=${seed} RUNS=1, after\n${story.join('\n')}\n${String(failure)}`)
    }
  }
})
