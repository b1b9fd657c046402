/*
 * Runs a table of waiting writes through `withWaitingEvent` against one stored event and compares
 * the resulting calendar with short strings. Each row gives a request, its body and the events
 * expected, every event being joined from its title, date, status and waiting mark.
 */
import type { UnseenWrite } from '@/lib/records'
import { CALENDAR_EVENT_TYPES } from './company-events'
import { withWaitingEvent } from './waiting-events'

const stored = [{ id: 'a', type: 'service', title: 'رش', date: '2027-03-01', status: 'pending' }]
/**
 * The stored event when no write touches it: its absent `waiting` joins as an empty string, and
 * `trim` drops the space left at the end.
 */
const unchanged = 'رش 2027-03-01 pending'
const care = { title: 'ري', scheduled_date: '2027-03-09' }

test.each<[string, object | undefined, string[]]>([
  ['PATCH /services/a', { status: 'completed', notes: 'تم' }, ['رش 2027-03-01 completed change']],
  ['PATCH /services/a', { scheduled_date: '2027-03-05' }, ['رش 2027-03-05 pending change']],
  ['PATCH /services/a', { assigned_to: 'other' }, []],
  ['DELETE /services/a', undefined, []],
  [
    'POST /farms/f/care-tasks',
    { ...care, assigned_to: 'me' },
    ['ري 2027-03-09 pending creation', unchanged],
  ],
  ['POST /farms/f/care-tasks', care, [unchanged]],
  ['POST /contracts', { end_date: '2027-03-09', assigned_to: 'me' }, [unchanged]],
  ['POST /task-logs', { status: 'completed' }, [unchanged]],
])('in a person’s own calendar, after %s %j these events show: %j', (request, body, shown) => {
  const [method, path] = request.split(' ')
  const write = { id: 1, method, path, body, queuedAt: 0 } as UnseenWrite
  const events = withWaitingEvent(CALENDAR_EVENT_TYPES, 'me')(stored, write)
  expect(
    events.map(({ title, date, status, waiting }) =>
      [title, date, status, waiting].join(' ').trim(),
    ),
  ).toEqual(shown)
})
