/** A file as the upload service lists it. */
export type StoredFile = { name: string; url?: string | null; updated_at?: string | null }

export const IMAGE_EXTENSIONS = ['jpg', 'jpeg', 'png', 'gif', 'webp', 'heic', 'heif']

export const isImageFile = (name: string) =>
  IMAGE_EXTENSIONS.includes(name.slice(name.lastIndexOf('.') + 1).toLowerCase())
