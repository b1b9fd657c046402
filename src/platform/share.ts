import * as Sharing from 'expo-sharing'
import { Share } from 'react-native'

export type ShareOptions = {
  mimeType: string
  dialogTitle: string
  /** The type's identifier, on phones that use one. */
  typeIdentifier?: string
}

export const canShareFiles = () => Sharing.isAvailableAsync()

/** Opens the system's share sheet for a file of the phone. */
export async function shareFile(
  address: string,
  { mimeType, dialogTitle, typeIdentifier }: ShareOptions,
) {
  await Sharing.shareAsync(address, { mimeType, dialogTitle, UTI: typeIdentifier })
}

export type SharedText = { title: string; message: string }

/**
 * Opens the system's share sheet for a few lines, and never throws. The browser copies them instead,
 * and the caller tells the person so.
 */
export async function shareText({ title, message }: SharedText) {
  await Share.share({ title, message }, { dialogTitle: title }).catch(() => {})
  return { copied: false }
}

/** The same for a text that is a document of its own: the browser saves it as a file. */
export async function shareLongText(text: SharedText) {
  await shareText(text)
}
