/*
 * Draws the dashboard's figures from plain data: a grid of cards, a donut chart and a set of
 * progress bars, each inside a titled ListBlock. Nothing is fetched here; the builders of each
 * role prepare the values, and the screen passes them in. Labels serve as React keys, so they must
 * be unique within one grid or one set of bars.
 */
import { StyleSheet, View } from 'react-native'
import { cappedPercent } from '@/lib/amount'
import { leftToRight } from '@/lib/text/left-to-right'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { DonutChart } from '@/ui/figures/donut-chart'
import { FigureCard } from '@/ui/figures/figure-card'
import { Column, Row } from '@/ui/layout'
import { ListBlock } from '@/ui/sections/block-parts'
import { Text } from '@/ui/text'
import { RateBar } from '../rate'
import { type DashboardMetric, type Donut, type ProgressBars, valueText } from './figures'

type MetricsGridProps = { title?: string; items: DashboardMetric[]; isLoading?: boolean }

export function MetricsGrid({ title = '', items, isLoading }: MetricsGridProps) {
  // Loading is checked first, since items are usually still empty then: four placeholders show
  // instead of nothing. Once loaded, an empty grid vanishes together with its title.
  if (!isLoading && items.length === 0) return null
  return (
    <ListBlock title={title}>
      {isLoading ? (
        <View accessible role="progressbar" aria-label="جاري التحميل…" style={styles.grid}>
          {[1, 2, 3, 4].map((place) => (
            <Placeholder key={place} />
          ))}
        </View>
      ) : (
        <View style={styles.grid}>
          {items.map((item) => (
            <MetricCard key={item.label} {...item} />
          ))}
        </View>
      )}
    </ListBlock>
  )
}

/**
 * An alert overrides the metric's own colour and also turns the value red. Otherwise valueColor
 * stays undefined and is left to FigureCard.
 */
function MetricCard(metric: DashboardMetric) {
  const { label, icon, color, alert, route } = metric
  const openerFor = useRouteOpener()
  return (
    <FigureCard
      label={label}
      icon={icon}
      value={valueText(metric)}
      color={alert ? HUES.red : color}
      valueColor={alert ? HUES.red : undefined}
      onPress={openerFor(route)}
      style={styles.metric}
    />
  )
}

/**
 * Shares the `metric` style with the real cards, so the placeholders take the same columns.
 */
const Placeholder = () => (
  <Card elevation="none" padding={12} style={[styles.metric, styles.placeholder]}>
    <View style={[styles.blank, { width: 36, height: 36 }]} />
    <View style={[styles.blank, { width: '60%', height: 22 }]} />
    <View style={[styles.blank, { width: '40%', height: 12 }]} />
  </Card>
)

export const DonutSection = ({ title, ...chart }: Donut) => (
  <ListBlock title={title}>
    <Card elevation="none">
      <DonutChart {...chart} size={160} thickness={28} />
    </Card>
  </ListBlock>
)

/**
 * A value may exceed its total, as when 14 quotes are set against 10 customers. The text then
 * shows the raw 14 / 10, while the bar and the percentage go through cappedPercent. leftToRight is
 * needed because right-to-left text would show the two numbers in reverse order. The column is one
 * accessible element, so a screen reader speaks its label instead of the separate texts.
 */
export const ProgressBarsSection = ({ title, items }: ProgressBars) => (
  <ListBlock title={title}>
    <Card elevation="none" style={styles.bars}>
      {items.map(({ label, value, total, color }) => (
        <Column
          key={label}
          gap={4}
          accessible
          accessibilityLabel={`${label}: ${value} من ${total}`}
        >
          <Row style={styles.ends}>
            <Text weight="semibold">{label}</Text>
            <Text weight="bold" color={color}>
              {leftToRight(`${value} / ${total}`)}
            </Text>
          </Row>
          <RateBar rate={cappedPercent(value, total)} color={color} />
          <Text size={12} color="mutedForeground">{`${cappedPercent(value, total)}%`}</Text>
        </Column>
      ))}
    </Card>
  </ListBlock>
)

/**
 * A basis of 45% fits two cards in a row and leaves room for the gap, since three would need 135%.
 * Growth fills the rest, so an odd last card spans the full width.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  metric: { flexGrow: 1, flexBasis: '45%' },
  placeholder: { gap: 14, minHeight: 156 },
  blank: { borderRadius: 18, backgroundColor: Colors.light.border },
  bars: { gap: 10 },
  ends: { justifyContent: 'space-between' },
})
