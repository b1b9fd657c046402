/*
 * Draws a list of photos as tiles, with a tile for adding more and marks on those that are not
 * uploaded. The list belongs to the owner and changes only through `onChange`, while `usePhotos`
 * runs the dialogs and uploads and tells which photos are being sent. Keying the inner picker by
 * `folder` gives another record a fresh hook state, and `PhotosEntry` ties the same picker to a
 * named entry of a form.
 */
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { Colors, QUIET_INK } from '../colors'
import { useEntry } from '../forms/entries'
import { useFormValidity } from '../forms/use-record-form'
import { Icon } from '../icon'
import { Column, Row } from '../layout'
import { Text } from '../text'
import { Thumbnail } from './photo-strip'
import { isUnsent } from './upload-photo'
import { type PhotosProps, usePhotos } from './use-photos'

/**
 * Shared by the thumbnails and the adding tile, so that they line up in the row.
 */
const TILE = 76

type TaskImagesPickerProps = PhotosProps & {
  readonly?: boolean
  label?: string
}

/**
 * The photos of somebody's work. Each is uploaded as soon as it is chosen. One that fails stays in
 * the list with a mark, until it is uploaded again or removed. An upload that ends after the picker
 * was closed, or got another `folder`, no longer changes the list.
 */
export const TaskImagesPicker = (props: TaskImagesPickerProps) => (
  <Picker key={props.folder} {...props} />
)

/** The picker as a field of a form, which can't be saved while a photo is being uploaded. */
export function PhotosEntry({
  name,
  ...own
}: Omit<TaskImagesPickerProps, 'images' | 'onChange'> & { name: string }) {
  const label = own.label ?? 'صور العمل'
  // Counts only uploaded photos: 3 with one unsent give "2". Zero becomes an empty text instead of
  // "0".
  const countSent = (photos: string[]) =>
    String(photos.filter((photo) => !isUnsent(photo)).length || '')
  const { value, onChange } = useEntry(name, label, countSent)
  const onValidity = useFormValidity(name)
  // `own` is spread first, so the form's value and handlers win over anything passed in it.
  return <TaskImagesPicker {...own} images={value} onChange={onChange} onValidity={onValidity} />
}

function Picker(props: TaskImagesPickerProps) {
  const { images, readonly, limit = 5, label = 'صور العمل (اختياري)' } = props
  // Unsent photos take up room as well: a limit of 5 with 3 in the list leaves 2. `usePhotos`
  // refuses a choice larger than this, and null lifts the limit.
  const room = limit === null ? Infinity : limit - images.length
  const { sending, add, remove, sendAgain } = usePhotos(props, room)
  const busy = sending.length > 0
  const canAdd = !readonly && room > 0
  // A photo that is waiting for its turn is also in `sending`, so the hint appears only for those
  // that no running round covers.
  const hasFailed = images.some((photo) => isUnsent(photo) && !sending.includes(photo))
  // Labels and `remove` use the position in `images`, taken here before the tiles are reversed for
  // display. Pressing an unsent photo uploads all unsent ones again, not just that one, and is
  // blocked while a round is running. The remove button stays active during an upload, and the
  // hook then drops the result.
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
  // The tiles are reversed to put the newest photo beside the adding tile. `reverse` works in
  // place, which is fine here because `tiles` is a new array on each render and `images` stays
  // untouched.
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

/**
 * The remove button is drawn after the `unsent` layer, so it stays on top of it and can be
 * pressed. `end` places it by the layout's direction, not at a fixed side.
 */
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
