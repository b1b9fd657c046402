/*
 * Lists, uploads and deletes the documents of one farm, which lie in a storage folder of its own.
 * The three hooks build their paths with the same helper, so a deletion names exactly the path by
 * which the list recognises the file.
 */
import { apiDelete, apiGet } from '@/lib/api'
import { useRecord, useWrite } from '@/lib/records'
import { decodableName, type StoredFile } from '@/lib/text/stored-files'
import { uploadFile } from '@/lib/uploads'
import type { PickedFile } from '@/platform/pickers'

/** What the storage keeps in a folder without files, so that the folder exists. */
const FOLDER_PLACEHOLDER = '.emptyFolderPlaceholder'

/**
 * Changing this pattern would hide the files already stored under the old one.
 */
const folderOf = (farmId: string) => `farm-docs/${farmId}`

export const useFarmFiles = (farmId: string) =>
  useRecord({
    key: ['farm-files', farmId],
    read: async () => {
      const folder = encodeURIComponent(folderOf(farmId))
      const files = await apiGet<StoredFile[] | null>(`/upload/farm-image/list?folder=${folder}`)
      // The newest first: each name begins with the time at which it was stored.
      return (files ?? [])
        .filter(({ name }) => name !== FOLDER_PLACEHOLDER)
        .sort((one, other) => (one.name < other.name ? 1 : -1))
    },
    // The whole path is compared, so deleting a file of the same name from another farm leaves
    // this list unchanged.
    applyWrite: (files, { method, path, body }) =>
      method === 'DELETE' && path === '/upload/farm-image'
        ? files.filter(
            ({ name }) => (body as { path: string }).path !== `${folderOf(farmId)}/${name}`,
          )
        : files,
  })

export const useUploadFarmFile = (farmId: string) =>
  useWrite(({ uri, name, mimeType }: PickedFile) =>
    uploadFile(
      uri,
      'farm-documents',
      `${folderOf(farmId)}/${decodableName(name)}`,
      mimeType ?? undefined,
    ),
  )

export const useDeleteFarmFile = (farmId: string) =>
  useWrite(
    (name: string) =>
      apiDelete('/upload/farm-image', { path: `${folderOf(farmId)}/${name}` }, { queue: false }),
    { record: (name) => name, fallback: 'فشل حذف الملف' },
  )
