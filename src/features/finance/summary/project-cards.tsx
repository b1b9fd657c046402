/*
 * Draws one project's card for each view of the finance tab. The three exported cards share the
 * frame `ProjectCard` and pick from the same parts: amount tiles, capital coverage, revenue lines
 * and a line about the records. The amounts arrive ready in `ProjectMoney`, and the cards only
 * choose, group and format them. An undefined amount is one that the reader may not see, so its
 * tile is left out instead of showing 0.
 */
import type { ReactNode } from 'react'
import {
  allProduced,
  type FarmProject,
  HERD_SALES_CATEGORY,
  isFish,
  projectTypeLabel,
  type ProjectSummary,
  sumsByUnit,
  yieldOf,
} from '@/features/farm-records'
import type { ProjectInventory } from '@/features/stock'
import { amountOf } from '@/lib/amount'
import { Badge } from '@/ui/badge'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatFigure, formatMoney, formatQuantity } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Facts } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { MONEY_COLORS, netColor } from '../money-colors'
import { AmountLine } from './amount-lines'
import {
  coverageOf,
  hasAmounts,
  type Money,
  type ProjectMoney,
  revenueGroups,
} from './project-money'

/**
 * `stock` holds the rows of the whole farm, so a card that shows stock has to pick out its own
 * project's rows first.
 */
type ProjectCardProps = { figures: ProjectMoney; stock: ProjectInventory[]; symbol: string }

/** What a project's daily records add up to. */
export function RecordsCard({ figures, stock, symbol }: ProjectCardProps) {
  const { project, summary, records, money } = figures
  // Money typed into the project without any daily record still ends here; `EnteredCard` is the
  // one that shows it. The check also narrows `summary`, which `yieldsOf` needs to be defined.
  if (!summary || records === 0)
    return <ProjectCard figures={figures} empty="لم يتم إدخال سجلات يومية بعد" />
  // An empty sub-category falls back to the category. Groups of 0 are dropped and the largest
  // comes first, so 30, 0 and 80 become 80 and 30.
  const revenues = revenueGroups(figures, (revenue) => revenue.sub_category || revenue.category)
    .filter(({ amount }) => amount > 0)
    .sort((one, other) => other.amount - one.amount)
  const stored = stock.filter((row) => row.project_id === project.id)
  return (
    <ProjectCard figures={figures}>
      <Cells {...money} />
      <Coverage figures={figures} symbol={symbol} />
      <Revenues groups={revenues} symbol={symbol} />
      <Row wrap gap={6}>
        {yieldsOf(project, summary, stored).map((label) => (
          <Badge key={label} size="sm" variant="primary" label={label} />
        ))}
        <Badge size="sm" label={`${records} سجل`} />
      </Row>
      <Facts size={12} facts={[{ text: lastEntryOf(summary) }]} />
    </ProjectCard>
  )
}

/** A project's money, from its records and from what was entered with it. */
export function EnteredCard({ figures, symbol }: ProjectCardProps) {
  const { summary, records, hasMoneyInData, money } = figures
  // `hasAmounts` reads an undefined amount as 0. Without this check, a project that hides its
  // money would be said to have none entered.
  const isHidden = money.costs === undefined || money.revenue === undefined
  if (!hasAmounts(money) && records === 0 && !isHidden)
    return <ProjectCard figures={figures} empty="لم يتم إدخال بيانات مالية بعد" />
  // True only if there are records and the project's own data holds no amounts. A project with a
  // direct cost of 50 and one record gets neither the chip nor the records line.
  const isFromRecords = records > 0 && !hasMoneyInData
  // Groups by category alone, so sub-categories are added together. Unlike in `RecordsCard`,
  // groups stay in the order of their first entry and those of 0 are kept.
  const revenues = revenueGroups(figures, (revenue) => revenue.category).map((group) => ({
    ...group,
    chip: group.label === HERD_SALES_CATEGORY && 'ماشية',
  }))
  return (
    <ProjectCard figures={figures} chip={isFromRecords ? 'من السجلات' : undefined}>
      <Cells {...money} />
      <Revenues groups={revenues} symbol={symbol} />
      {isFromRecords ? <RecordsLine summary={summary} joint=" — " /> : null}
    </ProjectCard>
  )
}

/** How far a project has paid back its capital. */
export const CoverageCard = ({ figures, symbol }: ProjectCardProps) => (
  <ProjectCard figures={figures}>
    <Cells {...figures.money} />
    <Coverage figures={figures} symbol={symbol} />
    {figures.records > 0 ? <RecordsLine summary={figures.summary} joint=" · " /> : null}
  </ProjectCard>
)

/**
 * `empty` is shown only when no children are given.
 */
type FrameProps = { figures: ProjectMoney; chip?: string; empty?: string; children?: ReactNode }

const ProjectCard = ({ figures: { project }, chip, empty, children }: FrameProps) => (
  <TitledCard
    title={project.name}
    action={
      <Row gap={4}>
        {chip ? <Badge size="sm" variant="info" label={chip} /> : null}
        <Badge size="sm" label={projectTypeLabel(project.project_type)} />
      </Row>
    }
  >
    {children ?? <Facts facts={[{ text: empty }]} />}
  </TitledCard>
)

/**
 * `amount` is taken out of each cell and replaced by its formatted `value`. The `?? 0` serves the
 * colour alone, because the cell of an undefined net is dropped right after.
 */
