import { apiDelete, apiGet, apiPost } from '../api'
import { emitDataChanged } from '../data-changes'
import { uploadFile } from '../uploads'
import { useReading } from './reading'

/** An entry of the library itself; nothing but its id matters to the app. */
export type LibraryEntry = { id: string }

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

const readLibrary = () => apiGet<LibraryEntry[]>('/media')
const readAllMedia = () => apiGet<MediaItem[]>('/media/all')
const deleteEntry = (id: string) => apiDelete(`/media/${id}`, undefined, { queue: false })

const noEntries: LibraryEntry[] = []
const noMedia: MediaItem[] = []

/** The library's own entries, with upload and deletion. */
export function useAppMedia() {
  const { value: media, loading, refresh, change, state } = useReading(readLibrary, noEntries)

  const uploadMedia = async (uri: string, mimeType: string, name: string) => {
    const storagePath = `media/${Date.now()}_${name.replace(/[^\w.-]/g, '_')}`
    await uploadFile(uri, 'farm-images', storagePath, mimeType)
    const entry = await apiPost<LibraryEntry>(
      '/media',
      { storagePath, mimeType, name },
      { queue: false },
    )
    change([entry, ...state.get().value])
    emitDataChanged()
    return entry
  }

  const deleteMedia = async (id: string) => {
    await deleteEntry(id)
    change(state.get().value.filter((entry) => entry.id !== id))
    emitDataChanged()
  }

  return { media, loading, refresh, uploadMedia, deleteMedia }
}

/** The library and the farms' files together. */
export function useAllAppMedia() {
  const { value: media, loading, refresh, change, state } = useReading(readAllMedia, noMedia)

  /** Ids of the two sources may coincide: a farm's file is not the library's to delete. */
  const deleteCmsMedia = async (id: string) => {
    await deleteEntry(id)
    change(state.get().value.filter((item) => item.source !== 'cms' || item.id !== id))
  }

  return { media, loading, refresh, deleteCmsMedia }
}
