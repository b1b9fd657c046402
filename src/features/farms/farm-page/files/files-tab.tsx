/*
 * Lists a farm's files as a photo grid and a document list, and lets permitted users add and
 * delete them. Both add buttons follow one path: a picker yields a file or null, `store` uploads
 * it, and `reportFailure` deals with an error. What is drawn depends on `files` and `error`
 * together, not on a separate loading flag.
 */
import {
  type FarmType,
  useDeleteFarmFile,
  useFarmFiles,
  useUploadFarmFile,
} from '@/features/farm-records'
import { isImageFile } from '@/lib/text/stored-files'
import { pickDocument, type PickedFile, pickImage } from '@/platform/pickers'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { DocumentList } from '@/ui/lists/document-list'
import { EmptyState } from '@/ui/states/empty-state'
import { ErrorState } from '@/ui/states/error-state'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PhotoGrid } from '@/ui/photos/photo-grid'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/bars/tab-page'
import { UploadButtons } from './upload-buttons'

type FilesTabProps = {
  farmId: string
  farmType: FarmType
  /** May add documents and delete files. */
  canEdit: boolean
  /** May add photos. */
  canUploadImages: boolean
}

/** The marks keep the names in Arabic order: without them, commas jump to a name's other side. */
const WHAT_TO_ADD = 'ارفع صوراً أو مستنداتٍ للمزرعة (PDF\u200f، Word\u200f، Excel\u200f، وغيرها)'

/** The farm's photos and documents. */
export function FilesTab({ farmId, farmType, canEdit, canUploadImages }: FilesTabProps) {
  const { data: files, error, refresh } = useFarmFiles(farmId)
  const upload = useUploadFarmFile(farmId)
  const deletion = useDeleteFarmFile(farmId)

  // Null means that nothing was picked, so the function ends quietly, without an upload or a
  // message.
  const store = async (file: PickedFile | null, failure: string) => {
    if (file) await reportFailure(upload.run(file), failure)
  }

  // The second argument is a callback that tells the user that access to the photos is needed.
  const addPhoto = async () => {
    const photo = await pickImage({ quality: 0.85 }, () =>
      platformAlert('إذن مطلوب', 'يرجى السماح للتطبيق بالوصول إلى الصور'),
    )
    // `photo &&` lets null through to `store`. A photo without a MIME type is sent as JPEG; a
    // known type is kept.
    await store(
      photo && { ...photo, mimeType: photo.mimeType ?? 'image/jpeg' },
      'فشل رفع الصورة، حاول مجدداً',
    )
  }

  const addDocument = async () => store(await pickDocument(), 'فشل رفع الملف، حاول مجدداً')

  // Files are deleted by name, and only from the callback of the confirmation.
  const remove = (name: string) =>
    platformConfirm(
      'حذف',
      'هل تريد حذف هذا الملف؟',
      () => reportFailure(deletion.run(name)),
      'حذف',
      true,
    )

  // One test and its negation, so a file lands in exactly one of the two lists. Both are empty
  // until the files arrive.
  const photos = files?.filter(({ name }) => isImageFile(name)) ?? []
  const documents = files?.filter(({ name }) => !isImageFile(name)) ?? []

  // An error replaces the list only while there are no files at all, so files already loaded stay
  // on screen if an error comes later. The empty state needs a loaded list of length 0; a missing
  // list shows the spinner or the error.
  return (
    <TabPage>
      <PageSections page="farm_files" farmType={farmType} />
      {canEdit || canUploadImages ? (
        <UploadButtons
          uploading={upload.running}
          onAddPhoto={addPhoto}
          onAddDocument={canEdit ? addDocument : undefined}
        />
      ) : null}
      {!files && error ? <ErrorState description={error} onRetry={refresh} /> : null}
      {!files && !error ? <LoadingSpinner fullScreen={false} /> : null}
      {files?.length === 0 ? (
        <EmptyState icon="file" title="لا توجد ملفات" description={WHAT_TO_ADD} />
      ) : null}
      {photos.length > 0 ? (
        <PhotoGrid photos={photos} onDelete={canEdit ? remove : undefined} />
      ) : null}
      {documents.length > 0 ? (
        <DocumentList documents={documents} onDelete={canEdit ? remove : undefined} />
      ) : null}
    </TabPage>
  )
}
