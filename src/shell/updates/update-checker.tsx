/*
 * Draws the settings card for updates: rows with the running version and, below them, the one
 * thing the person can do or wait for now. The state and the button handlers come from
 * `useUpdateCheck`; the card passes them on to `UpdateState`, which picks the view by status. A
 * press calls a handler, the hook changes the status, and the card draws again.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { runningUpdate } from '@/platform/updates'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors, type ColorName } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { APP_VERSION } from './app-version'
import { channel, runtimeVersion, useUpdateCheck } from './use-update-check'

/**
 * For display only: '12345678-9abc' becomes '12345678', and a shorter id stays whole. The store
 * and the comparison with the running update use the full id.
 */
export const shortUpdateId = (id: string) => id.slice(0, 8)

/** The running version, a downloaded update, and the button that looks for a newer one. */
export function UpdateChecker() {
  // Call the hook once and hand its result down, because a second call would have its own status
  // and its own busy mark. `pendingId` can be null even when an update is ready, and then its row
  // is left out.
  const updates = useUpdateCheck()
  return (
    <View style={styles.section}>
      <Text weight="bold" size={15} accessibilityRole="header">
        التحديثات
      </Text>
      <Card style={styles.card}>
        <View style={styles.row}>
          <Icon name="download-cloud" color="primary" />
          <Text weight="semibold" size={15}>
            حالة التحديثات
          </Text>
        </View>
        <InfoRow label="الإصدار" value={APP_VERSION} />
        <InfoRow label="runtimeVersion" value={runtimeVersion} />
        <InfoRow label="القناة" value={channel} />
        {runningUpdate.id ? (
          <InfoRow label="آخر تحديث" value={shortUpdateId(runningUpdate.id)} monospace />
        ) : (
          <InfoRow label="آخر تحديث" value="مدمج" />
        )}
        {updates.pendingId && (
          <InfoRow label="تحديث معلّق" value={shortUpdateId(updates.pendingId)} monospace />
        )}
        <View accessibilityLiveRegion="polite" style={styles.status}>
          <UpdateState {...updates} />
        </View>
      </Card>
    </View>
  )
}

/**
 * Each status has its own case. A new one in the hook needs a case here too, or nothing is drawn
 * for it.
 */
function UpdateState(updates: ReturnType<typeof useUpdateCheck>) {
  const { status, message, enabled, check, download, acknowledge, retry } = updates
  switch (status) {
    // The button stays disabled until start-up is over; `check` tests the same condition again.
    case 'IDLE':
      return (
        <Button
          label="البحث عن تحديث"
          icon={<Icon name="search" size={18} color="primaryForeground" />}
          onPress={check}
          disabled={!enabled}
          style={!enabled && styles.notEnabled}
        />
      )
    // No button shows while a search runs, so there is nothing to press twice.
    case 'CHECKING':
      return <Working label="جاري البحث عن تحديث..." />
    // This needs no button, since the hook goes back to 'IDLE' by itself after four seconds.
    case 'NO_UPDATE':
      return <Line icon="check-circle" color="success" text="أنت تستخدم آخر إصدار" />
    // The only status in which `download` does anything.
    case 'UPDATE_AVAILABLE':
      return (
        <>
          <Line icon="alert-circle" color="primary" text="يوجد تحديث جديد متاح" />
          <Button
            label="تنزيل التحديث"
            icon={<Icon name="download" size={18} color="primaryForeground" />}
            onPress={download}
          />
        </>
      )
    case 'DOWNLOADING':
      return <Working label="جاري تنزيل التحديث..." />
    // Retrying leads back to the search button, not straight to another download, because
    // `download` needs a fresh 'UPDATE_AVAILABLE'. The text here is only a fallback, as the hook
    // sends a message with its failures.
    case 'DOWNLOAD_FAILED':
      return (
        <>
          <Line icon="x-circle" color="danger" text={message ?? 'تعذّر تنزيل التحديث'} />
          <RetryButton label="حاول مرة أخرى" onPress={retry} />
        </>
      )
    case 'FAILED':
      return (
        <>
          <Line icon="wifi-off" color="danger" text={message ?? 'حدث خطأ، حاول لاحقاً'} />
          <RetryButton label="إعادة المحاولة" onPress={retry} />
        </>
      )
    // The button only confirms that the person has read this. The update waits until the app is
    // closed and opened again.
    case 'READY_TO_APPLY':
      return (
        <View style={styles.ready}>
          <Line icon="check-circle" color="primary" text="تم تحميل التحديث بنجاح!" />
          <Text>
            لإتمام التحديث، أغلق التطبيق تماماً من قائمة التطبيقات المفتوحة ثم افتحه من جديد. سيُطبَّق
            التحديث تلقائياً عند إعادة الفتح.
          </Text>
          <Button
            label="حسناً"
            icon={<Icon name="check" size={18} color="primaryForeground" />}
            onPress={acknowledge}
          />
        </View>
      )
    // Stays until the card unmounts. A card opened later in the same run reads the stored flag and
    // shows 'READY_TO_APPLY' again.
    case 'APPLIED_NEXT_LAUNCH':
      return <Line icon="clock" color="primary" text="سيتم تطبيق التحديث عند إعادة فتح التطبيق" />
  }
}

type InfoRowProps = { label: string; value: string; monospace?: boolean }

/**
 * The value may shrink and keeps to one line, so a long one is cut off and doesn't push the label
 * away.
 */
function InfoRow({ label, value, monospace }: InfoRowProps) {
  return (
    <View style={styles.info}>
      <Text color="mutedForeground">{label}</Text>
      <Text numberOfLines={1} style={[styles.value, monospace && styles.monospace]}>
        {value}
      </Text>
    </View>
  )
}

/**
 * The text takes the rest of the row, so a long failure message wraps beside its icon.
 */
function Line({ icon, color, text }: { icon: IconName; color: ColorName; text: string }) {
  return (
    <View style={styles.row}>
      <Icon name={icon} size={18} color={color} />
      <Text weight="semibold" color={color} style={styles.lineText}>
        {text}
      </Text>
    </View>
  )
}

function Working({ label }: { label: string }) {
  return (
    <View style={styles.row}>
      <ActivityIndicator size="small" color={Colors.light.primary} />
      <Text color="mutedForeground">{label}</Text>
    </View>
  )
}

/**
 * Both failure views pass the hook's `retry` here and differ only in the label.
 */
function RetryButton({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Button
      label={label}
      variant="outline"
      icon={<Icon name="refresh-cw" size={18} color="primary" />}
      onPress={onPress}
    />
  )
}

/**
 * `row` is shared by the card's heading, `Line` and `Working`, so a change to it moves all three.
 */
const styles = StyleSheet.create({
  section: { gap: 8 },
  card: { gap: 10 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  info: { flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  value: { flexShrink: 1 },
  monospace: { fontFamily: 'monospace' },
  status: { gap: 10, marginTop: 4 },
  notEnabled: { opacity: 0.45 },
  lineText: { flex: 1 },
  ready: {
    gap: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: Colors.light.primary,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.primaryLight,
  },
})
