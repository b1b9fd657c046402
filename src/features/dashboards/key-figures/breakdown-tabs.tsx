/*
 * Draws three breakdowns of the key figures, for branches, services and assets, as lists of cards.
 * Each tab receives the whole AdminKPIs object, picks its own array and passes it to CardList with
 * a route and an empty state. Nothing is fetched here; the only calculations are percentages and
 * the total of the assets. Groups without a natural id use the value they were grouped by.
 */
import { StyleSheet, View } from 'react-native'
import { ASSET_STATUS_CONFIG } from '@/features/assets'
import { SERVICE_TYPE_LABELS } from '@/features/work'
import { cappedPercent, sumOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { Badge } from '@/ui/badge'
import { colorOf } from '@/ui/colors'
import { IconTile } from '@/ui/icon-tile'
import { Column, Row } from '@/ui/layout'
import { CardTitle } from '@/ui/record-card'
import { statusOf } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { RateBar } from '../rate'
import { Stats } from '../stats'
import type { AdminKPIs } from './admin-kpis'
import { CardList } from './card-list'

/**
 * Branches keep the order in which they were read. The overdue figure covers general tasks only,
 * as care tasks don't count for a branch, and its badge is left out at zero.
 */
export const BranchesTab = ({ branchPerformance }: AdminKPIs) => (
  <CardList
    rows={branchPerformance}
    route="/(app)/branches"
    empty={{ icon: 'home', title: 'لا يوجد فروع' }}
  >
    {(branch) => (
      <>
        <Row>
          <IconTile icon="home" />
          <Column grow>
            <CardTitle title={branch.name} note={branch.city} />
          </Column>
          {branch.overdue_tasks > 0 ? (
            <Badge size="sm" variant="danger" label={`${branch.overdue_tasks} متأخرة`} />
          ) : null}
        </Row>
        <Stats
          stats={[
            ['مزارع نشطة', branch.active_farms, 'primary'],
            ['موظفون', branch.active_employees],
            ['عقود نشطة', branch.active_contracts, 'success'],
          ]}
        />
      </>
    )}
  </CardList>
)

/**
 * The spread comes first, so the label given here wins over one with the same key in
 * SERVICE_TYPE_LABELS.
 */
const SERVICE_LABELS = { ...SERVICE_TYPE_LABELS, fertilization: 'تسميد' }

/**
 * The service type can serve as id because the activity is grouped by it, so no type occurs twice.
 * The pending figure holds all that is neither completed nor in progress, cancelled requests
 * included; these therefore lower the completion rate. With 1 completed of 2 the bar and the last
 * figure both say 50%.
 */
export const ServicesTab = ({ serviceActivity }: AdminKPIs) => (
  <CardList
    rows={serviceActivity.map((activity) => ({ ...activity, id: activity.service_type }))}
    route="/(app)/services"
    empty={{ icon: 'tool', title: 'لا يوجد طلبات خدمة' }}
  >
    {({ service_type, total, completed, in_progress, pending }) => (
      <>
        <Row>
          <Column grow>
            <CardTitle title={labelOf(SERVICE_LABELS, service_type)} />
          </Column>
          <Text color="mutedForeground">{`${total} طلب`}</Text>
        </Row>
        <RateBar rate={cappedPercent(completed, total)} />
        <Stats
          stats={[
            ['مكتملة', completed, 'success'],
            ['قيد التنفيذ', in_progress, 'warning'],
            ['معلقة', pending, 'mutedForeground'],
            ['نسبة الإنجاز', `${cappedPercent(completed, total)}%`, 'primary'],
          ]}
        />
      </>
    )}
  </CardList>
)

/**
 * Names of palette colours, resolved by colorOf. A status that is not listed, such as the
 * 'unknown' of assets without one, gets the muted colour.
 */
const ASSET_DOTS: Record<string, string> = {
  available: 'success',
  in_use: 'primary',
  under_maintenance: 'warning',
  damaged: 'danger',
}

export function AssetsTab({ assetStatus }: AdminKPIs) {
  // The percentages are shares of all assets listed, whatever their status: counts of 3 and 1 give
  // a total of 4, hence 75% and 25%. An empty list renders no card, so no share of zero is
  // computed.
  const total = sumOf(assetStatus, ({ count }) => count)
  return (
    <CardList
      rows={assetStatus.map(({ status, count }) => ({ id: status, count }))}
      route="/(app)/assets"
      empty={{ icon: 'package', title: 'لا يوجد أصول' }}
    >
      {({ id, count }) => (
        <Row>
          <View
            style={[styles.dot, { backgroundColor: colorOf(ASSET_DOTS[id] ?? 'mutedForeground') }]}
          />
          <Text weight="semibold" style={styles.label}>
            {statusOf(ASSET_STATUS_CONFIG, id).label}
          </Text>
          <Text weight="bold">{`${count} (${cappedPercent(count, total)}%)`}</Text>
        </Row>
      )}
    </CardList>
  )
}

const styles = StyleSheet.create({
  dot: { width: 12, height: 12, borderRadius: 6 },
  label: { flex: 1 },
})
