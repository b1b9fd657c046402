import * as Clipboard from 'expo-clipboard'

/** Fails when the clipboard refuses. */
export async function copyText(text: string) {
  if (!(await Clipboard.setStringAsync(text))) throw new Error('تعذّر النسخ إلى الحافظة')
}
