import { showAlert } from '@/platform/alert'
import type { AlertButton } from '@/platform/alert-buttons'
import { Colors } from './colors'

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

/** Waits for a write and says so when it failed; tells whether it went through. */
export async function reportFailure(write: Promise<{ error: string | null }>, what?: string) {
  const { error } = await write
  if (error !== null) platformAlert('خطأ', what && what !== error ? `${what}\n${error}` : error)
  return error === null
}
