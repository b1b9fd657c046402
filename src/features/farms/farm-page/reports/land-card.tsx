/*
 * Compares a farm's total and cultivated areas with the area taken up by its projects. The first
 * two are read from the farm record and the third is summed from the projects, so the three
 * needn't agree.
 */
import { areaInDunums, type Farm, type FarmProject } from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { Card } from '@/ui/card'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { Heading } from '@/ui/heading'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { REPORT_COLORS } from './report-colors'

/**
 * toFixed rounds to two decimals and Number drops trailing zeros: 12.5 stays 12.5 rather than
 * 12.50, and 3.14159 becomes 3.14.
 */
const dunums = (area: number) => (area > 0 ? `${Number(area.toFixed(2))} د` : '—')

export function LandCard({ farm, projects }: { farm: Farm; projects: FarmProject[] }) {
  const total = amountOf(farm.area_total)
  const cultivated = amountOf(farm.area_cultivated)
  // areaInDunums converts each project first, so areas recorded in different units can be added.
  const used = sumOf(projects, areaInDunums)
  // The bar shows cultivated against total area. It is left out when the total is 0, as there
  // would be nothing to measure against.
  return (
    <Card style={{ gap: 12 }}>
      <Heading title="🗺️ الأراضي والمساحات" color={REPORT_COLORS.soil} />
      <FigureTiles
        figures={[
          { label: '🌍 الإجمالية', value: dunums(total) },
          { label: '🌱 المزروعة', value: dunums(cultivated) },
          { label: '🌾 المشاريع', value: dunums(used) },
        ]}
      />
      {total > 0 ? (
        <ProgressBar value={cultivated} max={total} color={REPORT_COLORS.income} />
      ) : null}
    </Card>
  )
}
