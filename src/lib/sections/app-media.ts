/*
 * Reads the library's and the farms' files as one list, lays this phone's own writes over it, and
 * offers the upload and the deletion. A file's server path ties these together: deletions are sent
 * to it, and the list is matched against it.
 */
import { apiDelete, apiGet, apiPost } from '../api'
import { useAddedAt, useRecord, useWrite, type UnseenWrite } from '../records'
import { shownName, storedName } from '../text/stored-files'
import { uploadFile } from '../uploads'

/** A file of the library or of a farm. */
export type MediaItem = {
  id: string
  source: 'cms' | 'farm'
  sourceLabel: string
  url: string
  name: string
  mimeType?: string
  size: number
  createdAt: string
  uploadedByName?: string
  context?: string
  farmId?: string
}

/**
 * One shared array, so `media` keeps its identity between renders while nothing is loaded.
 */
const noMedia: MediaItem[] = []

export const mediaKind = { path: '/media' }

/** Both sources may use the same id. */
export const mediaKey = ({ source, id }: MediaItem) => `${source}-${id}`

const pathOf = ({ source, id, farmId }: MediaItem) =>
  source === 'cms' ? `/media/${id}` : `/farms/${farmId}/files/${id}`

/**
 * Returns the same array for a write that changes nothing here, as `applyWrite` expects.
 */
function withOwnWrite(media: MediaItem[], { method, path, answer }: UnseenWrite) {
  if (method === 'DELETE' && media.some((item) => pathOf(item) === path))
    return media.filter((item) => pathOf(item) !== path)
  // Only a write to `/media` itself can add a file; a deletion goes to a longer path such as
  // `/media/7`.
  const added = path === mediaKind.path ? (answer as MediaItem | undefined) : undefined
  // Without an answer that has a `url` there is nothing to show yet, and a file that a reload
  // already brought must not appear twice.
  return added?.url && !media.some((item) => pathOf(item) === pathOf(added))
    ? [added, ...media]
    : media
}

/** The library and the farms' files together. */
export function useAllAppMedia() {
  const { data, ...state } = useRecord({
    key: ['media'],
    read: async () => {
      const media = (await apiGet<MediaItem[] | null>('/media/all')) ?? noMedia
      return media.map((item) => ({ ...item, name: shownName(item.name) }))
    },
    applyWrite: withOwnWrite,
  })
  return { media: data ?? noMedia, addedAt: useAddedAt(mediaKind), ...state }
}

type NewMedia = { uri: string; mimeType: string; name: string }

/**
 * The order matters: if the upload fails, this throws before the post, and the library gets no
 * entry for a file that isn't stored.
 */
async function addToLibrary({ uri, mimeType, name }: NewMedia) {
  const storagePath = `media/${storedName(name)}`
  await uploadFile(uri, 'farm-images', storagePath, mimeType)
  return apiPost<MediaItem>(mediaKind.path, { storagePath, mimeType, name }, { queue: false })
}

/** Adding to the library, and deleting a file of the library or of a farm. */
export function useAppMedia() {
  return {
    uploadMedia: useWrite(addToLibrary, { record: ({ uri }) => uri }),
    deleteMedia: useWrite(
      (item: MediaItem) => apiDelete(pathOf(item), undefined, { queue: false }),
      {
        record: mediaKey,
      },
    ),
  }
}
