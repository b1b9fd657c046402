import { readFileAsBase64, readFileSize } from '@/platform/files'
import { getAuthToken } from './api/auth-token'
import { deviceIsOffline } from './api/connection'
import { makeOfflineError } from './api/errors'
import { oncePerPress } from './api/once-per-press'
import { API_BASE, currentCaller, resultOf, send, sendChange } from './api/request'
import { assertWritable } from './api/support-token'
import { createLimiter } from './async/limiter'
import { settings } from './settings'
import { FILE_TOO_LARGE, MAX_FILE_BYTES } from './text/stored-files'

/** An upload may take as long as it needs, but ends when nothing has moved for this time. */
const STANDSTILL_MS = 60000

type UploadedFile = {
  /** The address at which everybody can fetch the file. */
  publicUrl: string
  /** Where the service keeps it. */
  storagePath: string
}

/** One upload at a time, because a file is in memory several times while it is sent. */
const oneByOne = createLimiter(1)

/**
 * Stores one file of the phone on the upload service. It tries once, and the file never waits. The
 * upload is cancelled on its way when `isWanted` returns false.
 */
export async function uploadFile(
  uri: string,
  bucket: string,
  storagePath: string,
  mimeType = 'application/octet-stream',
  isWanted?: () => boolean,
): Promise<UploadedFile> {
  const stored = await sendFile<Partial<UploadedFile>>(
    { base: settings.uploadUrl, path: '/file.php', isWanted },
    uri,
    (base64) => ({ bucket, storagePath, mimeType, base64 }),
  )
  return { publicUrl: stored.publicUrl ?? '', storagePath: stored.storagePath ?? storagePath }
}

/** Posts a file of the phone to a REST path, under the same limits as `uploadFile`. */
export const postFile = <T = unknown>(path: string, uri: string, bodyOf: BodyOf) =>
  oncePerPress(`${currentCaller().userId} ${path}`, uri, (key) =>
    sendFile<T>({ base: API_BASE, path, key }, uri, bodyOf),
  )

type BodyOf = (base64: string) => object
type Destination = { base: string; path: string; key?: string; isWanted?: () => boolean }

async function sendFile<T>(destination: Destination, uri: string, bodyOf: BodyOf): Promise<T> {
  assertWritable()
  const caller = currentCaller()
  if (await deviceIsOffline()) throw makeOfflineError()
  const size = await readFileSize(uri).catch(() => null)
  if (size !== null && size > MAX_FILE_BYTES) throw new Error(FILE_TOO_LARGE)
  return oneByOne(async () => {
    const base64 = await readFileAsBase64(uri).catch((error: unknown) => {
      console.warn('Reading a file for its upload failed', error)
      throw new Error('تعذّر قراءة الملف. تأكد من صلاحيات الوصول وحاول مجدداً.')
    })
    if (!(await getAuthToken())) {
      throw new Error('تعذّر رفع الملف بعد عدة محاولات. تحقق من اتصالك بالإنترنت وحاول مجدداً.')
    }
    const body = JSON.stringify(bodyOf(base64))
    const upload = { method: 'POST', body, caller, timeout: STANDSTILL_MS, isUpload: true }
    const request = { ...destination, ...upload }
    // An upload without a `key` changes no record, so a lost answer counts as a failure.
    return destination.key ? sendChange<T>(request) : resultOf<T>(await send(request))
  })
}
