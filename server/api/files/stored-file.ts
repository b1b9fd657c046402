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

/** The whole address of a path on this server, such as `/files/demo/logo.png`. */
export const absoluteUrl = (context: ApiContext, path: string) =>
  new URL(context.req.url).origin + path

/** The address at which anybody who knows it can read the file. */
export const fileUrl = (context: ApiContext, { bucket, path }: Place) =>
  absoluteUrl(context, `/files/${bucket}/${path}`)

/** Reads bucket and path from the address of a stored file. */
export function parseFileUrl(address: unknown): Place | undefined {
  const [, bucket, path] = /\/files\/([a-z-]+)\/([^?#]+)/.exec(String(address)) ?? []
  return bucket && path ? { bucket, path } : undefined
}
