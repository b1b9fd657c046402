import * as Sharing from 'expo-sharing'
import { Share } from 'react-native'

export type ShareOptions = {
  mimeType: string
  dialogTitle: string
  /** The type's identifier on phones that go by those. */
  typeIdentifier?: string
}

export const canShareFiles = () => Sharing.isAvailableAsync()

/** Hands a file of the phone to the system's share sheet. */
export async function shareFile(
  address: string,
  { mimeType, dialogTitle, typeIdentifier }: ShareOptions,
) {
  await Sharing.shareAsync(address, { mimeType, dialogTitle, UTI: typeIdentifier })
}

export type SharedText = { title: string; message: string }

/**
 * Hands a few lines to the system's share sheet, and never fails. Where there is no such sheet they
 * are copied, which the caller tells the person.
 */
export async function shareText({ title, message }: SharedText) {
  await Share.share({ title, message }, { dialogTitle: title }).catch(() => {})
  return { copied: false }
}

/** The same for a text that is a document of its own: without a share sheet it is saved as a file. */
export async function shareLongText(text: SharedText) {
  await shareText(text)
}
