/*
 * Shows a farm's money as a list of project cards under a header that changes with the chosen
 * view. Three reads feed it: the farm summary, the record sums per project and the current stock,
 * and figures appear only once all three have data. Each project is then worked out once by
 * `projectMoney`, and the same results go to the view's `Head` as a whole and to its `Card` one by
 * one, so the views differ in what they show and not in how a project's money is reckoned. Hidden
 * amounts travel as undefined, never as 0.
 */
import { useState } from 'react'
import {
  type Farm,
  type FarmProject,
  HIDDEN_NOTE,
  useFarmRights,
  useProjectSummaries,
} from '@/features/farm-records'
import {
  DirectSales,
  DirectSellButton,
  type ProjectInventory,
  sellTargetOf,
  withWaitingStock,
} from '@/features/stock'
import { apiGet } from '@/lib/api'
import { reloadInView, useRecord, WEEK } from '@/lib/records'
import { getCurrencySymbol } from '@/lib/currencies'
import { Column } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { PageSections } from '@/ui/sections/page-sections'
import { Segments } from '@/ui/segments'
import { type FarmSummary, useFarmSummary } from '../farm-summary'
import { netOf } from '../figure'
import { GeneralFarmEntryButtons } from '../general-entry'
import { StockCard } from '../stock-card'
import {
  EstablishmentCostsCard,
  GeneralEntriesCard,
  OperatingCostsCard,
  TotalsCard,
} from './farm-cards'
import { CoverageCard, EnteredCard, RecordsCard } from './project-cards'
import { farmFigures, type ProjectMoney, projectMoney, shownNet } from './project-money'

/**
 * Ties each segment to the header and card it shows, so a new view needs an entry here and no
 * branch in the tab. The heads can be named before they are defined because function declarations
 * are hoisted. `as const` keeps each `value` a literal, from which the type of the `view` state is
 * taken.
 */
const VIEWS = [
  { value: 'daily', label: 'السجل اليومي', icon: 'edit', Head: DailyHead, Card: RecordsCard },
  {
    value: 'projects',
    label: 'بيانات المشاريع',
    icon: 'database',
    Head: ProjectsHead,
    Card: EnteredCard,
  },
  {
    value: 'summary',
    label: 'الملخص الشامل',
    icon: 'bar-chart-2',
    Head: SummaryHead,
    Card: CoverageCard,
  },
] as const

/**
 * The farm's stock rows, kept offline for a week under a key of its own farm, with stock changes
 * still waiting on the phone worked in by `withWaitingStock`.
 */
const useCurrentStock = (farmId: string) =>
  useRecord<ProjectInventory[]>({
    key: ['farm-history', farmId],
    read: async () => {
      // `limit` cuts off the records in the answer, which aren't needed here, but not the stock.
      const path = `/farm-history/${farmId}?limit=1`
      // An answer of null, or one without an inventory, becomes an empty list. The tab needs that:
      // an empty array is truthy and counts as loaded, while undefined would keep it waiting.
      return (await apiGet<{ inventory?: ProjectInventory[] } | null>(path))?.inventory ?? []
    },
    offlineCopy: { key: `farm_history:${farmId}`, seconds: WEEK },
    applyWrite: withWaitingStock({ farm_id: farmId }),
  })

type FinanceSummaryTabProps = {
  projects: FarmProject[]
  farmId: string
  currency?: string | null
  /**
   * Left out or null, it removes no view here; only an explicit `projects: false` does, and only
   * for a read-only reader.
   */
  visibility?: Farm['investor_visibility']
}

