import * as Clipboard from 'expo-clipboard'

/** Throws when the clipboard refuses. */
export async function copyText(text: string) {
  if (!(await Clipboard.setStringAsync(text))) throw new Error('تعذّر النسخ إلى الحافظة')
}
