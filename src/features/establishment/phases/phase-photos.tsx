/*
 * Manages the photos of a farm's phases, from picking a file to viewing and deleting it. One call
 * of the hook serves the whole list: it holds the opened photo and the running uploads, while each
 * card's section only shows its own phase's photos and calls back into it. The photo lists
 * themselves are not copied into state but read from the phases query, so a change appears once
 * that query has it. The thumbnail strip delays and limits what it mounts, to spare fetches.
 */
import { useEffect, useState } from 'react'
import {
  ActivityIndicator,
  type NativeScrollEvent,
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native'
import { apiPatch, type WriteOptions } from '@/lib/api'
import { ownChange } from '@/lib/own-changes'
import { useWrite } from '@/lib/records'
import { storedName } from '@/lib/text/stored-files'
import { uploadFile } from '@/lib/uploads'
import { type PickedFile, pickImage } from '@/platform/pickers'
import { Button } from '@/ui/button'
import { Colors, HUES } from '@/ui/colors'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { PhotoViewer } from '@/ui/photos/photo-viewer'
import { photosOf, Thumbnail } from '@/ui/photos/photo-strip'
import { Text } from '@/ui/text'
import type { FarmPhase } from './phases'
import type { PhasesQuery } from './use-farm-phases'
import { phasesPath } from '../waiting-writes'

/**
 * The phase is kept beside the address because a deletion has to know whose list to change.
 */
type Photo = { phaseId: string; address: string }

/**
 * Adds, shows and deletes photos of a farm's phases. Called by the parent of their list, because
 * the list's cards unmount.
 */
export function usePhasePhotos(farmId: string, phasesQuery: PhasesQuery) {
  const [opened, open] = useState<Photo | null>(null)

  // Without an id no phase matches, so the result is that of a phase without images.
  const shownOf = (phaseId?: string) =>
    photosOf(phasesQuery.data?.find(({ id }) => id === phaseId)?.images)
  // Patches a phase's list of addresses. ownChange gets the list as shown and the list as wanted,
  // so it can tell what this change adds or removes. The caller's options are spread last and win
  // over `storedIn`.
  const changePhotos = async (phaseId: string, photos: string[], options?: WriteOptions) => {
    const changes = { images: ownChange(shownOf(phaseId), photos) }
    const path = phasesPath(farmId)
    await apiPatch(`${path}/${phaseId}`, changes, { storedIn: { path, id: phaseId }, ...options })
  }

  // Stores the file first and then adds its address to the phase. If the storing fails, the phase
  // is never touched. Runs are recorded by phase, which lets `isUploading` answer for one card
  // while the others stay usable.
  const upload = useWrite(
    async ({ phaseId, uri, name, mimeType }: PickedFile & { phaseId: string }) => {
      const path = `phases/${farmId}/${phaseId}/${storedName(name)}`
      const { publicUrl } = await uploadFile(uri, 'farm-images', path, mimeType ?? 'image/jpeg')
      // Without an address there is nothing to add to the list, so this counts as a failed upload
      // and reaches the user through `add`.
      if (!publicUrl) throw new Error('لم يُرجع الخادم رابط الصورة')
      // The file is stored, so its address may wait. Even if it is sent twice, the list has it once.
      await changePhotos(phaseId, [...shownOf(phaseId), publicUrl])
    },
    { record: ({ phaseId }) => phaseId },
  )
  // Filters the address out of the phase's list; the stored file itself is not removed here.
  // Unlike an upload's patch, this one is sent with `queue: false`. Runs are recorded by address,
  // so two photos of one phase are told apart.
  const deletion = useWrite(
    ({ phaseId, address }: Photo) =>
      changePhotos(
        phaseId,
        shownOf(phaseId).filter((one) => one !== address),
        { queue: false },
      ),
    { record: ({ address }) => address },
  )

  const among = shownOf(opened?.phaseId)
  // Closes the viewer once the opened photo's phase has no photos left, for example after its last
  // one was deleted. Setting state while rendering is fine here, because `opened` is then null and
  // the condition cannot hold again.
  if (opened && among.length === 0) open(null)

  return {
    opened,
    among,
    open,
    isUploading: upload.isRunning,
    add: async (phaseId: string) => {
      const photo = await pickImage({ quality: 0.8 }, () =>
        platformAlert('إذن مطلوب', 'يرجى السماح للتطبيق بالوصول للصور'),
      )
      // Nothing picked means nothing to do, and no message either.
      if (photo)
        await reportFailure(upload.run({ ...photo, phaseId }), 'فشل رفع الصورة، حاول مجدداً')
    },
    // The deletion runs only from the callback given to the confirmation, so asking alone changes
    // nothing.
    remove: (photo: Photo) =>
      platformConfirm(
        'حذف الصورة',
        'هل تريد حذف هذه الصورة؟',
        () => reportFailure(deletion.run(photo), 'فشل حذف الصورة'),
        'حذف',
        true,
      ),
  }
}

type Photos = ReturnType<typeof usePhasePhotos>

/**
 * The viewer reports the address to delete, which replaces the one in `opened`, as the two may
 * differ among several photos. The phase still comes from `opened`, so deleting is offered only
 * while a photo is open.
 */
export function PhasePhotoViewer({ photos, canDelete }: { photos: Photos; canDelete: boolean }) {
  const { opened, among, open, remove } = photos
  return (
    <PhotoViewer
      address={opened?.address ?? null}
      among={among}
      onDelete={canDelete && opened ? (address) => remove({ ...opened, address }) : undefined}
      onClose={() => open(null)}
    />
  )
}

type PhaseImagesSectionProps = { phase: FarmPhase; photos: Photos; canUpload: boolean }

/**
 * The strip is keyed by the phase, so another phase in the same place starts with fresh scroll
 * state. With no photos, the note about it is shown only to those who cannot upload; the others
 * see the button.
 */
export function PhaseImagesSection({ phase, photos, canUpload }: PhaseImagesSectionProps) {
  const addresses = photosOf(phase.images)
  const isUploading = photos.isUploading(phase.id)
  return (
    <Column style={styles.section}>
      <Row>
        <Text
          weight="semibold"
          size={13}
          style={styles.title}
        >{`صور الإنجاز (${addresses.length})`}</Text>
        {canUpload ? (
          <Button
            size="sm"
            variant="outline"
            label={isUploading ? 'جار الرفع...' : 'رفع صورة'}
            icon={
              isUploading ? (
                <ActivityIndicator size="small" color={Colors.light.primary} />
              ) : (
                <Icon name="camera" size={16} color="primary" />
              )
            }
            disabled={isUploading}
            onPress={() => void photos.add(phase.id)}
          />
        ) : null}
      </Row>
      {addresses.length > 0 ? (
        <Thumbnails
          key={phase.id}
          addresses={addresses}
          onOpen={(address) => photos.open({ phaseId: phase.id, address })}
        />
      ) : null}
      {addresses.length === 0 && !canUpload ? (
        <Text size={13} color="mutedForeground">
          لا توجد صور مرفوعة
        </Text>
      ) : null}
    </Column>
  )
}

const SIZE = 70
/**
 * A tile and its gap take 78 units, by which Thumbnails converts a scroll distance into a number
 * of photos. The styles below use the same constants, so the count stays right if either changes.
 */
const GAP = 8

/** How far a right-to-left row is scrolled: the browser counts from its start, Android from its end. */
const scrolledBy = ({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) =>
  Platform.OS === 'web'
    ? Math.abs(contentOffset.x)
    : contentSize.width - layoutMeasurement.width - contentOffset.x

/** A photo is fetched when it comes into sight, and none while its card only scrolls past. */
function Thumbnails({
  addresses,
  onOpen,
}: {
  addresses: string[]
  onOpen: (address: string) => void
}) {
  const { width } = useWindowDimensions()
  // The most tiles ever scrolled past. It never shrinks, so scrolling back does not unmount
  // thumbnails that were already shown.
  const [passed, setPassed] = useState(0)
  const [hasStayed, setStayed] = useState(false)
  // A card that unmounts within 200 ms clears its timer and has mounted no thumbnail.
  useEffect(() => {
    const timer = setTimeout(() => setStayed(true), 200)
    return () => clearTimeout(timer)
  }, [])
  // Tiles with an index below this get their thumbnail. At a width of 390, 390 / 78 gives 5 at
  // first; scrolled by 100, `passed` is 2 and the limit becomes 7. Rounding up includes tiles that
  // are only partly in sight.
  const reached = hasStayed ? passed + Math.ceil(width / (SIZE + GAP)) : 0
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={100}
      onScroll={({ nativeEvent }) =>
        setPassed(Math.max(passed, Math.ceil(scrolledBy(nativeEvent) / (SIZE + GAP))))
      }
      contentContainerStyle={styles.strip}
    >
      {addresses.map((address, index) => (
        <Pressable
          key={index}
          accessibilityRole="button"
          accessibilityLabel={`فتح الصورة ${index + 1}`}
          onPress={() => onOpen(address)}
          style={styles.tile}
        >
          {index < reached ? <Thumbnail address={address} size={SIZE} /> : null}
          <View style={styles.mark}>
            <Icon name="maximize-2" size={10} color={HUES.white} />
          </View>
        </Pressable>
      ))}
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  section: { paddingTop: 10, borderTopWidth: 1, borderColor: Colors.light.border },
  title: { flex: 1 },
  strip: { gap: GAP },
  tile: {
    width: SIZE,
    height: SIZE,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.border,
  },
  mark: {
    position: 'absolute',
    bottom: 4,
    end: 4,
    padding: 3,
    borderRadius: 4,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
})
