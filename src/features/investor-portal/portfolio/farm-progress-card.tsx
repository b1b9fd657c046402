/*
 * Draws a farm on the investor's dashboard: its place and status, the cultivated share, a few
 * counts and the first of its projects. The whole card is the button that opens the farm, and the
 * label at its foot only hints at that. One accent colour, chosen by the kind of farm, ties
 * together the top edge, the badge and the bar.
 */
import { StyleSheet } from 'react-native'
import { FLOW_TYPE_LABELS, placeOf } from '@/features/farm-records'
import { cappedPercent } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { leftToRight } from '@/lib/text/left-to-right'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { Dot } from '../parts/dot'
import { FARM_STATUS_BADGES } from '../farm-status'
import { openFarm } from '../links'
import { MoreLabel } from '../parts/more-label'
import { Progress } from '../parts/progress'
import type { InvestorDashboardFarm } from './investor-dashboard'

/**
 * Colours for the dot at the end of a project's row; a status that isn't listed gets grey. The dot
 * at the start of the row has the project's own colour instead.
 */
const PROJECT_STATUS_DOT_COLORS: Record<string, string> = {
  active: HUES.green,
  in_progress: HUES.sky,
  establishing: HUES.amber,
  cancelled: HUES.red,
}

/**
 * Limits the height of the card; the projects beyond this number are only counted.
 */
const NAMED_PROJECTS = 4

export function FarmProgressCard({ farm }: { farm: InvestorDashboardFarm }) {
  const { area_total, area_cultivated, projects, carePending } = farm
  // Every flow type other than `establish` gets green, including one that has no label.
  const accent = farm.flow_type === 'establish' ? HUES.blue : HUES.green
  // The bar is left out when the farm has no total area, because a share of nothing would say
  // nothing. With 30 of 120 cultivated, it reads «30 / 120 دونم (25%)».
  const percent = cappedPercent(area_cultivated, area_total)
  // Six projects leave 2, shown as «+2» after the four rows. With four or fewer the result is 0 or
  // negative, and the `further > 0` test suppresses the line. `leftToRight` keeps the plus in
  // front of the digits within the Arabic text.
  const further = projects.length - NAMED_PROJECTS
  // `openFarm` takes the id and the name from the farm. In the tiles below, a count that is null
  // or undefined gets no tile, while 0 is shown; pending care turns amber only above 0.
  return (
    <Card onPress={() => openFarm(farm)} style={[styles.card, { borderTopColor: accent }]}>
      <Row>
        <Column gap={2} grow>
          <Text weight="bold" size={16}>
            {farm.name}
          </Text>
          <Facts size={12} facts={[{ icon: 'map-pin', text: placeOf(farm, '، ') }]} />
        </Column>
        <Column gap={4}>
          <StatusBadge of={FARM_STATUS_BADGES} status={farm.status} style={styles.badge} />
          <Badge
            size="sm"
            color={accent}
            label={labelOf(FLOW_TYPE_LABELS, farm.flow_type)}
            style={styles.badge}
          />
        </Column>
      </Row>
      {area_total > 0 ? (
        <Progress
          label="المساحة المزروعة"
          value={`${area_cultivated} / ${area_total} دونم (${percent}%)`}
          percent={percent}
          color={accent}
        />
      ) : null}
      <FigureTiles
        narrow
        figures={[
          farm.projectCount != null && { label: 'المحاصيل', value: farm.projectCount },
          farm.activeProjects != null && {
            label: 'نشطة',
            value: farm.activeProjects,
            color: HUES.sky,
          },
          carePending != null && {
            label: 'رعاية معلقة',
            value: carePending,
            color: carePending > 0 ? HUES.amber : 'mutedForeground',
          },
        ]}
      />
      {projects.slice(0, NAMED_PROJECTS).map(({ id, name, color, typeLabel, area, status }) => (
        <Row key={id}>
          <Dot color={color} />
          <Text size={13} numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Facts size={12} facts={[{ text: typeLabel }, { text: area > 0 && `${area} دونم` }]} />
          <Dot color={PROJECT_STATUS_DOT_COLORS[status] ?? HUES.grey} />
        </Row>
      ))}
      <Facts
        size={12}
        facts={[{ text: further > 0 && `${leftToRight(`+${further}`)} محاصيل أخرى` }]}
      />
      <MoreLabel label="التفاصيل" />
    </Card>
  )
}

/**
 * `flex: 1` lets a project's name take the free width, so a long name is cut to one line and the
 * facts and status dot keep their place at the end.
 */
const styles = StyleSheet.create({
  card: { gap: 10, borderTopWidth: 3 },
  badge: { alignSelf: 'flex-end' },
  name: { flex: 1 },
})
