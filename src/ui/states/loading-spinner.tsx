/*
 * Draws a busy indicator with an optional message, either filling its parent or only as large as
 * its content.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Colors } from '../colors'
import { Text } from '../text'

type LoadingSpinnerProps = { message?: string; size?: 'large' | 'small'; fullScreen?: boolean }

export function LoadingSpinner({
  message,
  size = 'large',
  fullScreen = true,
}: LoadingSpinnerProps) {
  // `accessible` joins the indicator and the message into one element, so a screen reader
  // announces the label once.
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={message ?? 'جاري التحميل'}
      style={[styles.spinner, fullScreen && styles.fullScreen]}
    >
      <ActivityIndicator size={size} color={Colors.light.primary} />
      {message ? (
        <Text color="mutedForeground" style={styles.message}>
          {message}
        </Text>
      ) : null}
    </View>
  )
}

/**
 * `fullScreen` comes on top of `spinner`: it adds the stretching and an opaque background, while
 * the centring and padding stay.
 */
const styles = StyleSheet.create({
  spinner: { alignItems: 'center', justifyContent: 'center', gap: 12, padding: 16 },
  fullScreen: { flex: 1, backgroundColor: Colors.light.background },
  message: { textAlign: 'center' },
})
