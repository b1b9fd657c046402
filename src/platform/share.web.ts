/*
 * Saves files and long texts through a download link that is clicked but never added to the page,
 * while short texts go to the clipboard.
 */
import * as Clipboard from 'expo-clipboard'
import type { SharedText, ShareOptions } from './share'

function save(address: string, name: string) {
  const link = document.createElement('a')
  link.href = address
  link.download = name
  link.click()
}

export const canShareFiles = async () => true

/** In the browser, sharing a file means saving it. */
export async function shareFile(address: string, _options: ShareOptions) {
  // The file name travels in the fragment: an address ending in `#May%20report.pdf` is saved as
  // `May report.pdf`.
  save(address, decodeURIComponent(new URL(address).hash.slice(1)))
}

export const shareText = async ({ message }: SharedText) => ({
  copied: await Clipboard.setStringAsync(message).catch(() => false),
})

export async function shareLongText({ title, message }: SharedText) {
  const address = URL.createObjectURL(new Blob([message], { type: 'text/plain;charset=utf-8' }))
  save(address, `${title}.txt`)
  URL.revokeObjectURL(address)
}
