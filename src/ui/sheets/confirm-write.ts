import { isQueued } from '@/lib/api'
import { platformAlert, reportFailure } from './dialogs'

const WAITS = 'لم يصل إلى الخادم بعد، وسيُرسل تلقائياً عند توفر الاتصال.'

/** Confirms a write with the text `done`, and says if it is still waiting on the phone. */
export const confirmWrite = (answer: unknown, done: string, title = 'تم') =>
  platformAlert(title, isQueued(answer) ? `${done}\n${WAITS}` : done)

/** Like `reportFailure`, but also confirms a successful write. */
export async function reportOutcome(
  write: Promise<{ data?: unknown; error: string | null }>,
  done: string,
  failed?: string,
) {
  const isDone = await reportFailure(write, failed)
  if (isDone) confirmWrite((await write).data, done)
  return isDone
}
