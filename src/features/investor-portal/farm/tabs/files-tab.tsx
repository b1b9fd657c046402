/*
 * Gathers a farm's uploads and the photos of its work on one page. The uploads are fetched through
 * a hook and split by file name into photos and documents, while the work photos come from the
 * detail passed in and so still appear if the fetch fails.
 */
import { useFarmFiles } from '@/features/farm-records'
import { isImageFile } from '@/lib/text/stored-files'
import { DocumentList } from '@/ui/lists/document-list'
import { EmptyState } from '@/ui/states/empty-state'
import { ErrorState } from '@/ui/states/error-state'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PhotoGrid } from '@/ui/photos/photo-grid'
import { TabPage } from '@/ui/bars/tab-page'
import { type InvestorFarmDetail, workPhotos } from '../investor-farm'

/** What staff have uploaded for the farm, and the photos of its tasks. */
export function FilesTab({ farmId, detail }: { farmId: string; detail: InvestorFarmDetail }) {
  const { data, loading, error, refresh } = useFarmFiles(farmId)
  if (loading) return <LoadingSpinner />

  // Entries that lack a name or a `url` go before the split, so the test for an empty page counts
  // just what the lists can show.
  const files = data?.filter(({ name, url }) => name && url) ?? []
  const photos = files.filter(({ name }) => isImageFile(name))
  const documents = files.filter(({ name }) => !isImageFile(name))
  const ofWork = workPhotos(detail)
  // After an error the empty message stays away, since an empty list doesn't then mean that
  // nothing was uploaded.
  return (
    <TabPage>
      {error ? <ErrorState description={error} onRetry={refresh} /> : null}
      {!error && files.length + ofWork.length === 0 ? (
        <EmptyState
          icon="image"
          title="لا توجد ملفات أو صور"
          description="لم يتم رفع ملفات للمزرعة أو المهام بعد."
        />
      ) : null}
      {photos.length > 0 ? <PhotoGrid title="صور المزرعة" photos={photos} /> : null}
      {documents.length > 0 ? <DocumentList title="وثائق المزرعة" documents={documents} /> : null}
      {ofWork.length > 0 ? <PhotoGrid title="صور العمل والمهام" photos={ofWork} /> : null}
    </TabPage>
  )
}
