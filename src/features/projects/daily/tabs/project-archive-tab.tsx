/*
 * Shows a project's balance above a numbered list of its records. The figures come from the
 * project's summary where it has them, and are otherwise added up from the loaded records.
 * `Balance` turns them into a net result with its colour and sign, and `ArchiveCard` draws one
 * record. Quantity updates get no card, but they are still in the list that the fallback sums are
 * made from.
 */
import {
  allProduced,
  type DailyRecord,
  foundingCapitalOf,
  isQuantityUpdate,
  moneyOf,
  notesOf,
  operationLabels,
  producedKind,
  projectSums,
  useAllRecords,
  useProjectSummary,
  useShownMoney,
} from '@/features/farm-records'
import { amountOf, roundMoney } from '@/lib/amount'
import type { Waiting } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatFigure, formatMoney, formatQuantity } from '@/ui/format'
import { FourStatGrid } from '@/ui/figures/four-stat-grid'
import { Heading } from '@/ui/heading'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { NewestOnlyNote } from '../newest-only-note'
import { FIGURE_COLORS, isAboveZero, productionSums, productionText } from '../record-figures'
import type { RecordScreenProps } from '../recorded-project'

/** A project's costs and revenue since it was founded, and all its records. */
export function ProjectArchiveTab({ project, currency }: Omit<RecordScreenProps, 'canEdit'>) {
  const list = useAllRecords(project)
  const summary = useProjectSummary(project)
  const { showsCosts } = useShownMoney(project)
  const symbol = getCurrencySymbol(currency)
  // Only the cards use this shorter list. The sums and the count in the subtitle take `list.rows`,
  // so replacing one with the other changes figures, not just cards.
  const rows = list.rows.filter((record) => !isQuantityUpdate(record))
  // Used only where the summary gives no figure. These sums cover just the loaded records, which
  // is why `NewestOnlyNote` is rendered when there is no summary.
  const counted = moneyOf(list.rows)
  // Stays empty without a summary, so each `??` below falls back to `counted`. Production has a
  // check of its own, because a summary may lack `total_production` while it still gives costs and
  // revenue.
  const sums = summary && projectSums(project.data, summary)
  // With a summary the balance is shown even if there are no records. Without one it waits until
  // the list is known and has a record, so that a list still loading doesn't look like a balance
  // of zero.
  return (
    <RecordList
      list={{ ...list, rows }}
      empty={{ icon: 'clock', title: 'لا توجد سجلات' }}
      header={
        <Column gap={12} style={{ marginBottom: 12 }}>
          {summary || (list.isKnown && list.rows.length > 0) ? (
            <Balance
              symbol={symbol}
              production={
                summary?.total_production == null
                  ? productionSums(list.rows, project.project_type)
                  : allProduced(project, summary)
              }
              dailyCosts={sums?.costs ?? counted.costs}
              revenue={sums?.revenue ?? counted.revenue}
              establishmentCosts={amountOf(foundingCapitalOf(project))}
            />
          ) : null}
          {summary ? null : <NewestOnlyNote list={list} />}
          <Column gap={0}>
            <Heading title="السجل المالي الشامل للمشروع" />
            <Text size={12} color="mutedForeground">
              {summary && list.mayLackOldest
                ? `أحدث ${formatFigure(list.rows.length)} سجل مرتبة من الأحدث للأقدم، والإجماليات لكل السجلات`
                : 'جميع المصاريف التشغيلية مرتبة من الأحدث للأقدم'}
            </Text>
          </Column>
        </Column>
      }
      card={(record, index) => (
        <ArchiveCard
          record={record}
          number={rows.length - index}
          symbol={symbol}
          showsCosts={showsCosts}
        />
      )}
    />
  )
}

/**
 * The three amounts have the names that `FourStatGrid` takes, so `Balance` can spread them into
 * it. Renaming one here means renaming it there.
 */
type BalanceProps = { symbol: string; production: ReturnType<typeof productionSums> } & Record<
  'establishmentCosts' | 'dailyCosts' | 'revenue',
  number
>

function Balance({ symbol, production, ...money }: BalanceProps) {
  // Rounded before its sign is tested. In floating point 0.3 - 0.1 - 0.2 is slightly below 0, and
  // would otherwise turn a project that breaks even into one with a loss.
  const net = roundMoney(money.revenue - money.establishmentCosts - money.dailyCosts)
  // Revenue 900 with costs of 500 and 300 gives 100 and the production colour; revenue 700 gives
  // -100 and the costs colour. Exactly 0 is grey, but keeps the label for profit, since only a
  // negative net changes the label.
  const [sign, color] =
    net > 0
      ? ['📈', FIGURE_COLORS.production]
      : net < 0
        ? ['📉', FIGURE_COLORS.costs]
        : ['➖', HUES.grey]
  // The production tile is left out unless at least one unit has a sum above 0.
  return (
    <>
      {production.some(({ sum }) => sum > 0) ? (
        <FigureTiles
          figures={[{ label: 'إجمالي الإنتاج', value: `🌾 ${productionText(production)}` }]}
        />
      ) : null}
      <FourStatGrid {...money} netProfit={net} currencySymbol={symbol} />
      <FigureTiles
        figures={[
          {
            label: net < 0 ? 'صافي الخسارة' : 'صافي الأرباح',
            value: `${formatMoney(net, symbol)} ${sign}`,
            color,
          },
        ]}
      />
    </>
  )
}

type ArchiveCardProps = {
  record: Waiting<DailyRecord>
  /**
   * Counted up from the end of the list: of 12 cards the first is #12 and the last #1. If the
   * oldest records aren't loaded, #1 is the oldest one shown, not the project's first.
   */
  number: number
  symbol: string
  showsCosts: boolean
}

function ArchiveCard({ record, number, symbol, showsCosts }: ArchiveCardProps) {
  // An amount that isn't above zero makes its `text` false instead of a formatted zero.
  const { production_quantity: made, costs_amount: costs, total_revenue: revenue } = record
  return (
    <RecordCard waiting={record.waiting}>
      <Text weight="bold">{`#${number} • ${formatDate(record.record_date)}`}</Text>
      <Facts
        facts={[
          { icon: 'user', text: record.entered_by_profile?.full_name },
          { text: operationLabels(record).join('، ') },
        ]}
      />
      <Facts
        facts={[
          {
            text: isAboveZero(made) && `🌾 ${formatQuantity(made, producedKind(record))}`,
            color: FIGURE_COLORS.production,
          },
          {
            text: isAboveZero(costs) && `💸 ${formatMoney(costs, symbol)}`,
            color: FIGURE_COLORS.costs,
          },
          {
            text: isAboveZero(revenue) && `💰 ${formatMoney(revenue, symbol)}`,
            color: FIGURE_COLORS.revenue,
          },
        ]}
      />
      <Facts facts={notesOf(record, showsCosts).map((text) => ({ text }))} />
    </RecordCard>
  )
}
