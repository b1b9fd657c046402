import { asCareTaskWrite } from '@/features/care'
import { type UnseenWrite, withWaitingWrite } from '@/lib/records'
import type { CalendarEvent } from './calendar-event'

/** Where the records of one kind of event are written, and which of their columns make the event. */
export type EventRecords = { path: string; title: string; date: string }

/**
 * Lays a write that waits on the phone over a calendar's events; its date may lie outside the days
 * that were read. A calendar of one person's work names them as `assignee`.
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
    // A title that the server gives, such as a contract's number, is not known yet.
    if (isNew && !event.title) return events

    const kind = { path: records.path, fallbacks: {} }
    return withWaitingWrite<CalendarEvent>(kind)(events, {
      ...write,
      // Of the server's record an event takes the id alone.
      answer: { id: (write.answer as { id?: string } | null)?.id },
      method: isAnothers ? 'DELETE' : write.method,
      body: Object.fromEntries(Object.entries(event).filter(([, value]) => value !== undefined)),
    })
  }
