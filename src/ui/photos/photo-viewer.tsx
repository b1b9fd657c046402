/*
 * Shows photos over the whole screen, one at a time, with paging, closing and, if the owner allows
 * it, deletion. The outer component decides whether there is anything to show and mounts the pages
 * only then. The pages keep a place in the list and clamp it on each render, so the list may
 * shrink while the viewer is open. Buttons and swipes both only change that place.
 */
import { useRef, useState } from 'react'
import { Modal, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { leftToRight } from '@/lib/text/left-to-right'
import { IconButton } from '../icon-button'
import { Row } from '../layout'
import { Picture } from './picture'
import { Text } from '../text'

type PhotoViewerProps = {
  /** The photo at which it opens; null while it is closed. */
  address: string | null
  /** The photos to page through, with `address` among them. */
  among?: readonly string[]
  /**
   * Without it there is no delete button. The viewer doesn't shorten the list itself: it moves on
   * once the owner passes `among` without this address.
   */
  onDelete?: (address: string) => void
  onClose: () => void
}

const WHITE = '#ffffff'
/**
 * Distance a finger must travel sideways to turn a page. Between this and `TAP`, a release does
 * nothing, so a hesitant drag neither turns nor closes.
 */
const SWIPE = 50
const TAP = 8

export function PhotoViewer({ address, among, ...pages }: PhotoViewerProps) {
  const photos = among ?? (address === null ? [] : [address])
  // The length counts too: when the last remaining photo is deleted from `among`, the viewer
  // closes even if `address` is still set.
  const isOpen = address !== null && photos.length > 0
  // Mounting the pages only while open makes each opening start at its own `address`, not where
  // the previous one ended.
  return (
    <Modal visible={isOpen} transparent animationType="fade" onRequestClose={pages.onClose}>
      <View style={styles.overlay}>
        {isOpen ? <Pages {...pages} photos={photos} first={address} /> : null}
      </View>
    </Modal>
  )
}

type PagesProps = Pick<PhotoViewerProps, 'onDelete' | 'onClose'> & {
  photos: readonly string[]
  first: string
}

/** Only the photo that is looked at is loaded. When it is deleted, its neighbour takes its place. */
function Pages({ photos, first, onDelete, onClose }: PagesProps) {
  const insets = useSafeAreaInsets()
  // Read only on mount. An address that is not in the list gives -1, which the clamp below turns
  // into the first photo.
  const [place, setPlace] = useState(photos.indexOf(first))
  const touchedAt = useRef({ x: 0, y: 0 })
  const last = photos.length - 1
  // With 3 photos at place 2, deleting the last leaves `last` at 1, so the index becomes 1.
  // Deleting one in the middle keeps the index, which now points to the following photo.
  const index = Math.min(Math.max(place, 0), last)
  // Can't be undefined, as the pages are mounted only with a list that isn't empty.
  const photo = photos[index]!

  // Steps from the clamped index, so swiping past an end doesn't add up: at the first photo a
  // swipe to the left stores -1, still shown as 0, and the next swipe to the right reaches 1. A
  // finger going from x 100 to 180 moves 80 and turns to the next photo.
  const release = (x: number, y: number) => {
    const moved = x - touchedAt.current.x
    // Pages turn as in an Arabic book: the next one comes in from the left.
    if (Math.abs(moved) > SWIPE) setPlace(index + Math.sign(moved))
    else if (Math.hypot(moved, y - touchedAt.current.y) < TAP) onClose()
  }

  // The chevrons follow the same direction as the swipes: right is previous, left is next. With a
  // single photo the lower bar is left out.
  return (
    <View style={[styles.page, { paddingTop: insets.top + 8, paddingBottom: insets.bottom + 16 }]}>
      <Row style={styles.bar}>
        <IconButton icon="x" size={26} color={WHITE} label="إغلاق" onPress={onClose} />
        {onDelete ? (
          <IconButton
            icon="trash-2"
            size={24}
            color={WHITE}
            label="حذف الصورة"
            onPress={() => onDelete(photo)}
          />
        ) : null}
      </Row>
      <View
        style={styles.page}
        onStartShouldSetResponder={() => true}
        onResponderGrant={({ nativeEvent: { pageX, pageY } }) => {
          // Page coordinates, as at the release, so the two points can be subtracted.
          touchedAt.current = { x: pageX, y: pageY }
        }}
        onResponderRelease={({ nativeEvent: { pageX, pageY } }) => release(pageX, pageY)}
      >
        <Picture uri={photo} contentFit="contain" draggable={false} style={styles.page} />
      </View>
      {last > 0 ? (
        <Row style={styles.bar}>
          <IconButton
            icon="chevron-right"
            size={28}
            color={WHITE}
            label="الصورة السابقة"
            disabled={index === 0}
            onPress={() => setPlace(index - 1)}
          />
          <Text weight="semibold" color={WHITE}>
            {leftToRight(`${index + 1} / ${photos.length}`)}
          </Text>
          <IconButton
            icon="chevron-left"
            size={28}
            color={WHITE}
            label="الصورة التالية"
            disabled={index === last}
            onPress={() => setPlace(index + 1)}
          />
        </Row>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  overlay: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.95)' },
  page: { flex: 1 },
  bar: { justifyContent: 'space-between', paddingHorizontal: 16 },
})
