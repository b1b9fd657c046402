import type { ApiContext } from '../request/context'

export type StoredFile = {
  id: string
  bucket: string
  path: string
  name: string
  mime_type: string
  size: number
  farm_id: string | null
  is_demonstration: boolean
  created_at: string
  updated_at: string
}

type Place = Pick<StoredFile, 'bucket' | 'path'>

/** The address at which anybody who knows it can read the file. */
export const fileUrl = (context: ApiContext, { bucket, path }: Place) =>
  `${new URL(context.req.url).origin}/files/${bucket}/${path}`

/** The place that an address of ours names. */
export function parseFileUrl(address: unknown): Place | undefined {
  const [, bucket, path] = /\/files\/([a-z-]+)\/([^?#]+)/.exec(String(address)) ?? []
  return bucket && path ? { bucket, path } : undefined
}