/** A farm's money in three views: by its daily records, by its projects, and against its capital. */
export function FinanceSummaryTab(props: FinanceSummaryTabProps) {
  const { projects, farmId, currency, visibility } = props
  const { canConfigure, isReadOnly } = useFarmRights()
  // The initial value is read on the first render only, so a later change of `isReadOnly` doesn't
  // move the reader to another view.
  const [view, setView] = useState<(typeof VIEWS)[number]['value']>(
    isReadOnly ? 'summary' : 'daily',
  )
  const summary = useFarmSummary(farmId, projects, visibility)
  const sums = useProjectSummaries(farmId)
  const inventory = useCurrentStock(farmId)

  // The sums of hidden projects would be zeros.
  const hidesProjects = isReadOnly && visibility?.projects === false
  const views = VIEWS.filter(({ value }) => !(hidesProjects && value === 'projects'))
  // The chosen view may have been filtered out, and then the first one is drawn. `views[0]` exists
  // because the filter can remove nothing but 'projects'.
  const { Head, Card } = views.find(({ value }) => value === view) ?? views[0]!
  const symbol = getCurrencySymbol(currency)
  // The value is the farm summary, but only when all three reads have data. Header figures and
  // rows both depend on it, so sums that haven't arrived are never shown as zeros.
  const farm = sums.data && inventory.data && summary.data
  const stock = inventory.data ?? []
  const error = summary.error ?? sums.error ?? inventory.error
  // A project without a row in the sums gets an undefined summary, which counts as 0 records. If
  // several rows carry its id, the last one wins.
  const money = projects.map((project) =>
    projectMoney(
      project,
      sums.data?.findLast(({ project_id }) => project_id === project.id),
      isReadOnly,
    ),
  )

  return (
    <RecordList
      list={{ rows: farm ? money : [], loading: !farm && !error, error, refresh: reloadInView }}
      loadingMessage={
        view === 'projects' ? 'جار تحميل البيانات المالية...' : 'جار تحميل البيانات...'
      }
      // An investor may see no project only because the farm hides them.
      empty={isReadOnly ? null : { icon: 'bar-chart-2', title: 'لم يتم إضافة مشاريع بعد' }}
      header={
        <Column gap={12} style={{ marginBottom: 12 }}>
          <PageSections page="farm_finance" />
          {canConfigure ? <GeneralFarmEntryButtons farmId={farmId} currency={currency} /> : null}
          <Segments options={views} value={view} onChange={setView} />
          <Facts size={12} facts={[{ icon: 'eye-off', text: hidesProjects && HIDDEN_NOTE }]} />
          {farm ? (
            <Head
              farm={farm}
              money={money}
              stock={stock}
              projects={projects}
              farmId={farmId}
              currency={currency}
              symbol={symbol}
            />
          ) : null}
        </Column>
      }
      card={(figures) => <Card figures={figures} stock={stock} symbol={symbol} />}
    />
  )
}

/**
 * All three heads take the same props, so the tab can render `Head` without knowing which one it
 * holds.
 */
type HeadProps = Omit<FinanceSummaryTabProps, 'visibility'> & {
  farm: FarmSummary
  money: ProjectMoney[]
  stock: ProjectInventory[]
  symbol: string
}

/**
 * Uses the farm's own sums rather than those of its projects, and is the only head that also lists
 * general entries and stock for direct sale.
 */
function DailyHead({ farm, money, stock, projects, farmId, currency, symbol }: HeadProps) {
  const { canEdit } = useFarmRights()
  const { records, revenue, dailyCosts } = farm
  // Hidden costs count as data, because they may exist.
  const hasData =
    dailyCosts === undefined ||
    [records, revenue, dailyCosts, farm.establishmentCosts, farm.landPrice].some(Boolean) ||
    money.some(({ capital }) => capital > 0)
  // Establishment costs are not taken off here, unlike in `farmFigures`. With a revenue of 1000,
  // daily costs of 150 and establishment costs of 300, this net is 850 and the one there is 550.
  const netProfit = shownNet(farm, netOf(revenue, dailyCosts))
  return (
    <>
      <TotalsCard
        title="الملخص المالي الشامل"
        symbol={symbol}
        figures={hasData ? { dailyCosts, revenue, netProfit } : undefined}
        note={hasData ? records > 0 && `${records} سجل تشغيلي` : 'لم يتم إدخال بيانات مالية بعد'}
      />
      {hasData ? <OperatingCostsCard farm={farm} money={money} symbol={symbol} /> : null}
      <GeneralEntriesCard farm={farm} symbol={symbol} />
      <DirectSales stock={stock}>
        <StockCard
          stock={stock}
          projects={projects}
          action={(row, { name, project_type }) => (
            <DirectSellButton
              enabled={canEdit}
              currency={currency}
              target={sellTargetOf({ ...row, farm_id: farmId, project_name: name, project_type })}
            />
          )}
        />
      </DirectSales>
    </>
  )
}

/**
 * Passing `money` makes `farmFigures` replace the farm's daily costs and revenue with the sums
 * over its projects, while establishment costs stay those of the farm.
 */
function ProjectsHead({ farm, money, symbol }: HeadProps) {
  return (
    <TotalsCard
      title="الملخص المالي للمزرعة"
      symbol={symbol}
      figures={farmFigures(farm, money)}
      note={`جميع المبالغ بـ ${symbol}. المصاريف التشغيلية والإيرادات هنا للمشاريع وحدها، دون القيود العامة والخدمات والصيانة.`}
    />
  )
}

/**
 * Without `money`, `farmFigures` keeps the farm's own sums, so these totals can differ from those
 * of the projects view.
 */
function SummaryHead({ farm, symbol }: HeadProps) {
  return (
    <>
      <TotalsCard
        title="الملخص المالي الشامل للمزرعة"
        symbol={symbol}
        figures={farmFigures(farm)}
        note={`جميع المبالغ بـ ${symbol}`}
      />
      <EstablishmentCostsCard farm={farm} symbol={symbol} />
    </>
  )
}