function Cells({ costs, revenue, net }: Money) {
  const figures = [
    { label: 'تكاليف', amount: costs, color: MONEY_COLORS.cost },
    { label: 'إيرادات', amount: revenue, color: MONEY_COLORS.revenue },
    { label: 'الصافي', amount: net, color: netColor(net ?? 0) },
  ].flatMap(({ amount, ...cell }) =>
    amount === undefined ? [] : [{ ...cell, value: formatFigure(amount) }],
  )
  return figures.length > 0 ? <FigureTiles figures={figures} /> : null
}

/**
 * Has three outcomes: nothing without a founding capital, the capital alone where the net is
 * hidden, and otherwise the full progress.
 */
function Coverage({
  figures: { capital, money },
  symbol,
}: {
  figures: ProjectMoney
  symbol: string
}) {
  // Also keeps the progress bar from getting a maximum of 0.
  if (capital <= 0) return null
  const line = (label: string, amount: number, color?: string) => (
    <Text size={13} weight="semibold" color={color}>
      {`${label}: ${formatMoney(amount, symbol)}`}
    </Text>
  )
  const title = line('رأس المال التأسيسي', capital)
  if (money.net === undefined) return title
  // With a capital of 500, a net of 300 gives 300 covered and 200 remaining, and a net of 600
  // gives 500 covered and a profit of 100. Profit and loss can't both be above 0, since one needs
  // a net above the capital and the other a net below 0.
  const { covered, remaining, profit, loss } = coverageOf(capital, money.net)
  const color = remaining > 0 ? MONEY_COLORS.capital : MONEY_COLORS.revenue
  return (
    <Column gap={6}>
      {title}
      <Row wrap style={{ justifyContent: 'space-between' }}>
        {line('المُغطّى', covered, 'mutedForeground')}
        {remaining > 0 ? (
          line('المتبقي', remaining, color)
        ) : (
          <Text size={13} weight="semibold" color={color}>
            تمت التغطية بالكامل
          </Text>
        )}
      </Row>
      <ProgressBar value={covered} max={capital} color={color} />
      {profit > 0 ? line('ربح صافي بعد رأس المال', profit, MONEY_COLORS.revenue) : null}
      {loss > 0 ? line('خسارة حالية', loss, MONEY_COLORS.cost) : null}
    </Column>
  )
}

type RevenuesProps = { groups: ReturnType<typeof revenueGroups>; symbol: string }

/**
 * Labels can serve as keys because `revenueGroups` adds up by name and returns each name once.
 * Spreading the group also hands the `chip` that `EnteredCard` adds on to `AmountLine`.
 */
const Revenues = ({ groups, symbol }: RevenuesProps) =>
  groups.length > 0 ? (
    <Column gap={4}>
      <Text size={13} weight="semibold">
        تفاصيل الإيرادات:
      </Text>
      {groups.map((group) => (
        <AmountLine key={group.label} {...group} symbol={symbol} color={MONEY_COLORS.revenue} />
      ))}
    </Column>
  ) : null

/**
 * Gives a falsy value when there is no last date, which `RecordsLine` filters out before joining,
 * so no separator is left hanging.
 */
const lastEntryOf = (summary?: ProjectSummary) =>
  summary?.last_record_date && `آخر إدخال: ${formatDate(summary.last_record_date)}`

/**
 * Callers render this only when there is more than 0 records. That count comes from the summary
 * itself, so the summary exists here although its type is optional.
 */
function RecordsLine({ summary, joint }: { summary?: ProjectSummary; joint: string }) {
  const parts = [`${summary?.records_count} سجل تشغيلي`, lastEntryOf(summary)]
  return <Facts size={12} facts={[{ text: parts.filter(Boolean).join(joint) }]} />
}

/** Milk, eggs and honey are shown in place of a bare production figure, because they say more. */
function yieldsOf(project: FarmProject, summary: ProjectSummary, stored: ProjectInventory[]) {
  const { project_type: type } = project
  // Returns a list of one label or none, so that callers can spread it and a quantity of 0 or a
  // missing one adds nothing. Missing words are dropped before joining.
  const written = (quantity: unknown, ...words: (string | null | undefined)[]) =>
    amountOf(quantity) > 0 ? [formatQuantity(quantity, words.filter(Boolean).join(' '))] : []
  // The raw quantity is tested before it goes to `yieldOf`, and `written` tests the result again,
  // so a yield of 0 gets no label either.
  const counted = (quantity: unknown, unit: string, ...words: string[]) =>
    amountOf(quantity) > 0 ? written(yieldOf(project, quantity, unit, summary), unit, ...words) : []
  const produce = [
    ...(isFish(type) ? [] : counted(summary.total_milk_liters, 'لتر', 'حليب')),
    ...counted(summary.total_eggs, 'بيضة'),
    ...counted(summary.total_honey_kg, 'كغ', 'عسل'),
  ]
  // Stock in different units can't be added together, so each unit gets a sum and a label of its
  // own.
  const inStore = sumsByUnit(stored, (row) => ({
    quantity: row.current_stock,
    unit: row.stock_unit,
    type,
  }))
  // A single label in `produce` is enough to leave out the general production figures. Stock is
  // added in both cases.
  return [
    ...(produce.length > 0
      ? produce
      : allProduced(project, summary).flatMap(({ sum, unit }) => written(sum, unit, 'إنتاج'))),
    ...inStore.flatMap(({ sum, unit }) => written(sum, unit, 'مخزن')),
  ]
}
