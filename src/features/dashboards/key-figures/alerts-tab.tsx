/*
 * Lists the alerts it is given as cards, each opening the screen that belongs to its type. Two
 * lookup tables decide the look: the alert type gives icon and route, the severity gives label and
 * colours. Rows arrive already sorted by severity and are shown in that order. With no rows, a
 * card saying that all is well takes the place of the list.
 */
import { StyleSheet } from 'react-native'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import type { IconName } from '@/ui/icon'
import { IconTile } from '@/ui/icon-tile'
import { Column, Row } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import type { SmartAlert } from './smart-alerts'
import { ToneBadge } from './tone-badge'

type Kind = { icon: IconName; route: string }

const KINDS: Record<string, Kind> = {
  task_overdue: { icon: 'clock', route: '/(app)/tasks' },
  care_task_delayed: { icon: 'calendar', route: '/(app)/tasks' },
  contract_expiring: { icon: 'file-text', route: '/(app)/contracts' },
  asset_maintenance_due: { icon: 'tool', route: '/(app)/assets' },
  low_stock: { icon: 'package', route: '/(app)/tasks' },
}
/**
 * Stands in for an alert type that has no entry in KINDS, so a new type still gets an icon and a
 * target.
 */
const OTHER_KIND: Kind = { icon: 'bell', route: '/(app)/tasks' }

/**
 * The tone goes to the badge, ink to the icon and edge to the border. `as const` keeps the names
 * literal, so that they can index the palette and fit the typed props.
 */
const SEVERITIES = {
  high: { label: 'عاجل', tone: 'danger', ink: 'danger', edge: 'danger' },
  medium: { label: 'متوسط', tone: 'warning', ink: 'warning', edge: 'warning' },
  low: { label: 'منخفض', tone: 'muted', ink: 'mutedForeground', edge: 'border' },
} as const

export function AlertsTab({ alerts }: { alerts: SmartAlert[] }) {
  // The hook runs once per render of the tab; the function it returns is then called for each
  // card, where a hook could not be used.
  const openerFor = useRouteOpener()
  const card = ({ alert_type, severity, title, description }: SmartAlert) => {
    const { icon, route } = KINDS[alert_type] ?? OTHER_KIND
    // This lookup has no fallback: alertsOf has already turned a missing or unknown severity into
    // 'low'.
    const { label, tone, ink, edge } = SEVERITIES[severity]
    return (
      <Card
        padding={12}
        onPress={openerFor(route)}
        style={[styles.alert, { borderColor: Colors.light[edge] }]}
      >
        <IconTile icon={icon} color={ink} />
        <Column grow gap={2}>
          <Row>
            <Text weight="bold" style={styles.title}>
              {title}
            </Text>
            <ToneBadge size="sm" label={label} tone={tone} />
          </Row>
          <Text size={13} color="mutedForeground">
            {description}
          </Text>
        </Column>
      </Card>
    )
  }
  // The message for no alerts goes in as the header, and the list's own empty state is switched
  // off with null, so that the two don't both appear.
  return (
    <RecordList
      list={{ rows: alerts }}
      empty={null}
      header={alerts.length === 0 ? <AllIsWell /> : undefined}
      card={card}
    />
  )
}

const AllIsWell = () => (
  <Card padding={24} style={styles.well}>
    <Text size={32} aria-hidden>
      ✅
    </Text>
    <Text weight="bold" size={16} color="success">
      لا توجد تنبيهات حالياً
    </Text>
    <Text color="mutedForeground">جميع الأنشطة تسير بشكل طبيعي</Text>
  </Card>
)

const styles = StyleSheet.create({
  alert: { flexDirection: 'row', alignItems: 'center', gap: 12, borderStartWidth: 4 },
  title: { flex: 1 },
  well: { alignItems: 'center', gap: 4 },
})
