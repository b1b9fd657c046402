/*
 * Keeps one error notice in state and draws it as a bar over the top of the screen. A message from
 * `subscribeToGlobalErrors` sets the notice, which brings the bar in and starts a timer. The timer
 * or the close button marks the notice as leaving, and the end of that animation clears it. Both
 * ways out go through the same state, so a message that comes at any moment simply replaces the
 * notice and starts the path again.
 */
import { useEffect, useState } from 'react'
import { Animated, Platform, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { HUES } from '../colors'
import { subscribeToGlobalErrors } from './global-errors'
import { Icon } from '../icon'
import { IconButton } from '../icon-button'
import { motionTime } from '../motion'
import { Text } from '../text'

const useNativeDriver = Platform.OS !== 'web'

type Notice = { text: string; leaving?: boolean }

/** Shows an error that no part of the screen caught, without interrupting anybody. */
export function GlobalErrorBanner() {
  const { top } = useSafeAreaInsets()
  const [notice, setNotice] = useState<Notice | null>(null)
  // One value lives as long as the component. A message that comes while the bar slides out
  // springs back from wherever the bar is then.
  const [shown] = useState(() => new Animated.Value(0))

  useEffect(() => subscribeToGlobalErrors((text) => setNotice({ text })), [])

  useEffect(() => {
    if (!notice) return
    if (notice.leaving) {
      const way = { toValue: 0, duration: motionTime(250), useNativeDriver }
      const leaving = Animated.timing(shown, way)
      // A stopped animation ends with `finished` false. Without this check, a new message that
      // interrupts the way out would be cleared at once.
      leaving.start(({ finished }) => finished && setNotice(null))
      return () => leaving.stop()
    }
    Animated.spring(shown, { toValue: 1, useNativeDriver }).start()
    // The new object makes the effect run again, now on its leaving branch. The cleanup stops the
    // timer of a replaced notice, so a newer message gets its own full 6 seconds.
    const timer = setTimeout(() => setNotice({ ...notice, leaving: true }), 6000)
    return () => clearTimeout(timer)
  }, [notice, shown])

  if (!notice) return null
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [-40, 0] })
  return (
    <Animated.View
      role="alert"
      accessibilityLiveRegion="assertive"
      style={[styles.banner, { paddingTop: top + 8, opacity: shown, transform: [{ translateY }] }]}
    >
      <Icon name="alert-circle" color={HUES.white} />
      <Text color={HUES.white} numberOfLines={2} style={styles.message}>
        {notice.text}
      </Text>
      <IconButton
        icon="x"
        label="إغلاق"
        color="rgba(255, 255, 255, 0.8)"
        onPress={() => setNotice({ ...notice, leaving: true })}
      />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  banner: {
    position: 'absolute',
    top: 0,
    start: 0,
    end: 0,
    zIndex: 9999,
    elevation: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingBottom: 8,
    backgroundColor: HUES.darkRed,
  },
  message: { flex: 1 },
})
