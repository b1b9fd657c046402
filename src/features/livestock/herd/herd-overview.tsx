/*
 * Puts together one herd's page section: head counts, animals gone missing, a sale card for those
 * who may edit, and the money. The project type, `canEdit` and the flags of `useShownMoney` decide
 * which parts appear. A sheep herd gets its sales by category, while the others get a row of
 * costs, revenue and net. SoldSheep and HistoryButton both read the sales through `herdRevenues`,
 * so the card and the full history rest on the same list.
 */
import { useState } from 'react'
import {
  type FarmProject,
  GONE_LABEL,
  herdRevenues,
  labelOfSaleCategory,
  projectSums,
  type ProjectSummary,
  readHerd,
  useShownMoney,
} from '@/features/farm-records'
import { Button } from '@/ui/button'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatFigure, formatMoney } from '@/ui/format'
import { Facts } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { herdFigures, overviewOf } from './herd-figures'
import { HerdSaleCard } from './herd-sale-card'
import { colorOfCategory, REGISTERED_SALES_HINT, revenueOf, totalsByCategory } from './sales'
import { SalesHistoryModal } from './sales-history'

type HerdProps = { project: FarmProject; currencySymbol: string }

type HerdOverviewProps = HerdProps & { summary?: ProjectSummary; canEdit: boolean }

/** A herd's head counts, sales and money. */
export function HerdOverview({ project, summary, currencySymbol, canEdit }: HerdOverviewProps) {
  const herd = { project, currencySymbol }
  const isSheep = overviewOf(project) === 'sheep'
  const { showsRevenue } = useShownMoney(project)
  // A count of zero hands Facts `false` instead of a label with a zero in it.
  const { missing } = readHerd(project, summary)
  return (
    <>
      {isSheep ? (
        <Text weight="semibold">
          {summary?.records_count ? 'أعداد الأغنام (المصاريف التشغيلية)' : 'أعداد الأغنام'}
        </Text>
      ) : null}
      <FigureTiles narrow figures={herdFigures(project, summary)} />
      <Facts facts={[{ text: missing > 0 && `${GONE_LABEL}: ${formatFigure(missing)}` }]} />
      {canEdit ? <HerdSaleCard {...herd} summary={summary} /> : null}
      {isSheep ? null : <MoneyRow {...herd} summary={summary} />}
      {isSheep && showsRevenue ? <SoldSheep {...herd} /> : null}
      {showsRevenue ? <HistoryButton {...herd} /> : null}
    </>
  )
}

function SoldSheep({ project, currencySymbol }: HerdProps) {
  const revenues = herdRevenues(project)
  // Without this a herd that has sold nothing would show an empty card with a total of zero.
  if (revenues.length === 0) return null
  const total = (
    <Text weight="bold" color="success">
      {formatMoney(revenueOf(revenues), currencySymbol)}
    </Text>
  )
  return (
    <TitledCard title="سجل المبيعات" action={total}>
      <Facts
        facts={totalsByCategory(revenues).map(({ category, head }) => ({
          text: `${labelOfSaleCategory(category)}: ${head} رأس`,
          color: colorOfCategory(category),
        }))}
      />
      <Facts facts={[{ icon: 'info', text: REGISTERED_SALES_HINT }]} />
    </TitledCard>
  )
}

function MoneyRow({ project, summary, currencySymbol }: HerdProps & { summary?: ProjectSummary }) {
  const { showsCosts, showsRevenue, showsProfit } = useShownMoney(project)
  // The net needs all three flags because it gives away a hidden figure: with revenue 500 and net
  // 200 on show, anyone can work out costs of 300.
  const showsNet = showsCosts && showsRevenue && showsProfit
  const { costs, revenue } = projectSums(project.data, summary)
  // Gives a list of one tile or of none, so that spreading it below leaves no gap for a hidden
  // figure. A net of exactly zero, such as 300 - 300, takes the success colour, since only revenue
  // below costs turns it to danger.
  const figure = (isShown: boolean, label: string, amount: number, color: string) =>
    isShown ? [{ label, value: formatMoney(amount, currencySymbol), color }] : []
  return (
    <FigureTiles
      figures={[
        ...figure(showsCosts, 'التكاليف', costs, 'danger'),
        ...figure(showsRevenue, 'الإيرادات', revenue, 'success'),
        ...figure(showsNet, 'الصافي', revenue - costs, revenue < costs ? 'danger' : 'success'),
      ]}
    />
  )
}

/**
 * The button goes when there are no sales, but the modal is rendered either way. If the last sale
 * disappears while the history is open, the sheet therefore stays and shows its empty state.
 */
function HistoryButton({ project, currencySymbol }: HerdProps) {
  const [isOpen, setOpen] = useState(false)
  const revenues = herdRevenues(project)
  return (
    <>
      {revenues.length > 0 ? (
        <Button
          variant="outline"
          size="sm"
          label={`عرض سجل المبيعات الكامل (${revenues.length})`}
          onPress={() => setOpen(true)}
        />
      ) : null}
      <SalesHistoryModal
        revenues={revenues}
        currencySymbol={currencySymbol}
        visible={isOpen}
        onClose={() => setOpen(false)}
      />
    </>
  )
}
