import { memo, useEffect, useState, type ReactNode } from 'react'
import {
  Animated,
  Easing,
  Modal,
  Platform,
  StyleSheet,
  useWindowDimensions,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Backdrop } from './backdrop'
import { Colors, colorOf, QUIET_INK } from '../colors'
import { IconButton } from '../icon-button'
import { KeyboardAvoidingView } from '../keyboard'
import { motionTime } from '../motion'
import { useCountedSheet } from './open-sheets'
import { RevealingScrollView } from './reveal'
import { Text } from '../text'

export type SheetProps = {
  visible: boolean
  onClose: () => void
  title?: string
  subtitle?: string
  /** Replaces title, action and close button, so it needs a way to close the sheet. */
  header?: ReactNode
  /** The header's background colour, with white text on it. */
  tone?: string
  /** Shows an arrow in place of the X, because closing leads back to another sheet. */
  leadsBack?: boolean
  /** Shown at the end of the header. */
  action?: ReactNode
  /** Stays visible under the scrolling content. */
  footer?: ReactNode
  /** False during a save. It also locks the fields, because what is changed then would be lost. */
  canClose?: boolean
  /** False if an accidental tap beside the sheet would lose what was typed. */
  closesBeside?: boolean
  /** False for content that scrolls by itself, such as a list. */
  scrolls?: boolean
  children?: ReactNode
}

/** Keeps the last content while the sheet slides away, because its record is often null by then. */
const Frozen = memo(
  ({ children }: { children: ReactNode; isFrozen: boolean }) => children,
  (_before, now) => now.isFrozen,
)
Frozen.displayName = 'Frozen'

/** What bottom and page sheets share: dimmed backdrop, movement, header, room for the keyboard. */
export function Sheet({ panelStyle, ...sheet }: SheetProps & { panelStyle: StyleProp<ViewStyle> }) {
  const { visible, onClose, canClose = true, closesBeside = true } = sheet
  const { height } = useWindowDimensions()
  const [present, setPresent] = useState(visible)
  const [opening, setOpening] = useState(0)
  const [wasVisible, setWasVisible] = useState(visible)
  const [position] = useState(() => new Animated.Value(0))
  useCountedSheet(present)

  if (visible !== wasVisible) {
    setWasVisible(visible)
    if (visible) {
      setPresent(true)
      // A new key clears what was typed before, even if the old sheet is still sliding away.
      setOpening(opening + 1)
    }
  }

  useEffect(() => {
    if (!present) return
    const movement = Animated.timing(position, {
      toValue: visible ? 1 : 0,
      duration: motionTime(visible ? 260 : 180),
      easing: visible ? Easing.out(Easing.cubic) : Easing.in(Easing.quad),
      useNativeDriver: Platform.OS !== 'web',
    })
    movement.start(({ finished }) => {
      if (finished && !visible) setPresent(false)
    })
    return () => movement.stop()
  }, [present, visible, position])

  const close = () => {
    if (canClose) onClose()
  }

  return (
    <Modal
      visible={present}
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={close}
      aria-label={sheet.title}
    >
      <KeyboardAvoidingView behavior="padding" style={styles.screen}>
        <Animated.View style={[StyleSheet.absoluteFill, { opacity: position }]}>
          <Backdrop color="rgba(0, 0, 0, 0.4)" onPress={() => closesBeside && close()} />
        </Animated.View>
        <Animated.View
          style={[
            styles.panel,
            panelStyle,
            {
              transform: [
                {
                  translateY: position.interpolate({
                    inputRange: [0, 1],
                    outputRange: [height, 0],
                  }),
                },
              ],
            },
          ]}
        >
          <Frozen isFrozen={!visible} key={opening}>
            <SheetContent {...sheet} onClose={close} />
          </Frozen>
        </Animated.View>
      </KeyboardAvoidingView>
    </Modal>
  )
}

const wayOut = { icon: 'x', size: 22, label: 'إغلاق' } as const
const wayBack = { icon: 'chevron-right', size: 24, label: 'رجوع' } as const

function SheetContent({
  title,
  subtitle,
  header,
  tone,
  leadsBack,
  action,
  footer,
  canClose = true,
  scrolls = true,
  onClose,
  children,
}: SheetProps) {
  const insets = useSafeAreaInsets()
  const bottom = { paddingBottom: Math.max(insets.bottom, 16) }
  const ink = tone && '#ffffff'
  return (
    <>
      {header ?? (
        <View style={[styles.header, !!tone && { backgroundColor: colorOf(tone) }]}>
          <IconButton
            {...(leadsBack ? wayBack : wayOut)}
            color={ink}
            disabled={!canClose}
            onPress={onClose}
          />
          <View style={styles.titles}>
            {title ? (
              <Text weight="bold" size={17} color={ink} accessibilityRole="header">
                {title}
              </Text>
            ) : null}
            {subtitle ? (
              <Text size={13} color={ink ?? QUIET_INK}>
                {subtitle}
              </Text>
            ) : null}
          </View>
          {action}
        </View>
      )}
      {scrolls ? (
        <RevealingScrollView
          keyboardShouldPersistTaps="handled"
          style={styles.body}
          contentContainerStyle={[styles.content, !footer && bottom, !canClose && styles.still]}
        >
          {children}
        </RevealingScrollView>
      ) : (
        <View
          style={[
            styles.body,
            !footer && { paddingBottom: insets.bottom },
            !canClose && styles.still,
          ]}
        >
          {children}
        </View>
      )}
      {footer ? <View style={[styles.footer, bottom]}>{footer}</View> : null}
    </>
  )
}

const styles = StyleSheet.create({
  still: { pointerEvents: 'none' },
  screen: { flex: 1, justifyContent: 'flex-end' },
  panel: {
    width: '100%',
    maxWidth: 640,
    alignSelf: 'center',
    flexShrink: 1,
    backgroundColor: Colors.light.background,
    borderTopStartRadius: 20,
    borderTopEndRadius: 20,
    overflow: 'hidden',
  },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: Colors.light.border,
  },
  titles: { flex: 1, minHeight: 44, justifyContent: 'center' },
  body: { flexGrow: 1, flexShrink: 1 },
  content: { padding: 16, gap: 16 },
  footer: {
    gap: 10,
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: Colors.light.border,
  },
})
