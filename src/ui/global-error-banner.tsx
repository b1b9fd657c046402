/*
 * Shows the text of a reported error in a red banner over the top of the screen. The subscription
 * sets the message and springs `shown` towards 1, which drives both opacity and position. Closing
 * runs the same value back to 0, and the message is removed only after that, so the text stays
 * readable while it fades.
 */
import { useEffect, useRef, useState } from 'react'
import { Animated, Platform, StyleSheet } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { subscribeToGlobalErrors } from './global-errors'
import { Icon } from './icon'
import { IconButton } from './icon-button'
import { motionTime } from './motion'
import { Text } from './text'

const useNativeDriver = Platform.OS !== 'web'

/** Tells of an error that no part of the screen caught, without interrupting anybody. */
export function GlobalErrorBanner() {
  const { top } = useSafeAreaInsets()
  const [message, setMessage] = useState<string | null>(null)
  // Made once in state, so that renders keep the same running value.
  const [shown] = useState(() => new Animated.Value(0))
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const hide = () => {
    clearTimeout(timer.current)
    Animated.timing(shown, { toValue: 0, duration: motionTime(250), useNativeDriver }).start(
      ({ finished }) => {
        // If a newer error starts its spring during the fade, this animation ends with `finished`
        // false, and the new message must stay.
        if (finished) setMessage(null)
      },
    )
  }

  useEffect(() => {
    const unsubscribe = subscribeToGlobalErrors((text) => {
      clearTimeout(timer.current)
      setMessage(text)
      Animated.spring(shown, { toValue: 1, useNativeDriver }).start()
      timer.current = setTimeout(hide, 6000)
    })
    return () => {
      unsubscribe()
      clearTimeout(timer.current)
    }
  })

  // Without a message nothing is mounted, so an invisible banner can't catch touches meant for the
  // screen below.
  if (message === null) return null
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [-40, 0] })
  return (
    <Animated.View
      role="alert"
      accessibilityLiveRegion="assertive"
      style={[styles.banner, { paddingTop: top + 8, opacity: shown, transform: [{ translateY }] }]}
    >
      <Icon name="alert-circle" color="#ffffff" />
      <Text color="#ffffff" numberOfLines={2} style={styles.message}>
        {message}
      </Text>
      <IconButton icon="x" label="إغلاق" color="rgba(255, 255, 255, 0.8)" onPress={hide} />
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
    backgroundColor: '#b91c1c',
  },
  message: { flex: 1 },
})
