/*
 * Decides which view of a farm's money an investor gets, from the visibility of the farm and of
 * its projects. With nothing to show it gives an empty state, some farms are handed over to the
 * summary of the whole farm, and the rest get a header with sums above a card per project. The
 * empty case is tested first, so it also holds for an `establish` farm.
 */
import { FARM_MONEY_KEYS, shownFigures } from '@/features/farm-records'
import { FinanceSummaryTab } from '@/features/finance'
import { getCurrencySymbol } from '@/lib/currencies'
import { EmptyState } from '@/ui/states/empty-state'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatMoney } from '@/ui/format'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { TitledCard } from '@/ui/titled-card'
import { NetNote } from '../../parts/net-note'
import { visibleFarmMoney } from '../../shown-sums'
import {
  asFarmProject,
  type InvestorFarmDetail,
  type InvestorProject,
  tabVisible,
} from '../investor-farm'
import { revenueAndCostFacts, visibleProjectMoney, sumTiles } from '../money'
import { ProjectName } from '../project-name'

type FinanceTabProps = { farmId: string; detail: InvestorFarmDetail; currency: string }

/** The projects' money. If they show none, or in an `establish` farm, that of the whole farm. */
export function FinanceTab({ farmId, detail, currency }: FinanceTabProps) {
  const { farm, projects } = detail
  const symbol = getCurrencySymbol(currency)
  const { capital, revenue, costs, net } = visibleFarmMoney(projects, farm?.investor_visibility)
  // One visible figure is enough for a project to get its card. The sums above are still worked
  // out from the full list of projects.
  const shown = projects.filter((project) =>
    Object.values(shownFigures(project, true)).some(Boolean),
  )
  // Capital alone is enough too: with a capital of 5000 and no visible project, the header appears
  // without cards beneath it.
  const showsProjectMoney = shown.length > 0 || capital > 0
  if (
    !showsProjectMoney &&
    !Object.values(FARM_MONEY_KEYS).some((figure) => tabVisible(detail, figure))
  )
    return <EmptyState icon="eye-off" title="لا يوجد ما يُعرض" />
  if (farm?.flow_type === 'establish' || !showsProjectMoney) {
    return (
      <FinanceSummaryTab
        farmId={farmId}
        currency={currency}
        visibility={farm?.investor_visibility}
        projects={projects.map((project) => asFarmProject(project, farmId))}
      />
    )
  }

  // A sum of 0 becomes null and loses its tile, and the net needs both sums. Revenue of 900 and
  // costs of 400 give three tiles; with costs of 0 just the revenue is left, as a net would only
  // repeat it.
  const sums = {
    revenue: revenue || null,
    costs: costs || null,
    net: revenue && costs ? net : null,
  }
  return (
    <RecordList
      list={{ rows: shown }}
      empty={null}
      header={
        <Column style={{ marginBottom: 12 }}>
          <TitledCard icon="dollar-sign" title="الملخص المالي">
            <FigureTiles
              figures={[
                capital > 0 && { label: 'رأس المال', value: formatMoney(capital, symbol) },
                ...sumTiles(sums, symbol),
              ]}
            />
            <NetNote {...sums} />
          </TitledCard>
        </Column>
      }
      card={(project) => <ProjectMoneyCard project={project} symbol={symbol} />}
    />
  )
}

function ProjectMoneyCard({ project, symbol }: { project: InvestorProject; symbol: string }) {
  // A hidden total is null and is left out, whereas a visible one of 0 is printed, unlike in the
  // header.
  const { revenue, costs } = visibleProjectMoney(project)
  return (
    <RecordCard label={project.name}>
      <ProjectName project={project} />
      <Facts
        facts={revenueAndCostFacts(
          revenue !== null && formatMoney(revenue, symbol, 0),
          costs !== null && formatMoney(costs, symbol, 0),
        )}
      />
    </RecordCard>
  )
}
