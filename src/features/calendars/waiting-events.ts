import { asCareTaskWrite } from '@/features/care'
import { type UnseenWrite, withWaitingWrite } from '@/lib/records'
import type { CalendarEvent } from './calendar-event'

/** The path of the records behind one kind of event, and the columns of their title and date. */
export type EventRecords = { path: string; title: string; date: string }

/**
 * Applies a waiting write to a calendar's events; the event may then lie outside the period.
 * `assignee` is given for a person's own calendar.
 */
export const withWaitingEvent =
  (types: Record<string, { records?: EventRecords }>, assignee?: string) =>
  (events: CalendarEvent[], waiting: UnseenWrite) => {
    const write = asCareTaskWrite(waiting)
    const [type, { records } = {}] =
      Object.entries(types).find(
        ([, kind]) => kind.records?.path === `/${write.path.split('/')[1]}`,
      ) ?? []
    if (!records) return events

    const entered = (write.body ?? {}) as Record<string, unknown>
    const event = {
      type,
      title: entered[records.title],
      date: entered[records.date],
      status: entered.status,
    }
    const isNew = write.path === records.path
    const isAnothers =
      !!assignee && (isNew || 'assigned_to' in entered) && entered.assigned_to !== assignee
    // The server still has to give it a title, such as a contract's number.
    if (isNew && !event.title) return events

    const kind = { path: records.path, fallbacks: {} }
    return withWaitingWrite<CalendarEvent>(kind)(events, {
      ...write,
      // Of the server's answer, an event needs only the id.
      answer: { id: (write.answer as { id?: string } | null)?.id },
      method: isAnothers ? 'DELETE' : write.method,
      body: Object.fromEntries(Object.entries(event).filter(([, value]) => value !== undefined)),
    })
  }
