import {
  type DailyRecord,
  type Farm,
  type FarmProject,
  hidesMoney,
  moneyOf,
  useFarmRights,
  withProjectEntries,
  withWaitingRecord,
} from '@/features/farm-records'
import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import { useRecord, type Waiting, type UnseenWrite, WEEK } from '@/lib/records'
import { type Figure, figureOf, netOf, plus } from './figure'
import { moneyChangeOf } from './waiting-money'

/** An amount that the farm hides from an investor is missing. */
export type FarmFinanceSummary = {
  total_records?: number | null
  total_revenue?: Amount
  total_costs?: Amount
  services_cost?: Amount
  maintenance_cost?: Amount
  daily_total_costs?: Amount
  land_price?: Amount
  infra_cost?: Amount
  phase_cost?: Amount
  founding_total?: Amount
  establishment_costs?: Amount
  grand_total_costs?: Amount
  net_profit?: Amount
  /** Revenue minus all costs, for readers who may not see both. */
  grand_net_profit?: Amount
  /** The sums leave out costs that are hidden from the reader. */
  omits_costs?: boolean
  service_items?: { title: string; service_type?: string | null; cost: Amount }[]
  maintenance_items?: { equipment_name: string; total_cost: Amount }[]
  phase_items?: { title: string; phase_cost: Amount }[]
  general_entries?: {
    kind: 'cost' | 'revenue'
    amount: Amount
    date?: string | null
    note?: string | null
  }[]
}

/** The server's own total, or the sum of the parts that it sent if the total is missing or 0. */
const totalOf = (total: Amount | undefined, parts: (Amount | undefined)[]): Figure =>
  amountOf(total) ||
  (parts.some((part) => part !== undefined) ? sumOf(parts, amountOf) : figureOf(total))

export function toFarmSummary(farmId: string, answer: FarmFinanceSummary) {
  const { total_costs, services_cost, maintenance_cost, infra_cost, phase_cost } = answer
  const revenue = figureOf(answer.total_revenue)
  const dailyCosts = totalOf(answer.daily_total_costs, [
    total_costs,
    services_cost,
    maintenance_cost,
  ])
  const establishmentCosts = totalOf(answer.establishment_costs, [
    infra_cost,
    phase_cost,
    answer.founding_total,
  ])
  const totalCosts = totalOf(answer.grand_total_costs, [establishmentCosts, dailyCosts])
  const recordsNet = figureOf(answer.net_profit)
  const isWhole = !answer.omits_costs
  const net = netOf(revenue, totalCosts) ?? figureOf(answer.grand_net_profit)
  const generalEntries: Waiting<DailyRecord>[] = (answer.general_entries ?? []).map(
    ({ kind, amount, date, note }, index) => ({
      id: String(index),
      farm_id: farmId,
      record_date: date ?? '',
      operations_performed: [],
      [kind === 'cost' ? 'costs_amount' : 'total_revenue']: amount,
      extra_data: { is_farm_general: true, general_note: note },
    }),
  )
  return {
    records: answer.total_records ?? 0,
    revenue,
    /** The costs of the daily records alone, and the revenue less these. */
    recordsCosts: figureOf(total_costs),
    recordsNet,
    /** With services and maintenance. */
    dailyCosts,
    establishmentCosts,
    totalCosts,
    /** Also undefined if the profit is hidden, even where revenue and costs are known. */
    netProfit: isWhole && recordsNet !== undefined ? net : undefined,
    /** False if the sums lack hidden costs. Then no net is shown, because it would be too high. */
    isWhole,
    landPrice: amountOf(answer.land_price),
    services: { cost: amountOf(services_cost), items: answer.service_items ?? [] },
    maintenance: { cost: amountOf(maintenance_cost), items: answer.maintenance_items ?? [] },
    phases: { cost: amountOf(phase_cost), items: answer.phase_items ?? [] },
    generalEntries,
  }
}

export type FarmSummary = ReturnType<typeof toFarmSummary>

/** Adds money to the totals of a farm. */
function withAddedMoney(farm: FarmSummary, { revenue, costs, net }: ReturnType<typeof moneyOf>) {
  return {
    ...farm,
    revenue: plus(farm.revenue, revenue),
    recordsCosts: plus(farm.recordsCosts, costs),
    recordsNet: plus(farm.recordsNet, net),
    dailyCosts: plus(farm.dailyCosts, costs),
    totalCosts: plus(farm.totalCosts, costs),
    netProfit: plus(farm.netProfit, net),
  }
}

/** The farm's totals after this phone has added, changed or deleted a daily record. */
function withWaitingMoney(farmId: string, farm: FarmSummary, write: UnseenWrite) {
  const change = moneyChangeOf(write, ({ farm_id }) => farm_id === farmId)
  return {
    ...withAddedMoney(farm, change),
    records: farm.records + change.records,
    generalEntries:
      write.path === '/general-daily-entry'
        ? withWaitingRecord({ farm_id: farmId })(farm.generalEntries, write)
        : farm.generalEntries,
  }
}

/** The totals that an answer lacks are 0, unless they may be hidden. */
const NOTHING_HIDDEN = { total_revenue: 0, total_costs: 0, establishment_costs: 0, net_profit: 0 }

/** Adds the costs and harvests typed into the projects, which the server's sums lack. */
export const withProjectMoney = (
  farm: FarmSummary,
  projects: readonly FarmProject[],
  isCustomer: boolean,
) =>
  projects.reduce(
    (sums, project) => withAddedMoney(sums, moneyOf(withProjectEntries([], [project], isCustomer))),
    farm,
  )

/** A farm's costs and revenue. `visibility` says what may be hidden if an investor reads them. */
export function useFarmSummary(
  farmId: string,
  projects: readonly FarmProject[],
  visibility?: Farm['investor_visibility'],
) {
  const { isReadOnly } = useFarmRights()
  const mayHide = isReadOnly && hidesMoney(visibility, projects)
  const { data, ...reading } = useRecord<FarmSummary>({
    key: ['farm-summary', farmId, mayHide],
    read: async () => {
      const answer = await apiGet<FarmFinanceSummary | null>(`/farm-history/${farmId}/summary`)
      return toFarmSummary(farmId, { ...(!mayHide && NOTHING_HIDDEN), ...answer })
    },
    offlineCopy: { key: `farm_summary:${farmId}`, seconds: WEEK },
    applyWrite: (summary, write) => withWaitingMoney(farmId, summary, write),
  })
  return { ...reading, data: data && withProjectMoney(data, projects, isReadOnly) }
}
