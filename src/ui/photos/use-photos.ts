import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { currentUserId } from '@/lib/account'
import { extractError } from '@/lib/errors'
import { keepPhoto } from '@/platform/kept-photos'
import { askForCameraAccess, type PickedFile, pickImages, takePhoto } from '@/platform/pickers'
import { useCamera } from '../forms/kept-form'
import { platformAlert, platformConfirm } from '../sheets/dialogs'
import { isUnsent, sendPhotos } from './upload-photo'

const quality = 0.8

/** The texts of the dialogs in which photos are chosen. */
type Words = Record<'title' | 'gallery' | 'camera' | 'noGallery' | 'noCamera', string> & {
  message?: string
  /** Shown after failed uploads, in place of their number or cause. */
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
  /** The photos' addresses, oldest first. Until a photo is uploaded, it has its address on this phone. */
  images: readonly string[]
  onChange: (images: string[]) => void
  folder: string
  /** How many photos there can be: 5 if left out, any number with null. */
  limit?: number | null
  words?: Words
  /** Called with false while a photo is being uploaded; see `useValidity`. */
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

/** If a photo can't be moved out of the cache, it can still be uploaded from there for now. */
const keep = (photo: PickedFile) =>
  keepPhoto(photo, currentUserId() ?? '').catch((error) => {
    console.warn('A photo stays in the cache:', error)
    return photo.uri
  })

export function usePhotos(props: PhotosProps, room: number) {
  const { folder, words = WORDS, onValidity } = props
  // A form that was reopened after the app was ended may have photos that are not uploaded yet.
  const [unsent] = useState(() => props.images.filter(isUnsent))
  const [started, setStarted] = useState<readonly string[]>(unsent)
  // A photo that was removed during its upload no longer counts.
  const sending = started.filter((photo) => props.images.includes(photo))
  const camera = useCamera()

  // The newest props, for the end of a dialog or an upload; null once the picker is gone.
  const latest = useRef<PhotosProps | null>(null)
  useEffect(() => {
    latest.current = props
    return () => {
      latest.current = null
    }
  })
  const change = (next: (images: readonly string[]) => string[]) => {
    if (!latest.current) return
    const images = next(latest.current.images)
    latest.current = { ...latest.current, images }
    latest.current.onChange(images)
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
      has: (photo: string) => !!latest.current?.images.includes(photo),
      replace: (photo: string, address: string) =>
        change((now) => now.map((one) => (one === photo ? address : one))),
    }
    return sendPhotos(photos, folder, list, words.failure).then(() =>
      setStarted((now) => (now === photos ? [] : now)),
    )
  }
  const uploadUnsent = useEffectEvent(() => upload(unsent))
  useEffect(() => {
    if (unsent.length > 0) void uploadUnsent()
  }, [unsent])

  const send = async (photos: string[]) => {
    setStarted(photos)
    await upload(photos)
  }

  const attach = async (photos: PickedFile[]) => {
    if (photos.length > room) {
      return platformAlert('الحد الأقصى', `يمكنك إرفاق ${props.limit ?? 5} صور كحد أقصى`)
    }
    const kept = await Promise.all(photos.map(keep))
    change((now) => [...now, ...kept])
    if (kept.length > 0) await send(kept)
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
