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
  /** Stands in place of title, action and close button: it has to offer closing itself. */
  header?: ReactNode
  /** Fills the header with a colour, of the palette or another, with white words on it. */
  tone?: string
  /** Closing leads to the sheet underneath: an arrow stands in place of the X. */
  leadsBack?: boolean
  /** Stands at the end of the header. */
  action?: ReactNode
  /** Stays in sight under the scrolling content. */
  footer?: ReactNode
  /** False during a save, which closing would leave behind. What is changed then would be lost, so nothing is. */
  canClose?: boolean
  /** False where a stray tap beside it would throw away what was typed. */
  closesBeside?: boolean
  /** False for content that scrolls by itself, such as a list. */
  scrolls?: boolean
  children?: ReactNode
}

/** Keeps the content while the sheet slides away: its owner has often cleared the record by then. */
const Held = memo(
  ({ children }: { children: ReactNode; held: boolean }) => children,
  (_before, now) => now.held,
)
Held.displayName = 'Held'

/** The common ground of bottom and page sheet: dimmed backdrop, movement, header, room for the keyboard. */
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
      // What was typed into the former sheet stays behind, even when it is still sliding away.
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
          <Held held={!visible} key={opening}>
            <SheetContent {...sheet} onClose={close} />
          </Held>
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
