/*
 * Draws a maintenance log as a titled list of entries. It loads nothing itself: rows, loading,
 * error and refresh come from the caller, together with the currency symbol for the costs. The
 * spinner, the failure line and the rows do not exclude one another, so rows already held stay
 * visible during a reload or after an error.
 */
import { StyleSheet } from 'react-native'
import { isFaultReport, MAINTENANCE_TYPE_LABELS, type MaintenanceLog } from '@/features/equipment'
import { amountOf } from '@/lib/amount'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { Badge } from '@/ui/badge'
import { Colors, HUES } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { formatDate, formatMoney } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { Facts } from '@/ui/record-card'
import { Text } from '@/ui/text'

/**
 * Keyed by plain string so that free text can be looked up as well; entries after the spread
 * replace shared ones. A listed type such as tire_change gets its label, an unlisted one with
 * Arabic letters is shown as written, and an unlisted code such as "xyz" becomes the general word
 * for maintenance.
 */
const INVESTOR_MAINTENANCE_LABELS: Record<string, string> = {
  ...MAINTENANCE_TYPE_LABELS,
  routine: 'صيانة دورية',
  tire_change: 'تغيير إطارات',
  cleaning: 'تنظيف',
  calibration: 'معايرة',
  parts_replace: 'استبدال قطع',
  overhaul: 'صيانة شاملة',
  upgrade: 'ترقية',
}

/** In an asset's log the type may be free text. */
const typeLabel = (type: string) =>
  INVESTOR_MAINTENANCE_LABELS[type] ?? (/[ء-ي]/.test(type) ? type : 'صيانة')

type MaintenanceHistoryProps = {
  log: { rows: MaintenanceLog[]; loading: boolean; error: string | null; refresh: () => unknown }
  symbol: string
}

/**
 * The message for an empty log needs no rows, no loading and no error, so an unfinished or failed
 * load is not reported as an empty history. A cost that amountOf reads as 0 gets no cost text.
 */
export const MaintenanceHistory = ({ log, symbol }: MaintenanceHistoryProps) => (
  <>
    <Text weight="bold">سجل الصيانة</Text>
    {log.loading ? <LoadingSpinner size="small" fullScreen={false} /> : null}
    <FailureLine text={log.error} onRetry={log.refresh} />
    {log.rows.length === 0 && !log.loading && !log.error ? (
      <Text color="mutedForeground">لا توجد سجلات صيانة</Text>
    ) : null}
    {log.rows.map(({ id, type, date, description, cost, next_maintenance: next }) => (
      <Column key={id} gap={4} style={styles.entry}>
        <Row style={styles.head}>
          <Badge
            size="sm"
            label={typeLabel(type)}
            variant={isFaultReport(type) ? 'warning' : 'info'}
          />
          <Text size={12} color="mutedForeground">
            {formatDate(date)}
          </Text>
        </Row>
        {description ? <Text size={13}>{withNumbersInOrder(description)}</Text> : null}
        <Facts
          facts={[
            { text: amountOf(cost) !== 0 && `التكلفة: ${formatMoney(cost, symbol)}` },
            { text: next && `الصيانة القادمة: ${formatDate(next)}`, color: HUES.gold },
          ]}
        />
      </Column>
    ))}
  </>
)

const styles = StyleSheet.create({
  entry: { padding: 10, borderRadius: Colors.radius, backgroundColor: Colors.light.muted },
  head: { justifyContent: 'space-between' },
})
