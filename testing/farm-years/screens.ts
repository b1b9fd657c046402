/*
 * Reads a farm's figures as the app's screens work them out and lists each one that differs from
 * the sum of the farm's entries. It first compares project by project, then the whole farm in
 * finance, ledgers, archive and the investor's view, and last the company's figures and the
 * warehouse. Server answers go through the same functions that the screens use, while the expected
 * side uses only the entries. All faults are gathered and returned together, so one wrong figure
 * doesn't hide the next.
 */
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
  CLEARED_FILTERS,
  withEntriesOfProjects,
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

type Amount = 'revenue' | 'costs' | 'produced' | 'stock' | 'bags' | 'animals' | 'phaseCost'

const totalOf = (entries: Entry[], amount: Amount) => sumOf(entries, (entry) => entry[amount])

/**
 * Both sides of a comparison are built here, so they have the same keys in the same order, which
 * the comparison as JSON text needs.
 */
const money = (revenue: unknown, costs: unknown) => ({
  revenue: amountOf(revenue),
  costs: amountOf(costs),
  net: roundMoney(amountOf(revenue) - amountOf(costs)),
})

/**
 * Sums are rounded once at the end, because adding amounts such as 12.4 leaves small binary
 * remainders.
 */
const expectedMoney = (entries: Entry[]) =>
  money(roundMoney(totalOf(entries, 'revenue')), roundMoney(totalOf(entries, 'costs')))

type Sum = { unit: string; sum: number }

/**
 * Units with a sum of 0 are dropped, so a sold-out row equals no row at all, and sorting makes the
 * order of the units irrelevant.
 */
const written = (sums: Sum[]) =>
  sums.flatMap(({ unit, sum }) => (sum === 0 ? [] : `${sum} ${plainUnit(unit)}`)).sort()

const expectedQuantities = (entries: Entry[], amount: 'produced' | 'stock') =>
  written(
    [...grouped(entries, ({ unit }) => unit)].map(([unit = '', ofUnit]) => ({
      unit,
      sum: totalOf(ofUnit, amount),
    })),
  )

