/*
 * Checks both styles of `timeAgo` for the same moment, mostly right at the limits where the unit
 * changes.
 */
import { timeAgo } from './time-ago'

const HOUR = 60
const DAY = 24 * HOUR

// Units are rounded down: 47 hours are 1 day, and 59 days are 1 month of 30 days.
test.each([
  [-3 * DAY, 'الآن', 'منذ دقائق'],
  [0.5, 'الآن', 'منذ دقائق'],
  [59, 'منذ 59 دقيقة', 'منذ دقائق'],
  [HOUR, 'منذ 1 ساعة', 'منذ 1 ساعة'],
  [DAY - 1, 'منذ 23 ساعة', 'منذ 23 ساعة'],
  [47 * HOUR, 'منذ 1 يوم', 'أمس'],
  [29 * DAY, 'منذ 29 يوم', 'منذ 29 يوم'],
  [59 * DAY, 'منذ 59 يوم', 'منذ 1 شهر'],
  [400 * DAY, 'منذ 400 يوم', 'منذ 13 شهر'],
])('%d minutes ago', (minutes, exact, rough) => {
  const time = new Date(Date.now() - minutes * 60_000).toISOString()
  expect([timeAgo(time), timeAgo(time, { rough: true })]).toEqual([exact, rough])
})
