/*
 * Tells images from documents, gives files a readable size and look, and narrows a media list by
 * source, kind and name.
 */
import { matchesSearch } from '@/lib/text/search'
import type { MediaItem } from '@/lib/sections'
import type { IconName } from '@/ui/icon'

export const isImage = ({ mimeType }: MediaItem) => !!mimeType?.startsWith('image/')

export function documentLook(mimeType?: string): { icon: IconName; label: string } {
  const has = (word: string) => !!mimeType?.includes(word)
  if (mimeType === 'application/pdf') return { icon: 'file-text', label: 'PDF' }
  // Has to come before the check for 'document', which Office spreadsheet types contain too.
  if (has('sheet') || has('excel')) return { icon: 'grid', label: 'Excel' }
  if (has('word')) return { icon: 'file-text', label: 'Word' }
  return { icon: has('document') ? 'file-text' : 'file', label: 'ملف' }
}

const KB = 1024
const MB = KB * KB

export function formatBytes(size?: number) {
  // A missing, zero or negative size counts as unknown.
  if (!size || size < 0) return '—'
  if (size < KB) return `${size} B`
  // 2621440 bytes give '2.5 MB'. There is no larger unit.
  return size < MB ? `${(size / KB).toFixed(1)} KB` : `${(size / MB).toFixed(1)} MB`
}

export type MediaFilter = {
  source: 'all' | MediaItem['source']
  kind: 'all' | 'image' | 'document'
  search: string
}

/**
 * Whatever isn't an image counts as a document, even without a MIME type.
 */
export function filterMedia(media: MediaItem[], { source, kind, search }: MediaFilter) {
  return media.filter(
    (item) =>
      (source === 'all' || item.source === source) &&
      (kind === 'all' || isImage(item) === (kind === 'image')) &&
      matchesSearch(search, item.name),
  )
}
