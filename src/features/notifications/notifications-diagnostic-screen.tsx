/*
 * Shows the state of notification delivery on this phone and lets the user ask for the permission
 * or run a check. All data and actions come from `useDeliveryStatus`; the code here only turns
 * them into rows. Missing values appear as a dash, so every row keeps its place whatever is known.
 */
import { leftToRight } from '@/lib/text/left-to-right'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { DetailCard } from '@/ui/detail-row'
import { IconButton } from '@/ui/icon-button'
import { Screen } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitleBar } from '@/ui/bars/title-bar'
import { TitledCard } from '@/ui/titled-card'
import { useDeliveryStatus } from './delivery-status'

/**
 * Each line also serves as its React key, so no two may be equal.
 */
const WAYS = [
  'يستخدم التطبيق نظامين بدون Firebase:',
  '• Realtime مباشر من Supabase عندما يكون التطبيق مفتوحاً.',
  '• عند إغلاق التطبيق نهائياً من قائمة التطبيقات الحديثة، تصل الإشعارات عند فتحه مجدداً.',
]

function formatMoment(text: string | null) {
  // An empty string parses to `NaN`, so a missing moment and an unreadable one both end as a dash.
  // Without the check below, `format` would throw a `RangeError` on `NaN`.
  const time = Date.parse(text ?? '')
  if (Number.isNaN(time)) return '—'
  return new Intl.DateTimeFormat('ar', { dateStyle: 'short', timeStyle: 'medium' }).format(time)
}

/**
 * Uses `||` rather than `??`, so that an empty string shows the dash too.
 */
const line = (label: string, value: string | null | undefined) => ({
  label,
  value: value || '—',
  lines: 2,
})

export function NotificationsDiagnosticScreen() {
  // `permission` is kept apart from `status` because it may be newer than the stored diagnostics.
  // The button to ask again disappears only when it is exactly `granted`; an unknown permission
  // still shows it.
  const { status, permission, reload, askPermission, check, result } = useDeliveryStatus()
  // In support mode, the check would not ask the server.
  const { isSupportMode } = useSupportMode()
  // True only until the first reload succeeds. Later reloads replace the status without clearing
  // it, so the screen does not fall back to the spinner. The hooks stand above this return because
  // React needs them to run in the same order on every render.
  if (!status) return <LoadingSpinner size="small" />

  // Both may be empty if nothing has been seen yet. The id is then passed on as it is and becomes
  // a dash; otherwise its first 8 characters are shown with an ellipsis, set from left to right
  // within the Arabic text.
  const { id, at } = status.lastSeen
  return (
    <Screen>
      <TitleBar title="حالة الإشعارات">
        <IconButton
          icon="refresh-cw"
          label="تحديث"
          color="primaryForeground"
          onPress={() => void reload()}
        />
      </TitleBar>
      <TabPage>
        <TitledCard title="طريقة التسليم">
          {WAYS.map((way) => (
            // The mark \u200f keeps a line that begins with a Latin word in Arabic order.
            <Text key={way} size={13} color="mutedForeground">{`\u200f${way}`}</Text>
          ))}
        </TitledCard>
        <DetailCard title="الإذن" rows={[line('حالة إذن النظام', permission)]}>
          {permission === 'granted' ? null : (
            <Button variant="outline" label="طلب الإذن مرة أخرى" onPress={askPermission} />
          )}
        </DetailCard>
        <DetailCard
          title="القنوات (أندرويد)"
          rows={[
            line('القنوات جاهزة', status.channelsReady ? 'نعم' : 'لا'),
            line('القناة الافتراضية', 'tarvio-default-v2'),
            line('القناة العاجلة', 'tarvio-urgent-v2'),
          ]}
        />
        <DetailCard
          title="مزامنة Supabase"
          rows={[
            line('آخر إشعار مرئي', id && leftToRight(`${id.slice(0, 8)}…`)),
            line('وقت آخر إشعار', formatMoment(at)),
            line('آخر سبب توقف التسجيل', status.lastShortCircuitReason),
            line('آخر خطأ', status.lastError),
          ]}
        />
        <TitledCard title="اختبار المزامنة">
          <Text size={13} color="mutedForeground">
            يُجبر التطبيق على فحص الإشعارات الجديدة فوراً.
          </Text>
          <Button
            label="تشغيل المزامنة الآن"
            loading={check.running}
            disabled={isSupportMode}
            onPress={() => void check.run()}
          />
          {result ? <Text accessibilityLiveRegion="polite">{result}</Text> : null}
        </TitledCard>
        <Text size={12} color="mutedForeground">
          آخر تحديث: {formatMoment(status.lastUpdatedAt)}
        </Text>
      </TabPage>
    </Screen>
  )
}
