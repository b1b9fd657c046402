import { readFileAsBase64, readFileSize } from '@/platform/files'
import { NetworkError } from './api/errors'
import { assertWritable } from './api/support-token'
import { settings } from './settings'
import { getSupabase } from './supabase'

const MAX_BYTES = 21 * 1024 * 1024

export type UploadedFile = {
  /** The address at which everybody can fetch the file. */
  publicUrl: string
  /** Where the service keeps it. */
  storagePath: string
}

/** Stores one file of the phone on the upload service: one attempt, and nothing is queued. */
export async function uploadFile(
  uri: string,
  bucket: string,
  storagePath: string,
  mimeType = 'application/octet-stream',
  signal?: AbortSignal,
): Promise<UploadedFile> {
  assertWritable()
  const size = await readFileSize(uri).catch(() => null)
  if (size !== null && size > MAX_BYTES) {
    throw new Error('حجم الملف كبير جداً — الحد الأقصى 21 ميغابايت')
  }
  const base64 = await readFileAsBase64(uri).catch((error: unknown) => {
    console.warn('Reading a file for its upload failed', error)
    throw new Error('تعذّر قراءة الملف. تأكد من صلاحيات الوصول وحاول مجدداً.')
  })
  const { data } = await getSupabase().auth.getSession()
  if (!data.session?.access_token) {
    throw new Error('تعذّر رفع الملف بعد عدة محاولات. تحقق من اتصالك بالإنترنت وحاول مجدداً.')
  }
  const response = await fetch(`${settings.uploadUrl}/file.php`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${data.session.access_token}`,
    },
    body: JSON.stringify({ bucket, storagePath, mimeType, base64 }),
    signal,
  }).catch((error: Error) => {
    throw new NetworkError(error.message)
  })
  const answer: { publicUrl?: string; storagePath?: string; error?: string } = await response
    .json()
    .catch(() => ({}))
  if (!response.ok) throw new Error(answer?.error || `HTTP ${response.status}`)
  return {
    publicUrl: answer?.publicUrl ?? '',
    storagePath: answer?.storagePath ?? storagePath,
  }
}
