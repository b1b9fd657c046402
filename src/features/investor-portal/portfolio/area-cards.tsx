/*
 * Draws two dashboard cards: how much of the farms' land is cultivated, and how the projects
 * divide among their types. Both get figures that are already totalled and only derive shares from
 * them. The second card measures by area where it can and falls back to the number of projects
 * where areas are missing.
 */
import { cappedPercent, sumOf } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import { DonutChart } from '@/ui/figures/donut-chart'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { arabicFigure } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { Dot } from '../parts/dot'
import { openFarms } from '../links'
import type { InvestorDashboard, ProjectTypeShare } from './investor-dashboard'

export function AreaDistributionBar({ data }: { data: InvestorDashboard }) {
  const { totalAreaHa: total, cultivatedAreaHa: cultivated } = data
  // One percentage feeds both the bar and the sentence under it, so they can't disagree. With 40
  // of 100 cultivated, the bar stands at 40 and the tile for available land shows 60.
  const percent = cappedPercent(cultivated, total)
  return (
    <TitledCard icon="map" title="نظرة عامة على المساحات">
      <FigureTiles
        figures={[
          { label: 'إجمالي الدونم', value: arabicFigure(total) },
          { label: 'مزروعة', value: arabicFigure(cultivated), color: HUES.green },
          { label: 'متاحة', value: arabicFigure(total - cultivated), color: HUES.amber },
        ]}
      />
      <Column gap={4}>
        <ProgressBar value={percent} max={100} color={HUES.green} />
        <Text size={12} color="mutedForeground">
          {`${percent}% من إجمالي المساحة مزروعة`}
        </Text>
      </Column>
      <FigureTiles
        narrow
        onPress={openFarms}
        figures={[
          { label: 'مشاريع تأسيس', value: data.establishFarms, color: HUES.blue },
          { label: 'مشاريع إدارة', value: data.manageFarms, color: HUES.green },
        ]}
      />
    </TitledCard>
  )
}

/**
 * `totalProjects` is the number in the middle of the ring and the base of the bars when they go by
 * count.
 */
type ProjectTypeProps = { distribution: ProjectTypeShare[]; totalProjects: number }

export function ProjectTypeSection({ distribution, totalProjects }: ProjectTypeProps) {
  // Without any types the whole card is left out, so the `every` below never runs on an empty
  // list, where it would be true.
  if (distribution.length === 0) return null
  // The bars go by area as soon as one type has an area, while the ring needs an area for every
  // type. With areas of 30 and 0 and counts of 2 and 1, the ring is divided 2 to 1, the bars show
  // the shares of the area, and the second type's text leaves the area out.
  const allArea = sumOf(distribution, ({ area }) => area)
  // A type without an area would be missing from a ring by area.
  const byArea = distribution.every(({ area }) => area > 0)
  return (
    <TitledCard icon="layers" title="توزيع أنواع المحاصيل / المشاريع">
      <DonutChart
        size={160}
        thickness={22}
        slices={distribution.map(({ label, color, area, count }) => ({
          label,
          color,
          value: byArea ? area : count,
        }))}
        centerLabel={String(totalProjects)}
        centerSub="مشاريع"
      />
      {distribution.map(({ type, label, color, count, area }) => (
        <Column key={type} gap={4}>
          <Row>
            <Dot color={color} />
            <Column grow>
              <Text size={13}>{label}</Text>
            </Column>
            <Text size={12} color="mutedForeground">
              {`${count} مشروع${area > 0 ? ` · ${arabicFigure(area)} دونم` : ''}`}
            </Text>
          </Row>
          <ProgressBar
            value={allArea > 0 ? cappedPercent(area, allArea) : cappedPercent(count, totalProjects)}
            max={100}
            color={color}
          />
        </Column>
      ))}
      {allArea > 0 ? (
        <Text size={13} weight="semibold">
          {`إجمالي المساحة المزروعة: ${arabicFigure(allArea)} دونم`}
        </Text>
      ) : null}
    </TitledCard>
  )
}
