import { readFileAsBase64, readFileSize } from '@/platform/files'
import { currentUserId } from './account'
import { AccountChangedError, makeBrokenAnswerError, NetworkError } from './api/errors'
import { assertWritable } from './api/support-token'
import { withTimeout } from './api/time-limits'
import { createLanes } from './lanes'
import { settings } from './settings'
import { getSupabase } from './supabase'

const MAX_BYTES = 21 * 1024 * 1024

export type UploadedFile = {
  /** The address at which everybody can fetch the file. */
  publicUrl: string
  /** Where the service keeps it. */
  storagePath: string
}

/** On a dead connection nothing else would ever end an upload. */
const LIMIT_MS = 10 * 60 * 1000

/** A file is held whole in memory, several times over while it is sent. */
const oneByOne = createLanes(1)

/** Stores one file of the phone on the upload service: one attempt, and nothing is queued. */
export async function uploadFile(
  uri: string,
  bucket: string,
  storagePath: string,
  mimeType = 'application/octet-stream',
): Promise<UploadedFile> {
  assertWritable()
  const userId = currentUserId()
  const size = await readFileSize(uri).catch(() => null)
  if (size !== null && size > MAX_BYTES) {
    throw new Error('حجم الملف كبير جداً — الحد الأقصى 21 ميغابايت')
  }
  return oneByOne(async () => {
    const base64 = await readFileAsBase64(uri).catch((error: unknown) => {
      console.warn('Reading a file for its upload failed', error)
      throw new Error('تعذّر قراءة الملف. تأكد من صلاحيات الوصول وحاول مجدداً.')
    })
    const { data } = await getSupabase().auth.getSession()
    if (!data.session?.access_token) {
      throw new Error('تعذّر رفع الملف بعد عدة محاولات. تحقق من اتصالك بالإنترنت وحاول مجدداً.')
    }
    if (data.session.user.id !== userId) throw new AccountChangedError()
    return send({ bucket, storagePath, mimeType, base64 }, data.session.access_token)
  })
}

type Upload = { bucket: string; storagePath: string; mimeType: string; base64: string }
type Answer = { publicUrl?: string; storagePath?: string; error?: string }

const send = (upload: Upload, token: string) =>
  withTimeout(LIMIT_MS, async (signal) => {
    const response = await fetch(`${settings.uploadUrl}/file.php`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
      body: JSON.stringify(upload),
      signal,
    }).catch((error: Error) => {
      throw new NetworkError(error.message)
    })
    const answer: Answer | null = await response.json().catch(() => null)
    if (!response.ok) throw new Error(answer?.error || `HTTP ${response.status}`)
    if (!answer) throw makeBrokenAnswerError()
    const { publicUrl = '', storagePath = upload.storagePath } = answer
    return { publicUrl, storagePath }
  })
