import { useRef, useState } from 'react'
import { type AgriculturalService, servicePhotoFolder, useServiceWrites } from '@/features/services'
import type { PickedFile } from '@/platform/pickers'
import { photosOf } from '@/ui/photos/photo-strip'
import { storePhotos } from '@/ui/photos/upload-photo'
import type { FollowChange } from './dashboard'

/** How far somebody has come on a service's card. Its photos are the stored ones until they change. */
type Draft = { unfolded?: boolean; confirming?: boolean; uploading?: boolean; images?: string[] }

export type ServiceSteps = ReturnType<ReturnType<typeof useServiceSteps>>

/**
 * What is begun on the services' cards, kept by the service's id: a card is used again for others,
 * and a photo or a write may still be on its way when it scrolls out of sight.
 */
export function useServiceSteps(followChange: FollowChange) {
  const { report, isBusy } = useServiceWrites()
  const [drafts, setDrafts] = useState<Record<string, Draft>>({})
  const awaited = useRef(new Map<string, PickedFile[]>())

  return (service: AgriculturalService) => {
    const { id } = service
    const draft = drafts[id] ?? {}
    const stored = photosOf(service.images)
    const change = (next: Draft) => setDrafts((all) => ({ ...all, [id]: { ...all[id], ...next } }))

    const withdraw = () => {
      awaited.current.delete(id)
      change({ confirming: false, uploading: false, images: undefined })
    }
    const upload = async (photos: PickedFile[]) => {
      const areWanted = () => awaited.current.get(id) === photos
      awaited.current.set(id, photos)
      change({ uploading: true })
      const added = await storePhotos(photos, servicePhotoFolder(service), areWanted)
      if (!areWanted()) return
      setDrafts(({ [id]: now, ...others }) => ({
        ...others,
        [id]: { ...now, uploading: false, images: [...(now?.images ?? stored), ...added] },
      }))
    }
    const updateStatus = async (status: string) => {
      const progress = { status, ...(draft.images && { images: draft.images }) }
      const write = report(id, progress)
      if (await followChange(write, { id, ...progress }, 'فشل تحديث حالة الخدمة')) withdraw()
    }

    return {
      ...draft,
      images: draft.images ?? stored,
      saving: isBusy(id),
      ...{ change, withdraw, upload, updateStatus },
    }
  }
}
