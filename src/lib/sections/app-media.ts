import { apiDelete, apiGet, apiPost } from '../api'
import { useRecord, useWrite } from '../records'
import { uploadFile } from '../uploads'

/** A file of the library or of a farm. */
export type MediaItem = {
  id: string
  source: 'cms' | 'farm'
  sourceLabel: string
  url: string
  name: string
  mimeType: string
  size: number
  createdAt: string
  uploadedByName?: string
  context?: string
  farmId?: string
}

const noMedia: MediaItem[] = []

/** The library and the farms' files together. */
export function useAllAppMedia() {
  const { data, ...state } = useRecord({
    key: ['media'],
    read: () => apiGet<MediaItem[]>('/media/all'),
  })
  return { media: data ?? noMedia, ...state }
}

type NewMedia = { uri: string; mimeType: string; name: string }

async function addToLibrary({ uri, mimeType, name }: NewMedia) {
  const storagePath = `media/${Date.now()}_${name.replace(/[^\w.-]/g, '_')}`
  await uploadFile(uri, 'farm-images', storagePath, mimeType)
  return apiPost<MediaItem>('/media', { storagePath, mimeType, name }, { queue: false })
}

/** Adding to the library and deleting from it. A farm's file is not the library's to delete. */
export function useAppMedia() {
  return {
    uploadMedia: useWrite(addToLibrary, { record: ({ uri }) => uri }),
    deleteMedia: useWrite((id: string) => apiDelete(`/media/${id}`, undefined, { queue: false }), {
      record: (id) => id,
    }),
  }
}
