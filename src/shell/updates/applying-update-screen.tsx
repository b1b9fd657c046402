/*
 * Tells the person that an update is ready and that they must close the app fully and open it
 * again. It has no button and restarts nothing itself; on mounting it only logs that it was shown.
 */
import { useEffect } from 'react'
import { StyleSheet, View } from 'react-native'
import { dlog, flushRemoteLogs } from '@/lib/log'
import { Text } from '@/ui/text'

export function ApplyingUpdateScreen() {
  useEffect(() => {
    dlog('OTA_APPLY_COLD_RESTART_SHOWN')
    // The person is asked to close the app now, so the log is sent without waiting.
    flushRemoteLogs().catch(() => {})
  }, [])
  return (
    <View style={styles.page}>
      <Text size={64} color="success" aria-hidden>
        ✓
      </Text>
      <Text weight="bold" size={22} color="primary" accessibilityRole="header" style={styles.text}>
        التحديث جاهز
      </Text>
      <Text size={15} color="mutedForeground" style={styles.text}>
        لإكمال التحديث، أغلق التطبيق تماماً من قائمة التطبيقات المفتوحة، ثم افتحه مرة أخرى. سيتم
        تطبيق التحديث تلقائياً عند إعادة الفتح.
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 32,
    backgroundColor: '#ffffff',
  },
  text: { textAlign: 'center' },
})
