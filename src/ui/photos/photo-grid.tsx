/*
 * Shows photos as square tiles in a titled card, twelve at first and more on request. A tap stores
 * the photo's address in `opened`, which makes `PhotoViewer` visible, and closing it sets null
 * again. A long press hands the photo's name to the owner, who has to pass new `photos` after
 * deleting.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { shownName, type StoredFile } from '@/lib/text/stored-files'
import { isWebAddress } from '@/lib/web-addresses'
import { Button } from '../button'
import { Colors, HUES, QUIET_INK } from '../colors'
import { PhotoViewer } from './photo-viewer'
import { Picture } from './picture'
import { Text } from '../text'
import { TitledCard } from '../titled-card'

/** How many photos are shown at first: a farm can have hundreds, and each is loaded in full size. */
const AT_A_TIME = 12

type PhotoGridProps = {
  title?: string
  photos: (StoredFile & { caption?: string })[]
  /**
   * Runs directly on a long press, without a question. Screen readers get it as a named action
   * instead. Without it, the action and the hint below the grid are missing too.
   */
  onDelete?: (name: string) => void
}

export function PhotoGrid({ title = 'الصور', photos, onDelete }: PhotoGridProps) {
  // Grows by twelve with each press of the button. With 30 photos it goes 12, 24, 36, and at 36
  // the button is gone. `slice` accepts an end beyond the array.
  const [shown, setShown] = useState(AT_A_TIME)
  // Holds an address and not a place in `photos`, so the open photo stays the same if the array
  // changes meanwhile.
  const [opened, open] = useState<string | null>(null)
  return (
    <TitledCard icon="image" title={`${title} (${photos.length})`}>
      <View style={styles.grid}>
        {photos.slice(0, shown).map(({ name, url, caption }, place) =>
          url && isWebAddress(url) ? (
            <Pressable
              key={`${place} ${name}`}
              accessibilityRole="button"
              accessibilityLabel={`فتح الصورة ${shownName(name)}`}
              accessibilityActions={onDelete && [{ name: 'longpress', label: 'حذف الصورة' }]}
              onAccessibilityAction={() => onDelete?.(name)}
              onPress={() => open(url)}
              onLongPress={onDelete && (() => onDelete(name))}
              style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
            >
              <Picture uri={url} contentFit="cover" style={styles.photo} />
              {caption ? (
                <Text size={11} color={HUES.white} numberOfLines={1} style={styles.caption}>
                  {caption}
                </Text>
              ) : null}
            </Pressable>
          ) : null,
        )}
      </View>
      {photos.length > shown ? (
        <Button variant="ghost" label="عرض المزيد" onPress={() => setShown(shown + AT_A_TIME)} />
      ) : null}
      {onDelete ? (
        <Text size={12} color={QUIET_INK}>
          اضغط مطولاً على الصورة لحذفها
        </Text>
      ) : null}
      <PhotoViewer address={opened} onClose={() => open(null)} />
    </TitledCard>
  )
}

/**
 * Two tiles of 48.5% fill a line and leave 3% between them. `overflow` cuts the photo and its
 * caption to the tile's round corners.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 8 },
  tile: {
    width: '48.5%',
    aspectRatio: 1,
    borderRadius: Colors.radius,
    overflow: 'hidden',
    backgroundColor: Colors.light.muted,
  },
  pressed: { opacity: 0.7 },
  photo: { width: '100%', height: '100%' },
  caption: {
    position: 'absolute',
    start: 0,
    end: 0,
    bottom: 0,
    paddingHorizontal: 8,
    paddingVertical: 2,
    backgroundColor: 'rgba(0, 0, 0, 0.45)',
  },
})
