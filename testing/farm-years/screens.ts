import type { FarmPhase } from '@/features/establishment/phases/phases'
import {
  allProduced,
  type DailyRecord,
  type FarmProject,
  moneyOf,
  plainUnit,
  projectSums,
  type ProjectSummary,
  readHerd,
  summaryOf,
  sumsByUnit,
  toDailyRecord,
  withProjectEntries,
} from '@/features/farm-records'
import {
  type FarmArchivePage,
  NOT_NARROWED,
  withTypedEntries,
} from '@/features/finance/archive/farm-archive'
import { toFarmSummary, withProjectMoney } from '@/features/finance/farm-summary'
import { COSTS, SALES } from '@/features/finance/ledgers/ledgers'
import { costLines, farmFigures, projectMoney } from '@/features/finance/summary/project-money'
import {
  type InvestorProject,
  withProjectSums,
} from '@/features/investor-portal/farm/investor-farm'
import { visibleProjectMoney } from '@/features/investor-portal/farm/money'
import { visibleFarmMoney } from '@/features/investor-portal/shown-sums'
import { productionSums } from '@/features/projects/daily/record-figures'
import type { ProjectInventory } from '@/features/stock/stock-rows'
import { amountOf, roundMoney, sumOf } from '@/lib/amount'
import { grouped } from '@/lib/grouped'
import { formatMoney } from '@/ui/format'
import { COMPANY, type Company, type Entry, type Farm } from './farm'

type Amount = 'revenue' | 'costs' | 'made' | 'stock' | 'bags' | 'animals' | 'built'

const totalOf = (entries: Entry[], amount: Amount) => sumOf(entries, (entry) => entry[amount])

const money = (revenue: unknown, costs: unknown) => ({
  revenue: amountOf(revenue),
  costs: amountOf(costs),
  net: roundMoney(amountOf(revenue) - amountOf(costs)),
})

const meantMoney = (entries: Entry[]) =>
  money(roundMoney(totalOf(entries, 'revenue')), roundMoney(totalOf(entries, 'costs')))

type Sum = { unit: string; sum: number }

const written = (sums: Sum[]) =>
  sums.flatMap(({ unit, sum }) => (sum === 0 ? [] : `${sum} ${plainUnit(unit)}`)).sort()

const meantQuantities = (entries: Entry[], amount: 'made' | 'stock') =>
  written(
    [...grouped(entries, ({ unit }) => unit)].map(([unit = '', ofUnit]) => ({
      unit,
      sum: totalOf(ofUnit, amount),
    })),
  )

