import { apiDelete, apiGet, apiPost } from '@/lib/api'
import { createdRow, useRecord, useWrite, type UnseenWrite } from '@/lib/records'
import { storedName } from '@/lib/text/stored-files'
import { uploadFile } from '@/lib/uploads'
import type { PickedFile } from '@/platform/pickers'
import { CONTRACT_FILES_BUCKET, contractFolder } from './contract-rules'

export type ContractFile = {
  id: string
  file_name: string
  /** `uploaded_by_admin` or `signed_by_client`. */
  file_type: string
  download_url?: string | null
  created_at: string
}

/** Applies an upload or a deletion that was booked after the files were read. */
const withBookedFile = (path: string) => (files: ContractFile[], write: UnseenWrite) => {
  if (!write.path.startsWith(path)) return files
  if (write.method === 'DELETE') return files.filter(({ id }) => write.path !== `${path}/${id}`)
  const { filename, file_type } = write.body as { filename: string; file_type: string }
  return [...createdRow(files, write, { file_name: filename, file_type }), ...files]
}

/** The files of one contract. Only its sheet shows them, so a change reloads no other screen. */
export function useContractFiles(contractId: string) {
  const path = `/contracts/${contractId}/files`
  const files = useRecord<ContractFile[]>({
    key: [path],
    read: async () => {
      const answer = await apiGet<ContractFile[] | null>(path)
      return Array.isArray(answer) ? answer : []
    },
    everyVisit: true,
    applyWrite: withBookedFile(path),
  })
  const upload = useWrite(
    async ({ file, file_type }: { file: PickedFile; file_type: string }) => {
      const storagePath = contractFolder(contractId) + storedName(file.name)
      const mimeType = file.mimeType ?? 'application/octet-stream'
      await uploadFile(file.uri, CONTRACT_FILES_BUCKET, storagePath, mimeType)
      const record = { storagePath, filename: file.name, mimeType, file_type }
      return apiPost<ContractFile>(path, record, { queue: false })
    },
    { fallback: 'فشل رفع الملف', quiet: true },
  )
  const deletion = useWrite(
    (id: string) => apiDelete(`${path}/${id}`, undefined, { queue: false }),
    { record: (id) => id, fallback: 'فشل حذف الملف', quiet: true },
  )
  /** Reads the files even after a failure: the write may be booked, and only its answer lost. */
  const thenRead = <Result>(write: Promise<Result>) => write.finally(() => void files.refresh())
  return {
    ...files,
    uploading: upload.running,
    uploadContractFile: (file: PickedFile, file_type: string) =>
      thenRead(upload.run({ file, file_type })),
    deleteContractFile: (id: string) => thenRead(deletion.run(id)),
  }
}
