/*
 * Asks a question in a modal card over a dimmed screen. The cancel button, a tap beside the card
 * and the system's request to close all lead to `onCancel`; only the confirm button leads to
 * `onConfirm`. There is no state here, so the dialog stays until the parent changes `visible`.
 */
import { Modal, Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { Backdrop } from './backdrop'
import { Colors } from '../colors'
import { Icon } from '../icon'
import { motionTime } from '../motion'
import { Text } from '../text'

type ConfirmDialogProps = {
  visible: boolean
  title: string
  message: string
  confirmLabel?: string
  /** An empty text removes the cancel button. */
  cancelLabel?: string
  /**
   * Changes the icon and the colours of the tile and the confirm button, but not what the buttons
   * do.
   */
  destructive?: boolean
  /**
   * Has to lead to `visible` being false, or the dialog stays open and another press calls this
   * again.
   */
  onConfirm: () => void
  /**
   * Needed even when `cancelLabel` is empty, because the backdrop and the system's back action
   * still call it.
   */
  onCancel: () => void
}

/** A yes-or-no dialog. It never closes itself: its screen does, through `visible`. */
export function ConfirmDialog({
  visible,
  title,
  message,
  confirmLabel = 'تأكيد',
  cancelLabel = 'إلغاء',
  destructive = false,
  onConfirm,
  onCancel,
}: ConfirmDialogProps) {
  const colors = Colors.light
  // `motionTime(1)` serves as a yes-or-no here: a result of 0 turns the fade off.
  return (
    <Modal
      visible={visible}
      transparent
      animationType={motionTime(1) ? 'fade' : 'none'}
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onCancel}
      aria-label={title}
    >
      <View style={styles.screen}>
        <Backdrop color={colors.overlay} onPress={onCancel} />
        <View role="alertdialog" aria-label={title} style={styles.card}>
          <View
            style={[
              styles.tile,
              { backgroundColor: destructive ? colors.dangerLight : colors.primaryLight },
            ]}
          >
            <Icon
              name={destructive ? 'alert-triangle' : 'help-circle'}
              size={28}
              color={destructive ? 'danger' : 'primary'}
            />
          </View>
          <Text weight="bold" size={18} accessibilityRole="header" style={styles.text}>
            {title}
          </Text>
          <ScrollView style={styles.message}>
            <Text color="mutedForeground" style={styles.text}>
              {message}
            </Text>
          </ScrollView>
          <View style={styles.buttons}>
            {cancelLabel ? (
              <Answer label={cancelLabel} onPress={onCancel} ink="foreground" edge="border" />
            ) : null}
            <Answer
              label={confirmLabel}
              onPress={onConfirm}
              ink="#ffffff"
              edge={destructive ? 'destructive' : 'primary'}
              filled
            />
          </View>
        </View>
      </View>
    </Modal>
  )
}

type AnswerProps = {
  label: string
  onPress: () => void
  /**
   * The label's colour, either a name such as `foreground` or a plain value such as `#ffffff`.
   */
  ink: string
  /**
   * A key of `Colors.light`. It colours the border and, if `filled`, the background too.
   */
  edge: 'border' | 'destructive' | 'primary'
  filled?: boolean
}

/**
 * Both kinds of button have a border, so a filled one and an outlined one are equally large side
 * by side.
 */
function Answer({ label, onPress, ink, edge, filled }: AnswerProps) {
  const color = Colors.light[edge]
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { borderColor: color, backgroundColor: filled ? color : 'transparent' },
        pressed && styles.pressed,
      ]}
    >
      <Text weight="semibold" size={15} color={ink} style={styles.text}>
        {label}
      </Text>
    </Pressable>
  )
}

/**
 * The card can't grow beyond the padded screen. In a long dialog only `message` may shrink, and it
 * then scrolls while the title and buttons stay in view; `flexGrow: 0` keeps a short message from
 * stretching.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: {
    width: '100%',
    maxWidth: 380,
    maxHeight: '100%',
    alignItems: 'center',
    gap: 10,
    padding: 24,
    borderRadius: 16,
    backgroundColor: Colors.light.card,
  },
  tile: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { textAlign: 'center' },
  message: { flexGrow: 0, flexShrink: 1 },
  buttons: { flexDirection: 'row', alignSelf: 'stretch', gap: 10, marginTop: 10 },
  button: {
    flex: 1,
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: Colors.radius,
  },
  pressed: { opacity: 0.75 },
})
