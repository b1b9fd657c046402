import { datesIn, type RecurringTask, returnsOf } from './recurrence'

test.each([
  ['monthly', '2031-01-31', '2031-02', ['2031-02-28']],
  ['monthly', '2031-01-31', '2031-03', ['2031-03-31']],
  ['quarterly', '2031-11-30', '2032-01', []],
  ['quarterly', '2031-11-30', '2032-02', ['2032-02-29']],
  ['weekly', '2031-01-29', '2031-02', ['2031-02-05', '2031-02-12', '2031-02-19', '2031-02-26']],
  ['biweekly', '2031-01-01', '2031-02', ['2031-02-12', '2031-02-26']],
  // A later edit may have moved the first day behind the month that is asked for.
  ['weekly', '2031-03-05', '2031-02', ['2031-02-05', '2031-02-12', '2031-02-19', '2031-02-26']],
  ['monthly', null, '2031-02', [null]],
])('%s work that began on %s falls in %s on %j', (recurrence_type, first_date, month, dates) => {
  expect(datesIn(month, { recurrence_type, first_date })).toEqual(dates)
})

const task = (id: string, day: string, recurrence_type = 'monthly', title = 'ري') => ({
  ...{ id, title, recurrence_type, scheduled_date: day, first_date: day },
})
const planned = (month: string, recurrence_type = 'monthly', title = 'ري') => ({
  ...{ month, recurrence_type, title },
})

test.each<[string, RecurringTask[], Parameters<typeof returnsOf>[2], string[]]>([
  ['the next month', [task('a', '2031-01-31')], { planned: [], archivedMonths: [] }, ['a 02-28']],
  [
    'months that were put away are passed over',
    [task('a', '2031-01-31')],
    { planned: [], archivedMonths: ['2031-02', '2031-03'] },
    ['a 04-30'],
  ],
  [
    'what was done in a later month went on from there',
    [task('a', '2031-01-31'), task('b', '2031-01-05', 'monthly', 'رش')],
    { planned: [planned('2031-02')], archivedMonths: ['2031-02'] },
    ['b 03-05'],
  ],
  [
    'earlier months and other work say nothing about it',
    [task('a', '2031-01-31')],
    {
      planned: [
        planned('2030-12'),
        planned('2031-02', 'weekly'),
        planned('2031-02', 'monthly', 'رش'),
      ],
      archivedMonths: [],
    },
    ['a 02-28'],
  ],
  [
    'the weeks of a month return once, for each who has them',
    [
      task('first', '2031-01-07', 'biweekly'),
      task('last', '2031-01-21', 'biweekly'),
      task('other', '2031-01-21', 'biweekly'),
    ],
    { planned: [], archivedMonths: [] },
    ['last 02-04', 'last 02-18', 'other 02-04', 'other 02-18'],
  ],
])('%s', (_, tasks, plan, returns) => {
  expect(
    returnsOf(tasks, '2031-01', plan).map(({ id, date }) => `${id} ${date!.slice(5)}`),
  ).toEqual(returns)
})
