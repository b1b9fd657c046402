/*
 * Shows the farm figures from useFarmKPIs in two blocks: the number of active farms with its split
 * by kind, and the state of the care tasks. FiguresPage takes the result of the read and passes
 * the loaded figures to both. Nothing is counted here; only the completion rate is derived.
 */
import { StyleSheet } from 'react-native'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { FigureCard } from '@/ui/figures/figure-card'
import { SideBySide } from '@/ui/layout'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { FiguresPage } from '../figures-page'
import { completionRate } from '../percent'
import { RateBar } from '../rate'
import { ifAny, Stats } from '../stats'
import { type FarmKPIs, useFarmKPIs } from '../summary-kpis'

export function FarmsTab() {
  const farms = useFarmKPIs()
  return (
    <FiguresPage of={farms}>
      {(kpis) => (
        <>
          <Counts {...kpis} />
          <Care {...kpis} />
        </>
      )}
    </FiguresPage>
  )
}

/**
 * `of` names the field of FarmKPIs that holds the count, while the other properties are spread
 * onto the card. `as const` keeps the field names literal, so that a misspelt one fails to compile
 * when it indexes the figures.
 */
const KINDS = [
  { of: 'establishmentFarms', label: 'إنشاء', icon: 'sunrise', color: HUES.blue },
  { of: 'managementFarms', label: 'إدارة', icon: 'settings', color: HUES.green },
  { of: 'investorFarms', label: 'عميل / مستثمر', icon: 'users', color: HUES.amber },
] as const

function Counts(kpis: FarmKPIs) {
  // One handler serves the total and the cards of all three kinds, so they open the same farm
  // list, not filtered by kind.
  const toFarms = useRouteOpener()('/(app)/farms')
  return (
    <>
      <Card
        accessible
        accessibilityLabel={`إجمالي المزارع النشطة: ${kpis.totalFarms}`}
        onPress={toFarms}
        style={styles.total}
      >
        <Text weight="bold" size={36} color="primaryForeground">
          {kpis.totalFarms}
        </Text>
        <Text color="primaryLight">إجمالي المزارع النشطة</Text>
      </Card>
      <SideBySide>
        {KINDS.map(({ of, ...look }) => (
          <FigureCard key={of} {...look} value={kpis[of]} onPress={toFarms} style={styles.kind} />
        ))}
      </SideBySide>
    </>
  )
}

function Care({ openCareTasks, completedCareTasks, overdueCareTasks }: FarmKPIs) {
  // Takes the completed and the open count, not a total. Overdue tasks are not passed in; they
  // only have a figure of their own. The bar and the last figure use this same rate and so can't
  // disagree.
  const rate = completionRate(completedCareTasks, openCareTasks)
  return (
    <TitledCard title="مهام العناية الشهرية">
      <RateBar rate={rate} />
      <Stats
        stats={[
          ['مفتوحة', openCareTasks, ifAny(openCareTasks, 'warning')],
          ['مكتملة', completedCareTasks, 'success'],
          ['متأخرة', overdueCareTasks, ifAny(overdueCareTasks, 'danger')],
          ['معدل الإنجاز', `${rate}%`, 'primary'],
        ]}
      />
    </TitledCard>
  )
}

const styles = StyleSheet.create({
  total: { alignItems: 'center', backgroundColor: Colors.light.primary },
  kind: { flexGrow: 1 },
})
