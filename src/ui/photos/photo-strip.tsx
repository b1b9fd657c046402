/*
 * Shows a record's photo addresses as a row of square thumbnails and opens the viewer on the one
 * that is pressed. Empty addresses are dropped first, so every later count and position refers to
 * photos that can be shown. The pressed address is kept in state; while it is set the viewer is
 * mounted over the full list, and closing sets it back to null.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { Colors } from '../colors'
import { Row } from '../layout'
import { PhotoViewer } from './photo-viewer'
import { Picture } from './picture'
import { Text } from '../text'

/** The addresses of a record's photos, without the empty ones that may be stored. */
export const photosOf = (images: readonly string[] | null | undefined) =>
  Array.isArray(images) ? images.filter((address) => !!address) : []

type PhotoStripProps = {
  images: readonly string[] | null | undefined
  /** How many thumbnails there are. The viewer shows all photos. */
  shown?: number
  size?: number
}

/** A record's photos as thumbnails that open the viewer. */
export function PhotoStrip({ images, shown = 5, size = 56 }: PhotoStripProps) {
  const photos = photosOf(images)
  // Holds an address, not a position. The viewer finds the place with `indexOf`, so of two equal
  // addresses it opens at the first.
  const [opened, setOpened] = useState<string | null>(null)
  // Must stay below `useState`: hooks have to run on every render, also when there are no photos.
  if (photos.length === 0) return null
  // With 8 photos and `shown` at 5, the fifth thumbnail is veiled with "+3". Pressing it opens the
  // fifth photo, from which the viewer pages through all 8.
  return (
    <Row gap={6} wrap>
      {photos.slice(0, shown).map((address, place) => (
        <Pressable
          key={place}
          accessibilityRole="button"
          accessibilityLabel={`فتح الصورة ${place + 1}`}
          onPress={() => setOpened(address)}
        >
          <Thumbnail address={address} size={size} />
          {place === shown - 1 && photos.length > shown ? (
            <View style={[StyleSheet.absoluteFill, styles.veil]}>
              <Text weight="bold" size={16} color="#ffffff">
                {leftToRight(`+${photos.length - shown}`)}
              </Text>
            </View>
          ) : null}
        </Pressable>
      ))}
      {opened === null ? null : (
        <PhotoViewer address={opened} among={photos} onClose={() => setOpened(null)} />
      )}
    </Row>
  )
}

/**
 * The picker lays its own marks over this thumbnail, so its overlays rely on the same corner
 * radius.
 */
export const Thumbnail = ({ address, size }: { address: string; size: number }) => (
  <Picture
    uri={address}
    contentFit="cover"
    transition={200}
    style={[styles.thumbnail, { width: size, height: size }]}
  />
)

const styles = StyleSheet.create({
  thumbnail: { borderRadius: Colors.radius, backgroundColor: Colors.light.border },
  veil: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Colors.radius,
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
  },
})
