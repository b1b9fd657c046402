import { isQueued } from '@/lib/api'
import { platformAlert, reportFailure } from './dialogs'

const WAITS = 'لم يصل إلى الخادم بعد، وسيُرسل تلقائياً عند توفر الاتصال.'

/** Confirms a write by what was done, and says so when it still waits on the phone. */
export const confirmWrite = (answer: unknown, done: string, title = 'تم') =>
  platformAlert(title, isQueued(answer) ? `${done}\n${WAITS}` : done)

/** As `reportFailure`, and confirms a write that went through. */
export async function reportOutcome(
  write: Promise<{ data?: unknown; error: string | null }>,
  done: string,
  failed?: string,
) {
  const isDone = await reportFailure(write, failed)
  if (isDone) confirmWrite((await write).data, done)
  return isDone
}
