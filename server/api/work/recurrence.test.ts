/*
 * Checks the date arithmetic of recurring work without a server or database. The first table asks
 * `datesIn` for the days of one month, and the second asks `nextTasksOf` what archiving January
 * 2031 adds, given the tasks that are already planned.
 */
import { datesIn, type RecurringTask, nextTasksOf, withMonth } from './recurrence'

// Days are counted from `series_day`, so March gets its 31st back after a February that ended on
// the 28th. For biweekly work from 1 January, 1 February is 31 days later: -31 % 14 is -3, plus 14
// is 11, and 11 days after 1 February is the 12th.
test.each([
  ['monthly', '2031-01-31', '2031-02', ['2031-02-28']],
  ['monthly', '2031-01-31', '2031-03', ['2031-03-31']],
  ['quarterly', '2031-11-30', '2032-01', []],
  ['quarterly', '2031-11-30', '2032-02', ['2032-02-29']],
  ['weekly', '2031-01-29', '2031-02', ['2031-02-05', '2031-02-12', '2031-02-19', '2031-02-26']],
  ['biweekly', '2031-01-01', '2031-02', ['2031-02-12', '2031-02-26']],
  // An edit may have moved the first day to after the month that is asked for.
  ['weekly', '2031-03-05', '2031-02', ['2031-02-05', '2031-02-12', '2031-02-19', '2031-02-26']],
  ['monthly', null, '2031-02', [null]],
])('%s work that began on %s falls in %s on %j', (recurrence_type, series_day, month, dates) => {
  expect(datesIn(month, { recurrence_type, series_day })).toEqual(dates)
})

/**
 * By default a task is the first of its own monthly series, so two tasks are related only if
 * `more` gives them the same `series_id` or if title, recurrence and day agree.
 */
const task = (id: string, scheduled_date: string, more: Partial<RecurringTask> = {}) => ({
  id,
  series_id: id,
  title: 'ري',
  recurrence_type: 'monthly',
  scheduled_date,
  series_day: scheduled_date,
  ...more,
})
const weekly = { recurrence_type: 'weekly', series_id: 'weeks' }

// In the case of work planned by hand, `d` stands in for the next `a`. Nothing does so for `b`:
// `c` is in an earlier month, `e` has another title, `f` falls a day late and `g` recurs
// quarterly.
test.each<[title: string, archived: RecurringTask[], planned: RecurringTask[], next: string[]]>([
  ['monthly work recurs in the next month', [task('a', '2031-01-31')], [], ['a 02-28']],
  [
    'a series with a task in a later month goes on from there, even if it was renamed',
    [task('a', '2031-01-31'), task('b', '2031-01-05')],
    [task('c', '2031-02-10', { series_id: 'a', title: 'ري وتسميد' })],
    ['b 02-05'],
  ],
  [
    'the same work on the same day, planned by hand, takes the place of the next task',
    [task('a', '2031-01-31'), task('b', '2031-01-05', { title: 'رش' })],
    [
      task('c', '2030-12-05', { title: 'رش' }),
      task('d', '2031-02-28'),
      task('e', '2031-02-05'),
      task('f', '2031-02-06', { title: 'رش' }),
      task('g', '2031-02-05', { title: 'رش', recurrence_type: 'quarterly' }),
    ],
    ['b 02-05'],
  ],
  [
    'weekly work recurs once for each series, counted from its last task in the month',
    [
      task('last', '2031-01-21', { recurrence_type: 'biweekly', series_id: 'weeks' }),
      task('first', '2031-01-07', { recurrence_type: 'biweekly', series_id: 'weeks' }),
      task('other', '2031-01-21', { recurrence_type: 'biweekly' }),
    ],
    [],
    ['last 02-04', 'last 02-18', 'other 02-04', 'other 02-18'],
  ],
  [
    'a week’s task that was moved into the next month still belongs to its own',
    [task('a', '2031-01-07', weekly)],
    [task('b', '2031-02-04', { ...weekly, series_day: '2031-01-28' })],
    ['a 02-04', 'a 02-11', 'a 02-18', 'a 02-25'],
  ],
])('%s', (_, archived, planned, next) => {
  // `withMonth` files weekly work under the month of its `series_day`, which is why a task moved
  // from 28 January to 4 February doesn't count as February's.
  expect(
    nextTasksOf(archived, '2031-01', planned.map(withMonth)).map(
      ({ id, date }) => `${id} ${date!.slice(5)}`,
    ),
  ).toEqual(next)
})
