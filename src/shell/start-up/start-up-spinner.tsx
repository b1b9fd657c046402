import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { HUES } from '@/ui/colors'
import { Text } from '@/ui/text'

/** The wait before a person's own screens can show, in the colours of the splash screen. */
export function StartUpSpinner({ message }: { message?: string }) {
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={message ?? 'جاري التحميل'}
      style={styles.screen}
    >
      <ActivityIndicator size="large" color="#2D6A4F" />
      {message ? <Text color={HUES.grey}>{message}</Text> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    backgroundColor: HUES.white,
  },
})
