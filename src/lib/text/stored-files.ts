import { withoutMarks } from './numbers'

/** A file as the upload service lists it. */
export type StoredFile = { name: string; url?: string | null; updated_at?: string | null }

export const MAX_FILE_BYTES = 21 * 1024 * 1024
export const FILE_TOO_LARGE = 'حجم الملف كبير جداً — الحد الأقصى 21 ميغابايت'

const IMAGE_EXTENSIONS = ['jpg', 'jpeg', 'png', 'gif', 'webp', 'heic', 'heif', 'avif']

export const isImageFile = (name: string) =>
  IMAGE_EXTENSIONS.includes(name.slice(name.lastIndexOf('.') + 1).toLowerCase())

/** How a picked photo is stored. The phone has already turned a HEIC photo into JPG. */
export function pictureFormat(name: string) {
  const ending = /\.([a-z\d]+)(\?.*)?$/i.exec(name)?.[1]?.toLowerCase() ?? 'jpg'
  const extension = ending === 'heic' ? 'jpg' : ending
  return { extension, mimeType: extension === 'png' ? 'image/png' : 'image/jpeg' }
}

/** The time distinguishes files of one name; the storage accepts only plain Latin names. */
export const storedName = (name: string, now = Date.now()) =>
  `${now}_${name.replace(/[^A-Za-z0-9._-]/g, '_')}`

const MAX_NAME_LENGTH = 199

/**
 * Like `storedName`, but a name in other letters travels as base64url, so that people can read it
 * again. The «-» after the time marks such a name.
 */
export function decodableName(name: string, now = Date.now()) {
  if (!/[^ -~]/.test(name)) return storedName(name, now)
  const ending = /\.[A-Za-z0-9]{1,10}$/.exec(name)?.[0] ?? ''
  const letters = [...name.slice(0, name.length - ending.length)]
  const coded = () => `${now}-${toBase64Url(letters.join(''))}${ending}`
  while (coded().length > MAX_NAME_LENGTH) letters.pop()
  return coded()
}

const controlCharacters = /[\u0000-\u001f\u007f-\u009f\u2028\u2029]/g

/** A stored file's name as people gave it, on one line. A name that isn't coded stays as it is. */
export function shownName(name: string) {
  const [, coded, ending = ''] = /^\d{13}-([\w-]+)(\.[A-Za-z0-9]+)?$/.exec(name) ?? []
  const text = coded && withoutMarks(fromBase64Url(coded)).replace(controlCharacters, '').trim()
  return text ? text + ending : name
}

const toBase64Url = (text: string) =>
  btoa(
    encodeURIComponent(text).replace(/%(..)/g, (_, code) =>
      String.fromCharCode(parseInt(code, 16)),
    ),
  )
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replace(/=+$/, '')

function fromBase64Url(coded: string) {
  try {
    const bytes = [...atob(coded.replaceAll('-', '+').replaceAll('_', '/'))]
    return decodeURIComponent(
      bytes.map((byte) => `%${byte.charCodeAt(0).toString(16).padStart(2, '0')}`).join(''),
    )
  } catch {
    return ''
  }
}
