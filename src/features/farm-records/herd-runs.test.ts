/*
 * Plays random lives of herds and checks the books against the animals that are really alive. Each
 * farm keeps `living`, the truth, beside `project` and `recorded`, which learn of it by news and
 * counts. A step moves the clock, runs one random event and compares the totals, unless news still
 * waits or something happened that the books were not told. The random numbers come from the seed,
 * so a failing herd can be played again.
 */
import { makeRandom, type Random } from '../../../testing/offline-runs/random'
import { dayOf } from '@/lib/dates'
import { readHerd } from './herd'
import { booksOf, type HerdProject } from './herd-books'
import { countHerd, type HerdNews, withNews } from './herd-count'
import { HERD_GROUPS, type HerdGroup, HERDS } from './herd-table'

const FIRST_SEED = Number(process.env.SEED ?? Date.now() % 1e9)
const RUNS = Number(process.env.RUNS ?? 4000)
const STEPS = 25

const HOUR = 3_600_000
const TYPES = [...Object.keys(HERDS), 'apiary', 'livestock']

/** The animals themselves, and beside them the books that are kept of them. */
function newFarm(random: Random) {
  const project_type = random.one(TYPES)
  const isGrouped = !!HERDS[project_type]
  /** Nothing comes late, and deaths that were typed by mistake are never corrected. Some are hens alone. */
  const isHasty = random.chance(0.3)
  // Half of the hasty herds start with hens alone, though births can still add young to them.
  const kinds = isHasty && random.chance(0.5) ? (['female'] as const) : HERD_GROUPS
  const living = Array.from({ length: random.between(0, 60) }, () => random.one(kinds))
  const countOf = (group: HerdGroup) => living.filter((one) => one === group).length
  const someGroups = () =>
    HERDS[project_type]?.sectionLabel ? HERD_GROUPS.filter(() => random.chance(0.6)) : []
  const numbersOf = (groups: HerdGroup[]) =>
    Object.fromEntries(groups.map((group) => [group, countOf(group)]))

  // Not every herd was entered by its groups.
  const noted = countHerd({ project_type }, numbersOf(someGroups())).data
  // The quantity covers all the living while `noted` may name only some groups, so the rest start
  // in no group. Whatever `countHerd` left in `herd_counts` is cleared, so that the herd starts
  // without a count.
  let project: HerdProject = {
    project_type,
    quantity: living.length,
    data: { ...noted, herd_counts: undefined },
  }
  let clock = Date.parse('2026-03-01T06:00:00')
  const recorded = { total_births: 0, total_deaths: 0 }
  const waiting: HerdNews[] = []
  /** Whether all that has happened is in the books, or waits to be told. */
  let isTold = true

  function arrive(news: HerdNews) {
    // The totals rise before `withNews` runs, so the totals it gets already include this news. A
    // correction may bring a negative number and lower them.
    recorded.total_births += news.births ?? 0
    recorded.total_deaths += news.deaths ?? 0
    project = withNews(project, news, recorded)
  }
  function tell(news: HerdNews) {
    // News keeps the time at which it happened, however late it arrives, so it can be told apart
    // from what came after a count.
    const told = { at: clock, day: random.chance(0.5) ? dayOf(new Date(clock)) : null, ...news }
    if (!isHasty && random.chance(0.3)) waiting.push(told)
    else arrive(told)
  }
  const loseSome = (most: number) =>
    Array.from(
      { length: Math.min(living.length, random.between(1, most)) },
      () => living.splice(random.between(0, living.length), 1)[0]!,
    )
  const movesOf = (animals: HerdGroup[], sign: 1 | -1) => {
    const count = (group: HerdGroup) => sign * animals.filter((one) => one === group).length
    return isGrouped
      ? Object.fromEntries(HERD_GROUPS.map((group) => [group, count(group)]))
      : { ungrouped: sign * animals.length }
  }

  const events = {
    births() {
      const births = random.between(1, 9)
      living.push(...Array<HerdGroup>(births).fill('young'))
      tell({ births })
    },
    deaths: () => tell({ deaths: loseSome(6).length }),
    // The wrong number arrives at once and the difference waits. If 3 died and 20 were typed, -17
    // follows later, and the two add up to 3.
    correction() {
      if (isHasty) return
      const [deaths, typed] = [loseSome(4).length, random.between(0, 40)]
      arrive({ at: clock, deaths: typed })
      waiting.push({ at: clock, deaths: deaths - typed })
    },
    mistake() {
      // Nobody in `living` dies here, so the books say too few until a count of the whole herd.
      if (!isHasty) return
      arrive({ at: clock, deaths: random.between(1, 40) })
      isTold = false
    },
    sale: () => tell({ moves: movesOf(loseSome(5), -1), isSale: true }),
    deathInRegister: () => tell({ moves: movesOf(loseSome(2), -1) }),
    birthInRegister() {
      living.push('young')
      tell({ moves: movesOf(['young'], 1) })
    },
    // The two moves cancel out and `living` stays as it is, but either may wait while the other
    // arrives.
    saleTakenBack() {
      const animals = [random.one(HERD_GROUPS)]
      tell({ moves: movesOf(animals, -1), isSale: true })
      tell({ moves: movesOf(animals, 1), isSale: true })
    },
    growth() {
      const index = living.indexOf('young')
      if (index < 0 || !isGrouped) return
      const grown = random.one(['male', 'female'] as const)
      living[index] = grown
      tell({ moves: { young: -1, [grown]: 1 } })
    },
    connection() {
      // Waiting news arrives in random order, and some of it may stay behind for a later
      // connection.
      while (waiting.length > 0 && random.chance(0.8))
        arrive(waiting.splice(random.between(0, waiting.length), 1)[0]!)
    },
    theft() {
      if (waiting.length > 0) return
      loseSome(5)
      isTold = false
    },
    count() {
      const counted = numbersOf(someGroups())
      // With no group the total is counted and with three each group is, so both 0 and 3 cover the
      // whole herd.
      const isWhole = Object.keys(counted).length % 3 === 0
      const numbers = Object.keys(counted).length > 0 ? counted : { total: living.length }
      const { ungrouped, groups } = booksOf(project, recorded)
      // A count of some groups also covers the herd if the books hold nobody outside the groups
      // and each group left out is empty, both in the books and among the living.
      const isOfAll =
        ungrouped === 0 &&
        HERD_GROUPS.every((group) => group in counted || (!groups[group] && !countOf(group)))
      project = { ...project, ...countHerd(project, numbers, recorded, new Date(clock)) }
      if ((isWhole || isOfAll) && waiting.length === 0) isTold = true
      const { counts, total, missing } = readHerd(project, recorded)
      expect(missing).toBeGreaterThanOrEqual(0)
      expect(counts).toMatchObject(counted)
      if (isWhole) expect(total).toBe(living.length)
    },
  }

  return function live() {
    clock += random.between(1, 12) * HOUR
    const event = random.one(Object.keys(events) as (keyof typeof events)[])
    events[event]()
    clock += HOUR
    // While news waits or a loss is untold, the books may rightly differ from the living.
    if (isTold && waiting.length === 0)
      expect(readHerd(project, recorded).total).toBe(living.length)
    return `${event}: ${JSON.stringify({ project, recorded, waiting, living: numbersOf([...HERD_GROUPS]) })}`
  }
}

test(`the books tell the animals that live, in ${RUNS} herds from seed ${FIRST_SEED}`, () => {
  for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed++) {
    const live = newFarm(makeRandom(seed))
    const story: string[] = []
    try {
      for (let step = 0; step < STEPS; step++) story.push(live())
    } catch (failure) {
      throw new Error(`SEED=${seed} RUNS=1, after\n${story.join('\n')}\n${String(failure)}`)
    }
  }
})
