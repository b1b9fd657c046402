import * as DocumentPicker from 'expo-document-picker'
import * as ImagePicker from 'expo-image-picker'

export type PickedFile = {
  uri: string
  name: string
  mimeType: string | null
  /** A picture's name in the photo library, if the phone gives it. */
  originalName?: string
}

type ImageOptions = {
  /** Compression, from 0 (smallest) to 1 (best). */
  quality?: number
  /** Lets the user cut the picture to this shape; on Android, not in the browser. */
  crop?: [width: number, height: number]
}

const toPickerOptions = ({ quality, crop }: ImageOptions): ImagePicker.ImagePickerOptions => ({
  mediaTypes: ['images'],
  quality,
  ...(crop && { allowsEditing: true, aspect: crop }),
})

/** The phone gives a converted copy. `name` is that of the copy, so it fits the new format. */
const toPickedImage = (asset: ImagePicker.ImagePickerAsset): PickedFile => ({
  uri: asset.uri,
  name: asset.file?.name ?? asset.uri.split('/').at(-1) ?? '',
  originalName: asset.fileName ?? undefined,
  mimeType: asset.mimeType ?? null,
})

/** One picture of the photo library; null when the user cancels or refuses access. */
export const pickImage = async (options: ImageOptions, onRefused: () => void) =>
  (await pickImages({ ...options, limit: 1 }, onRefused))[0] ?? null

/** Several pictures, in the order picked; none when the user cancels or refuses access. */
export async function pickImages(
  { limit, ...options }: ImageOptions & { limit: number },
  onRefused: () => void,
) {
  if (!(await ImagePicker.requestMediaLibraryPermissionsAsync()).granted) {
    onRefused()
    return []
  }
  const { assets } = await ImagePicker.launchImageLibraryAsync({
    ...toPickerOptions(options),
    allowsMultipleSelection: limit > 1,
    selectionLimit: Number.isFinite(limit) ? limit : 0,
  })
  return assets?.map(toPickedImage) ?? []
}

export async function askForCameraAccess() {
  return (await ImagePicker.requestCameraPermissionsAsync()).granted
}

/** A new photo; null when the user cancels. */
export async function takePhoto(options: ImageOptions = {}): Promise<PickedFile | null> {
  const { assets } = await ImagePicker.launchCameraAsync(toPickerOptions(options))
  return assets?.[0] ? toPickedImage(assets[0]) : null
}

let isPicking = false

/** One file of these media types, or of any. It isn't copied. Null when the user cancels. */
export async function pickDocument(type?: string[]): Promise<PickedFile | null> {
  // Ignores a second tap before the picker appears: Android would refuse it in English.
  if (isPicking) return null
  isPicking = true
  // Copying it here, perhaps from a cloud drive, would freeze the screen.
  const { assets } = await DocumentPicker.getDocumentAsync({
    type,
    copyToCacheDirectory: false,
  }).finally(() => (isPicking = false))
  const file = assets?.[0]
  return file ? { uri: file.uri, name: file.name, mimeType: file.mimeType || null } : null
}
