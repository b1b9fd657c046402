/** A file as the upload service lists it. */
export type StoredFile = { name: string; url?: string | null; updated_at?: string | null }

const IMAGE_EXTENSIONS = ['jpg', 'jpeg', 'png', 'gif', 'webp', 'heic', 'heif', 'avif']

export const isImageFile = (name: string) =>
  IMAGE_EXTENSIONS.includes(name.slice(name.lastIndexOf('.') + 1).toLowerCase())

/** The time keeps two files of one name apart; the storage takes plain Latin names alone. */
export const storedName = (name: string, now = Date.now()) =>
  `${now}_${name.replace(/[^A-Za-z0-9._-]/g, '_')}`
