import { useState, useSyncExternalStore } from 'react'
import { type AgriculturalService, servicePhotoFolder, useServiceWrites } from '@/features/services'
import { workStep } from '@/features/work'
import { heldState } from '@/lib/held-state'
import { bodyOver, ownChange } from '@/lib/own-changes'
import { reportFailure } from '@/ui/dialogs'
import { photosOf } from '@/ui/photos/photo-strip'
import { confirmWithoutUnsent, isUnsent, sendPhotos } from '@/ui/photos/upload-photo'

/** How far somebody has come on a service's card, and what they have done to its photos. */
type Draft = {
  unfolded?: boolean
  confirming?: boolean
  /** The photos that are on their way. */
  sending?: string[]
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
  const [drafts] = useState(() => heldState<Record<string, Draft>>({}))
  const shown = useSyncExternalStore(drafts.subscribe, drafts.get)

  return (service: AgriculturalService) => {
    const { id } = service
    const { added = [], removed = [], sending = [], ...draft } = shown[id] ?? {}
    const imagesWith = (photos: string[]) => ownChange(removed, photos, photosOf(service.images))
    const images = photosOf(bodyOver<AgriculturalService>({ images: imagesWith(added) }).images)
    const change = (next: Draft) => drafts.change({ [id]: { ...drafts.get()[id], ...next } })

    const withdraw = () => change({ confirming: false, sending: [], added: [], removed: [] })
    const send = async (photos: string[]) => {
      const addedNow = () => drafts.get()[id]?.added ?? []
      change({ sending: photos })
      await sendPhotos(photos, servicePhotoFolder(service), {
        has: (photo) => addedNow().includes(photo),
        replace: (photo, address) =>
          change({ added: addedNow().map((one) => (one === photo ? address : one)) }),
      })
      if (drafts.get()[id]?.sending === photos) change({ sending: [] })
    }
    const updateStatus = async (status: string) => {
      const stored = added.filter((photo) => !isUnsent(photo))
      const isChanged = stored.length + removed.length > 0
      const progress = {
        status: workStep(service, status),
        ...(isChanged && { images: imagesWith(stored) }),
      }
      const write = report(id, progress)
      const isSaved = await reportFailure(write, 'فشل تحديث حالة الخدمة')
      // A start shows before its write ends, and the completion may have been begun by then.
      if (isSaved && status === 'completed') withdraw()
    }

    return {
      ...draft,
      images,
      // What was removed on its way holds nobody up.
      sending: sending.filter((photo) => added.includes(photo)),
      keepPhotos: (kept: string[]) =>
        change({
          added: kept.filter((photo) => added.includes(photo) || !images.includes(photo)),
          removed: [...removed, ...images.filter((one) => !kept.includes(one) && !isUnsent(one))],
        }),
      saving: isBusy(id),
      complete: () => confirmWithoutUnsent(added, () => void updateStatus('completed')),
      start: () => void updateStatus('in_progress'),
      change,
      withdraw,
      send,
    }
  }
}
