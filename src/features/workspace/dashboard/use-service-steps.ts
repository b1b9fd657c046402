import { useRef, useState } from 'react'
import { type AgriculturalService, servicePhotoFolder, useServiceWrites } from '@/features/services'
import { bodyOver, ownChange } from '@/lib/own-changes'
import type { PickedFile } from '@/platform/pickers'
import { reportFailure } from '@/ui/dialogs'
import { photosOf } from '@/ui/photos/photo-strip'
import { storePhotos } from '@/ui/photos/upload-photo'

/** How far somebody has come on a service's card, and what they have done to its photos. */
type Draft = {
  unfolded?: boolean
  confirming?: boolean
  uploading?: boolean
  added?: string[]
  removed?: string[]
}

export type ServiceSteps = ReturnType<ReturnType<typeof useServiceSteps>>

/**
 * What is begun on the services' cards, kept by the service's id: a card is used again for others,
 * and a photo or a write may still be on its way when it scrolls out of sight.
 */
export function useServiceSteps() {
  const { report, isBusy } = useServiceWrites()
  const [drafts, setDrafts] = useState<Record<string, Draft>>({})
  const awaited = useRef(new Map<string, PickedFile[]>())

  return (service: AgriculturalService) => {
    const { id } = service
    const draft = drafts[id] ?? {}
    const { added = [], removed = [] } = draft
    const photos = ownChange(removed, added, photosOf(service.images))
    const images = photosOf(bodyOver<AgriculturalService>({ images: photos }).images)
    const change = (next: Draft) => setDrafts((all) => ({ ...all, [id]: { ...all[id], ...next } }))

    const withdraw = () => {
      awaited.current.delete(id)
      change({ confirming: false, uploading: false, added: [], removed: [] })
    }
    const upload = async (picked: PickedFile[]) => {
      const areWanted = () => awaited.current.get(id) === picked
      awaited.current.set(id, picked)
      change({ uploading: true })
      const stored = await storePhotos(picked, servicePhotoFolder(service), areWanted)
      if (!areWanted()) return
      setDrafts(({ [id]: now, ...others }) => ({
        ...others,
        [id]: { ...now, uploading: false, added: [...(now?.added ?? []), ...stored] },
      }))
    }
    const updateStatus = async (status: string) => {
      const progress = { status, ...(added.length + removed.length > 0 && { images: photos }) }
      const write = report(id, progress)
      const isSaved = await reportFailure(write, 'فشل تحديث حالة الخدمة')
      // A start shows before its write ends, and the completion may have been begun by then.
      if (isSaved && status === 'completed') withdraw()
    }

    return {
      ...draft,
      images,
      keepPhotos: (kept: string[]) =>
        change({
          added: added.filter((address) => kept.includes(address)),
          removed: [...removed, ...images.filter((address) => !kept.includes(address))],
        }),
      saving: isBusy(id),
      ...{ change, withdraw, upload, updateStatus },
    }
  }
}
