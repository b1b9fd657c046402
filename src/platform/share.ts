import * as Sharing from 'expo-sharing'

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
