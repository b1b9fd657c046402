import { MAY_BE_DONE } from '@/lib/errors'
import { showAlert } from '@/platform/alert'
import type { AlertButton } from '@/platform/alert-buttons'
import { Colors } from '../colors'

/** A message, a question or a few choices in the system's own dialog. */
export function platformAlert(title: string, message?: string, buttons?: AlertButton[]) {
  showAlert(title, message, buttons?.length ? buttons : [{ text: 'حسناً' }], Colors.light)
}

export function platformConfirm(
  title: string,
  message: string,
  onConfirm: () => void,
  confirmText = 'تأكيد',
  destructive = false,
) {
  platformAlert(title, message, [
    { text: 'إلغاء', style: 'cancel' },
    { text: confirmText, style: destructive ? 'destructive' : 'default', onPress: onConfirm },
  ])
}

/**
 * A write's result, with the line `what` above its error. `MAY_BE_DONE` stays as it is, because it
 * doesn't say that the write failed.
 */
export async function withWhatFailed<Result extends { error: string | null }>(
  write: Promise<Result>,
  what?: string,
): Promise<Result> {
  const result = await write
  const { error } = result
  return error !== null && what && ![what, MAY_BE_DONE].includes(error)
    ? { ...result, error: `${what}\n${error}` }
    : result
}

/** Waits for a write, and shows an alert if it failed. Returns whether it succeeded. */
export async function reportFailure(write: Promise<{ error: string | null }>, what?: string) {
  const { error } = await withWhatFailed(write, what)
  if (error !== null) platformAlert('خطأ', error)
  return error === null
}
