/**
 * Recognises images by the file name's ending alone, ignoring case: `IMG.HEIC` gives `heic`.
 */
export const IMAGE_EXTENSIONS = ['jpg', 'jpeg', 'png', 'gif', 'webp', 'heic', 'heif']

export const isImageFile = (name: string) =>
  IMAGE_EXTENSIONS.includes(name.slice(name.lastIndexOf('.') + 1).toLowerCase())