/** Lists each screen whose figures differ from what the entries add up to. */
export async function findFaults(farm: Farm) {
  const { id, read, readAsInvestor } = farm
  const entries = [...farm.entries]
  const faults: string[] = []
  // Figures are compared as JSON text, which allows single numbers, lists and objects alike. The
  // order of keys and list items therefore counts.
  const compare = (screen: string, ...figures: [shown: unknown, expected: unknown]) => {
    const [shown, expected] = figures.map((one) => JSON.stringify(one))
    if (shown !== expected) faults.push(`${screen}: ${shown}, not ${expected}`)
  }

  const { projects } = await read<{ projects: FarmProject[] }>(`/farms/${id}`)
  const summaries = await read<ProjectSummary[]>(`/farm-history/${id}/project-summaries`)
  // The high limit is there to get all of the farm's records in one answer, as the sums below need
  // each of them.
  const history = await read<{ records: DailyRecord[] }>(`/daily-records?farm_id=${id}&limit=2000`)
  const records = history.records.map(toDailyRecord)
  const { items: stock } = await read<{ items: ProjectInventory[] }>(
    `/farm-history/${id}/inventory`,
  )
  const investor = await readAsInvestor<{ projects: InvestorProject[] }>(`/investor/farms/${id}`)
  const investorProjects = withProjectSums(investor.projects)

  for (const project of projects) {
    const { name } = project
    // Entries without a project belong to the whole farm and are left out of these comparisons.
    const own = entries.filter((entry) => entry.project === project.id)
    const expected = expectedMoney(own)
    const summary = summaryOf(project, summaries)
    const { costs, revenue } = projectSums(project.data, summary)
    compare(`${name}, card`, money(revenue, costs), expected)
    const finance = projectMoney(project, summary, false).money
    compare(`${name}, finance`, money(finance.revenue, finance.costs), expected)
    const ofInvestor = investorProjects.find((one) => one.id === project.id)!
    const visible = visibleProjectMoney(ofInvestor)
    compare(`${name}, investor`, money(visible.revenue, visible.costs), expected)
    compare(`${name}, investor's profit`, visible.profit, expected.net)

    const ofProject = records.filter(({ project_id }) => project_id === project.id)
    // Adds what was typed into the project itself to its daily records; the tabs and the daily log
    // would otherwise lack those costs and harvests.
    const rows = withProjectEntries(ofProject, [project], false)
    const tabs = moneyOf(rows)
    compare(`${name}, tabs`, money(tabs.revenue, tabs.costs), expected)

    const store = sumsByUnit(
      stock.filter((row) => row.project_id === project.id),
      ({ current_stock: quantity, stock_unit: unit }) => ({ quantity, unit, type: '' }),
    )
    compare(`${name}, store`, written(store), expectedQuantities(own, 'stock'))
    const produced = expectedQuantities(own, 'produced')
    compare(`${name}, produced`, written(allProduced(project, summary)), produced)
    compare(`${name}, daily log`, written(productionSums(rows, '')), produced)
    const { production_summary } = ofInvestor
    compare(
      `${name}, investor's harvest`,
      written(allProduced(ofInvestor, production_summary)),
      produced,
    )

    const herd = totalOf(own, 'animals')
    // Projects without animals are skipped.
    if (herd) {
      compare(`${name}, animals`, readHerd(project, summary).total, herd)
      compare(`${name}, investor's animals`, ofInvestor.headcount, herd)
    }
  }

  const expected = expectedMoney(entries)
  // General costs and revenue belong to no project, so views that add up projects are held against
  // this smaller sum.
  const ofProjects = expectedMoney(entries.filter(({ project }) => project))
  const answer = await read<object>(`/farm-history/${id}/summary`)
  const summary = withProjectMoney(toFarmSummary(id, answer), projects, false)
  const views = projects.map((one) => projectMoney(one, summaryOf(one, summaries), false))
  compare('finance, daily', money(summary.revenue, summary.dailyCosts), expected)
  const lines = sumOf(costLines(summary, views), ({ amount }) => amount)
  compare('finance, lines of the costs', lines, expected.costs)
  const whole = farmFigures(summary)
  compare('finance, summary', money(whole.revenue, whole.dailyCosts), expected)
  const phaseCosts = totalOf(entries, 'phaseCost')
  compare('finance, establishment', whole.establishmentCosts, phaseCosts)
  // Establishment costs are kept apart from daily costs and come off only here: a net of 500 with
  // phases of 200 must show 300.
  compare('finance, net', whole.netProfit, roundMoney(expected.net - phaseCosts))
  const phases = await read<FarmPhase[]>(`/farms/${id}/phases`)
  const inPhases = sumOf(phases, ({ phase_cost }) => phase_cost)
  compare('phases', inPhases, phaseCosts)
  const together = farmFigures(summary, views)
  // These figures are built from the projects' views, so general entries must not appear in them.
  compare('finance, projects', money(together.revenue, together.dailyCosts), ofProjects)
  const sums = visibleFarmMoney(investorProjects, null)
  // The investor's sums are made of projects alone and are likewise compared without the general
  // entries.
  compare('investor', money(sums.revenue, sums.costs), ofProjects)

  const listed = withProjectEntries(records, projects, false)
  // Takes the first total of a ledger as the text that is shown. Both sides are formatted with the
  // same sign, whatever the farm's currency.
  const firstTotal = (ledger: typeof SALES) =>
    ledger.totals(listed.filter(ledger.includes), '$')[0]![0]!.value
  compare('sales', firstTotal(SALES), formatMoney(expected.revenue, '$', 'all'))
  compare('costs', firstTotal(COSTS), formatMoney(expected.costs, '$', 'all'))
  const page = await read<FarmArchivePage>(`/farm-archive/${id}?limit=500`)
  // Only the rows typed into projects themselves, since the archive's page comes from the server
  // with its own records.
  const typed = withProjectEntries([], projects, false)
  const archive = withEntriesOfProjects(page, typed, { ...CLEARED_FILTERS, year: '', month: '' }, 0)
  const { total_revenue, net_profit } = archive.summary!
  compare('archive', [total_revenue, net_profit], [expected.revenue, expected.net])
  compare('archive, list', moneyOf(archive.records), expected)
  // The company's key figures are in dollars.
  if (farm.currency === 'USD') {
    const company = await read<Company>(COMPANY)
    // The company's figures cover all farms, so only the growth since this farm was created is
    // compared. That works because nothing else changes them meanwhile.
    const gained = (...names: string[]) =>
      roundMoney(sumOf(names, (name) => amountOf(company[name]) - amountOf(farm.company[name])))
    compare('key figures, revenue', gained('farm_project_revenue'), expected.revenue)
    compare('key figures, costs', gained('farm_project_costs'), expected.costs)
    compare('key figures, establishment', gained('phase_cost', 'infra_cost'), phaseCosts)
  }

  const supplies = await read<{ quantity: number }[]>(`/farms/${id}/warehouse`)
  // Supplies stay used although the project that used them is deleted.
  const used = totalOf([...entries, ...(farm.bin ?? [])], 'bags')
  // The feed starts at 0 and each use takes it below: after 6 bags it stands at -6, and adding the
  // 6 used must give 0.
  compare('warehouse', sumOf(supplies, ({ quantity }) => quantity) + used, 0)
  return faults
}
