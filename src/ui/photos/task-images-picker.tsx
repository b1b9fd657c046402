import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useController } from 'react-hook-form'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { extractError } from '@/lib/errors'
import {
  askForCameraAccess,
  askForPhotoAccess,
  type PickedFile,
  pickImages,
  takePhoto,
} from '@/platform/pickers'
import { Colors } from '../colors'
import { platformAlert, platformConfirm } from '../dialogs'
import { useFormValidity } from '../forms/record-form'
import { Icon } from '../icon'
import { Column, Row } from '../layout'
import { Text } from '../text'
import { Thumbnail } from './photo-strip'
import { storePhotos } from './upload-photo'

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
  /** The public addresses attached now, oldest first. */
  images: readonly string[]
  onChange: (images: string[]) => void
  folder?: string
  readonly?: boolean
  label?: string
  limit?: number
  words?: Words
  /** Told false while a photo is on its way; see `useValidity`. */
  onValidity?: (ok: boolean) => void
  /** For a picker that may scroll away while its record stays: its owner stores what is chosen. */
  uploads?: { busy: boolean; start: (photos: PickedFile[]) => void }
}

/**
 * The photos of somebody's work. Each is stored as soon as it is chosen; one that arrives after the
 * picker has gone, or has turned to another folder, joins no record.
 */
export const TaskImagesPicker = (props: TaskImagesPickerProps) => (
  <Picker key={props.folder} {...props} />
)

/** The picker as a field of a form, which can't be saved while a photo is on its way. */
export function PhotosEntry({
  name,
  ...own
}: Omit<TaskImagesPickerProps, 'images' | 'onChange'> & { name: string }) {
  const { value, onChange } = useController({ name }).field
  const onValidity = useFormValidity(name)
  return <TaskImagesPicker {...own} images={value} onChange={onChange} onValidity={onValidity} />
}

function Picker(props: TaskImagesPickerProps) {
  const { images, readonly, limit = 5, label = 'صور العمل (اختياري)' } = props
  const { busy, add, remove } = usePhotos({ ...props, limit })
  const canAdd = !readonly && images.length < limit
  const tiles = images.map((address, index) => (
    <View key={index}>
      <Thumbnail address={address} size={TILE} />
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
        {images.length > 0 && Number.isFinite(limit) ? (
          <Text size={12} color="mutedForeground">{`${images.length}/${limit}`}</Text>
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
        {!canAdd && images.length === 0 ? (
          <Text color="mutedForeground">لا توجد صور مرفقة</Text>
        ) : null}
      </Row>
    </Column>
  )
}

async function fromGallery(limit: number, words: Words) {
  if (await askForPhotoAccess()) return pickImages({ quality, limit })
  platformAlert('إذن مطلوب', words.noGallery)
  return []
}

async function fromCamera(words: Words) {
  if (await askForCameraAccess()) return [(await takePhoto({ quality })) ?? []].flat()
  platformAlert('إذن مطلوب', words.noCamera)
  return []
}

function usePhotos(props: TaskImagesPickerProps & { limit: number }) {
  const {
    images,
    limit,
    folder = 'task-images/general',
    words = WORDS,
    onValidity,
    uploads,
  } = props
  const [busy, setBusy] = useState(false)

  // Dialogs and uploads end long after they began: by then the list may be another, or gone.
  const shown = useRef<TaskImagesPickerProps | null>(null)
  useEffect(() => {
    shown.current = props
    return () => {
      shown.current = null
    }
  })
  const change = (next: (images: readonly string[]) => string[]) =>
    shown.current?.onChange(next(shown.current.images))

  const tell = useEffectEvent((ok: boolean) => onValidity?.(ok))
  useEffect(() => {
    if (!busy) return
    tell(false)
    return () => tell(true)
  }, [busy])

  const store = async (photos: PickedFile[]) => {
    if (images.length + photos.length > limit) {
      return platformAlert('الحد الأقصى', `يمكنك إرفاق ${limit} صور كحد أقصى`)
    }
    if (photos.length === 0) return
    if (uploads) return uploads.start(photos)
    setBusy(true)
    const stored = await storePhotos(photos, folder, () => shown.current !== null, words.failure)
    setBusy(false)
    if (stored.length > 0) change((now) => [...now, ...stored])
  }
  const take = (picking: Promise<PickedFile[]>) =>
    picking.then(store, (error) => platformAlert('خطأ', extractError(error)))

  return {
    busy: uploads?.busy ?? busy,
    add: () =>
      platformAlert(words.title, words.message, [
        { text: 'إلغاء', style: 'cancel' },
        { text: words.gallery, onPress: () => take(fromGallery(limit - images.length, words)) },
        { text: words.camera, onPress: () => take(fromCamera(words)) },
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
  remove: {
    position: 'absolute',
    top: 3,
    end: 3,
    padding: 5,
    borderRadius: 12,
    backgroundColor: Colors.light.destructive,
  },
})
