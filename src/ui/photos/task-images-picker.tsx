import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { currentUserId } from '@/lib/account'
import { extractError } from '@/lib/errors'
import { holdPhoto } from '@/platform/held-photos'
import { askForCameraAccess, type PickedFile, pickImages, takePhoto } from '@/platform/pickers'
import { Colors, QUIET_INK } from '../colors'
import { platformAlert, platformConfirm } from '../sheets/dialogs'
import { useEntry } from '../forms/entries'
import { useCamera } from '../forms/kept-form'
import { useFormValidity } from '../forms/record-form'
import { Icon } from '../icon'
import { Column, Row } from '../layout'
import { Text } from '../text'
import { Thumbnail } from './photo-strip'
import { isUnsent, sendPhotos } from './upload-photo'

const TILE = 76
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

type TaskImagesPickerProps = {
  /** The addresses attached now, oldest first. A photo that is not stored yet has one of this phone. */
  images: readonly string[]
  onChange: (images: string[]) => void
  folder?: string
  readonly?: boolean
  label?: string
  /** Null where there may be any number. */
  limit?: number | null
  words?: Words
  /** Told false while a photo is on its way; see `useValidity`. */
  onValidity?: (ok: boolean) => void
}

/**
 * The photos of somebody's work. Each is sent as soon as it is chosen. One that fails stays in the
 * list with a mark, until it is sent again or removed. One that arrives after the picker has gone, or
 * has turned to another folder, joins no record.
 */
export const TaskImagesPicker = (props: TaskImagesPickerProps) => (
  <Picker key={props.folder} {...props} />
)

/** The picker as a field of a form, which can't be saved while a photo is on its way. */
export function PhotosEntry({
  name,
  ...own
}: Omit<TaskImagesPickerProps, 'images' | 'onChange'> & { name: string }) {
  const label = own.label ?? 'صور العمل'
  const countSent = (photos: string[]) =>
    String(photos.filter((photo) => !isUnsent(photo)).length || '')
  const { value, onChange } = useEntry(name, label, countSent)
  const onValidity = useFormValidity(name)
  return <TaskImagesPicker {...own} images={value} onChange={onChange} onValidity={onValidity} />
}

function Picker(props: TaskImagesPickerProps) {
  const { images, readonly, limit = 5, label = 'صور العمل (اختياري)' } = props
  const room = limit === null ? Infinity : limit - images.length
  const { sending, add, remove, sendAgain } = usePhotos(props, room)
  const busy = sending.length > 0
  const canAdd = !readonly && room > 0
  const hasFailed = images.some((photo) => isUnsent(photo) && !sending.includes(photo))
  const tiles = images.map((photo, index) => (
    <View key={index}>
      <Thumbnail address={photo} size={TILE} />
      {isUnsent(photo) ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`إعادة رفع الصورة ${index + 1}`}
          disabled={busy}
          onPress={sendAgain}
          style={[StyleSheet.absoluteFill, styles.unsent]}
        >
          {sending.includes(photo) ? (
            <ActivityIndicator color="#ffffff" />
          ) : (
            <Icon name="refresh-cw" size={24} color="#ffffff" />
          )}
        </Pressable>
      ) : null}
      {readonly ? null : (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`حذف الصورة ${index + 1}`}
          hitSlop={10}
          onPress={() => remove(index)}
          style={styles.remove}
        >
          <Icon name="x" size={14} color="#ffffff" />
        </Pressable>
      )}
    </View>
  ))
  return (
    <Column>
      <Row style={styles.caption}>
        <Text weight="semibold">{label}</Text>
        {images.length > 0 && limit !== null ? (
          <Text size={12} color={QUIET_INK}>{`${images.length}/${limit}`}</Text>
        ) : null}
      </Row>
      <Row wrap>
        {canAdd ? (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={busy ? 'جارٍ رفع الصورة...' : 'إضافة صورة'}
            disabled={busy}
            onPress={add}
            style={[styles.tile, !busy && styles.ready]}
          >
            {busy ? (
              <ActivityIndicator color={Colors.light.primary} />
            ) : (
              <>
                <Icon name="camera" size={22} color="primary" />
                <Text size={12} color="primary">
                  إضافة
                </Text>
              </>
            )}
          </Pressable>
        ) : null}
        {tiles.reverse()}
        {!canAdd && images.length === 0 ? <Text color={QUIET_INK}>لا توجد صور مرفقة</Text> : null}
      </Row>
      {hasFailed ? (
        <Text size={13} color="danger" accessibilityLiveRegion="polite">
          صور لم تُرفع بعد. اضغط عليها لإعادة رفعها.
        </Text>
      ) : null}
    </Column>
  )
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

function usePhotos(props: TaskImagesPickerProps, room: number) {
  const { folder = 'task-images/general', words = WORDS, onValidity } = props
  // A form that comes back after the app was ended brings photos that nobody has sent yet.
  const [brought] = useState(() => props.images.filter(isUnsent))
  const [ownSending, setSending] = useState<readonly string[]>(brought)
  // What was removed on its way holds nobody up.
  const sending = ownSending.filter((photo) => props.images.includes(photo))
  const camera = useCamera()

  // Dialogs and uploads end long after they began: by then the list may be another, or gone.
  const shown = useRef<TaskImagesPickerProps | null>(null)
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

const styles = StyleSheet.create({
  caption: { justifyContent: 'space-between' },
  tile: {
    width: TILE,
    height: TILE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderRadius: Colors.radius,
    borderColor: Colors.light.border,
  },
  ready: { borderColor: Colors.light.primary },
  unsent: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Colors.radius,
    borderWidth: 2,
    borderColor: Colors.light.destructive,
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
  remove: {
    position: 'absolute',
    top: 3,
    end: 3,
    padding: 5,
    borderRadius: 12,
    backgroundColor: Colors.light.destructive,
  },
})
