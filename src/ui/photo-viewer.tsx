/*
 * Shows one photo on a dark overlay while `address` isn't null. The close button, a press on the
 * overlay and the system's back action all call `onClose`, and the owner then has to set `address`
 * to null.
 */
import { Modal, Pressable, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { IconButton } from './icon-button'
import { Picture } from './picture'

type PhotoViewerProps = { address: string | null; onClose: () => void }

export function PhotoViewer({ address, onClose }: PhotoViewerProps) {
  const insets = useSafeAreaInsets()
  // `accessible={false}` keeps the overlay from becoming a single element for screen readers,
  // which would hide the close button inside it.
  return (
    <Modal visible={address !== null} transparent animationType="fade" onRequestClose={onClose}>
      <Pressable
        accessible={false}
        onPress={onClose}
        style={[styles.overlay, { paddingTop: insets.top + 8 }]}
      >
        <IconButton
          icon="x"
          size={26}
          color="#ffffff"
          label="إغلاق"
          onPress={onClose}
          style={styles.close}
        />
        {address ? <Picture uri={address} contentFit="contain" style={styles.photo} /> : null}
      </Pressable>
    </Modal>
  )
}

const styles = StyleSheet.create({
  overlay: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.95)' },
  close: { alignSelf: 'flex-start', marginHorizontal: 8 },
  photo: { width: '100%', height: '80%' },
})