/** Each screen that tells something else than the entries mean. */
export async function findFaults(farm: Farm) {
  const { id, read, readAsInvestor } = farm
  const entries = [...farm.entries]
  const faults: string[] = []
  const compare = (screen: string, told: unknown, meant: unknown) => {
    const [shown, right] = [told, meant].map((figures) => JSON.stringify(figures))
    if (shown !== right) faults.push(`${screen}: ${shown}, not ${right}`)
  }

  const { projects } = await read<{ projects: FarmProject[] }>(`/farms/${id}`)
  const summaries = await read<ProjectSummary[]>(`/farm-history/${id}/project-summaries`)
  const history = await read<{ records: DailyRecord[] }>(`/daily-records?farm_id=${id}&limit=2000`)
  const records = history.records.map(toDailyRecord)
  const { items: stock } = await read<{ items: ProjectInventory[] }>(
    `/farm-history/${id}/inventory`,
  )
  const investor = await readAsInvestor<{ projects: InvestorProject[] }>(`/investor/farms/${id}`)
  const shown = withProjectSums(investor.projects)

  for (const project of projects) {
    const { name } = project
    const own = entries.filter((entry) => entry.project === project.id)
    const meant = meantMoney(own)
    const summary = summaryOf(project, summaries)
    const { costs, revenue } = projectSums(project.data, summary)
    compare(`${name}, card`, money(revenue, costs), meant)
    const finance = projectMoney(project, summary, false).money
    compare(`${name}, finance`, money(finance.revenue, finance.costs), meant)
    const ofInvestor = shown.find((one) => one.id === project.id)!
    const seen = visibleProjectMoney(ofInvestor)
    compare(`${name}, investor`, money(seen.revenue, seen.costs), meant)
    compare(`${name}, investor's profit`, seen.profit, meant.net)

    const ofProject = records.filter(({ project_id }) => project_id === project.id)
    const rows = withProjectEntries(ofProject, [project], false)
    const tabs = moneyOf(rows)
    compare(`${name}, tabs`, money(tabs.revenue, tabs.costs), meant)

    const store = sumsByUnit(
      stock.filter((row) => row.project_id === project.id),
      ({ current_stock: quantity, stock_unit: unit }) => ({ quantity, unit, type: '' }),
    )
    compare(`${name}, store`, written(store), meantQuantities(own, 'stock'))
    const made = meantQuantities(own, 'made')
    compare(`${name}, made`, written(allProduced(project, summary)), made)
    compare(`${name}, days' work`, written(productionSums(rows, '')), made)
    const { production_summary } = ofInvestor
    compare(
      `${name}, investor's harvest`,
      written(allProduced(ofInvestor, production_summary)),
      made,
    )

    const herd = totalOf(own, 'animals')
    if (herd) {
      compare(`${name}, animals`, readHerd(project, summary).total, herd)
      compare(`${name}, investor's animals`, ofInvestor.headcount, herd)
    }
  }

  const meant = meantMoney(entries)
  const ofProjects = meantMoney(entries.filter(({ project }) => project))
  const answer = await read<object>(`/farm-history/${id}/summary`)
  const summary = withProjectMoney(toFarmSummary(id, answer), projects, false)
  const views = projects.map((one) => projectMoney(one, summaryOf(one, summaries), false))
  compare('finance, daily', money(summary.revenue, summary.dailyCosts), meant)
  const lines = sumOf(costLines(summary, views), ({ amount }) => amount)
  compare('finance, lines of the costs', lines, meant.costs)
  const whole = farmFigures(summary)
  compare('finance, summary', money(whole.revenue, whole.dailyCosts), meant)
  const built = totalOf(entries, 'built')
  compare('finance, establishment', whole.establishmentCosts, built)
  compare('finance, net', whole.netProfit, roundMoney(meant.net - built))
  const phases = await read<FarmPhase[]>(`/farms/${id}/phases`)
  const inPhases = sumOf(phases, ({ phase_cost }) => phase_cost)
  compare('phases', inPhases, built)
  const together = farmFigures(summary, views)
  compare('finance, projects', money(together.revenue, together.dailyCosts), ofProjects)
  const sums = visibleFarmMoney(shown, null)
  compare('investor', money(sums.revenue, sums.costs), ofProjects)

  const listed = withProjectEntries(records, projects, false)
  const kept = (ledger: typeof SALES) => ledger.totals(listed.filter(ledger.keeps), '$')[0]![0]!
  compare('sales', kept(SALES).value, formatMoney(meant.revenue, '$', 'all'))
  compare('costs', kept(COSTS).value, formatMoney(meant.costs, '$', 'all'))
  const page = await read<FarmArchivePage>(`/farm-archive/${id}?limit=500`)
  const typed = withProjectEntries([], projects, false)
  const archive = withTypedEntries(page, typed, { ...NOT_NARROWED, year: '', month: '' }, 0)
  const { total_revenue, net_profit } = archive.summary!
  compare('archive', [total_revenue, net_profit], [meant.revenue, meant.net])
  compare('archive, list', moneyOf(archive.records), meant)
  // They are in dollars.
  if (farm.currency === 'USD') {
    const company = await read<Company>(COMPANY)
    const gained = (...names: string[]) =>
      roundMoney(sumOf(names, (name) => amountOf(company[name]) - amountOf(farm.company[name])))
    compare('key figures, revenue', gained('farm_project_revenue'), meant.revenue)
    compare('key figures, costs', gained('farm_project_costs'), meant.costs)
    compare('key figures, establishment', gained('phase_cost', 'infra_cost'), built)
  }

  const supplies = await read<{ quantity: number }[]>(`/farms/${id}/warehouse`)
  // What was used in a project that is deleted has been used all the same.
  const used = totalOf([...entries, ...(farm.bin ?? [])], 'bags')
  compare('warehouse', sumOf(supplies, ({ quantity }) => quantity) + used, 0)
  return faults
}
