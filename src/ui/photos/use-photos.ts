import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { currentUserId } from '@/lib/account'
import { extractError } from '@/lib/errors'
import { holdPhoto } from '@/platform/held-photos'
import { askForCameraAccess, type PickedFile, pickImages, takePhoto } from '@/platform/pickers'
import { useCamera } from '../forms/kept-form'
import { platformAlert, platformConfirm } from '../sheets/dialogs'
import { isUnsent, sendPhotos } from './upload-photo'

const quality = 0.8

/** What is said while photos are chosen. */
type Words = Record<'title' | 'gallery' | 'camera' | 'noGallery' | 'noCamera', string> & {
  message?: string
  /** Said of failed uploads, in place of their number or cause. */
  failure?: string
}

const WORDS: Words = {
  title: 'إضافة صورة',
  gallery: 'من المعرض',
  camera: 'التقاط صورة',
  noGallery: 'يرجى السماح للتطبيق بالوصول إلى الصور',
  noCamera: 'يرجى السماح للتطبيق باستخدام الكاميرا',
}

export type PhotosProps = {
  /** The addresses attached now, oldest first. A photo that is not stored yet has one of this phone. */
  images: readonly string[]
  onChange: (images: string[]) => void
  folder?: string
  /** Null where there may be any number. */
  limit?: number | null
  words?: Words
  /** Told false while a photo is on its way; see `useValidity`. */
  onValidity?: (ok: boolean) => void
}

const fromGallery = (limit: number, words: Words) =>
  pickImages({ quality, limit }, () => platformAlert('إذن مطلوب', words.noGallery))

async function fromCamera(words: Words, camera: ReturnType<typeof useCamera>) {
  if (await askForCameraAccess()) {
    return [(await camera(() => takePhoto({ quality }))) ?? []].flat()
  }
  platformAlert('إذن مطلوب', words.noCamera)
  return []
}

/** A photo that can't be moved to safety is still there for now. */
const hold = (photo: PickedFile) =>
  holdPhoto(photo, currentUserId() ?? '').catch((error) => {
    console.warn('A photo stays in the cache:', error)
    return photo.uri
  })

export function usePhotos(props: PhotosProps, room: number) {
  const { folder = 'task-images/general', words = WORDS, onValidity } = props
  // A form that comes back after the app was ended brings photos that nobody has sent yet.
  const [brought] = useState(() => props.images.filter(isUnsent))
  const [ownSending, setSending] = useState<readonly string[]>(brought)
  // What was removed on its way holds nobody up.
  const sending = ownSending.filter((photo) => props.images.includes(photo))
  const camera = useCamera()

  // Dialogs and uploads end long after they began: by then the list may be another, or gone.
  const shown = useRef<PhotosProps | null>(null)
  useEffect(() => {
    shown.current = props
    return () => {
      shown.current = null
    }
  })
  const change = (next: (images: readonly string[]) => string[]) => {
    if (!shown.current) return
    const images = next(shown.current.images)
    shown.current = { ...shown.current, images }
    shown.current.onChange(images)
  }

  const isBusy = sending.length > 0
  const tell = useEffectEvent((ok: boolean) => onValidity?.(ok))
  useEffect(() => {
    if (!isBusy) return
    tell(false)
    return () => tell(true)
  }, [isBusy])

  const upload = (photos: readonly string[]) => {
    const list = {
      has: (photo: string) => !!shown.current?.images.includes(photo),
      replace: (photo: string, address: string) =>
        change((now) => now.map((one) => (one === photo ? address : one))),
    }
    return sendPhotos(photos, folder, list, words.failure).then(() =>
      setSending((now) => (now === photos ? [] : now)),
    )
  }
  const uploadBrought = useEffectEvent(() => upload(brought))
  useEffect(() => {
    if (brought.length > 0) void uploadBrought()
  }, [brought])

  const send = async (photos: string[]) => {
    setSending(photos)
    await upload(photos)
  }

  const attach = async (photos: PickedFile[]) => {
    if (photos.length > room) {
      return platformAlert('الحد الأقصى', `يمكنك إرفاق ${props.limit ?? 5} صور كحد أقصى`)
    }
    const held = await Promise.all(photos.map(hold))
    change((now) => [...now, ...held])
    if (held.length > 0) await send(held)
  }
  const take = (picking: Promise<PickedFile[]>) =>
    picking.then(attach).catch((error) => platformAlert('خطأ', extractError(error)))

  return {
    sending,
    sendAgain: () => void send(props.images.filter(isUnsent)),
    add: () =>
      platformAlert(words.title, words.message, [
        { text: 'إلغاء', style: 'cancel' },
        { text: words.gallery, onPress: () => take(fromGallery(room, words)) },
        { text: words.camera, onPress: () => take(fromCamera(words, camera)) },
      ]),
    remove: (place: number) =>
      platformConfirm('حذف الصورة', 'هل تريد حذف هذه الصورة؟', () =>
        change((now) => now.filter((_, index) => index !== place)),
      ),
  }
}
