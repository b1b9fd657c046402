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

/** What the farm hides from an investor is missing. */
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
  /** Revenue less all costs, for a reader who is not given both. */
  grand_net_profit?: Amount
  /** The sums leave out costs that are kept from the reader. */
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

/** The server's own total; where that says nothing, the sum of the parts that it sent. */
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
    netProfit: isWhole && recordsNet !== undefined ? net : undefined,
    /** False where the sums lack costs: a net made of them is too high, the true one fits no sum. */
    isWhole,
    landPrice: amountOf(answer.land_price),
    services: { cost: amountOf(services_cost), items: answer.service_items ?? [] },
    maintenance: { cost: amountOf(maintenance_cost), items: answer.maintenance_items ?? [] },
    phases: { cost: amountOf(phase_cost), items: answer.phase_items ?? [] },
    generalEntries,
  }
}

export type FarmSummary = ReturnType<typeof toFarmSummary>

/** The farm with money that its totals lack. */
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

/** A cost or a sale of this phone counts at once, here as in the sums of its project. */
function withWaitingMoney(farmId: string, farm: FarmSummary, write: UnseenWrite) {
  const gains = moneyChangeOf(write, ({ farm_id }) => farm_id === farmId)
  return {
    ...withAddedMoney(farm, gains),
    records: farm.records + gains.records,
    generalEntries:
      write.path === '/general-daily-entry'
        ? withWaitingRecord({ farm_id: farmId })(farm.generalEntries, write)
        : farm.generalEntries,
  }
}

/** A total that the answer lacks, unless it may be hidden. */
const NOTHING_HIDDEN = { total_revenue: 0, total_costs: 0, establishment_costs: 0, net_profit: 0 }

/** The server's sums are those of the daily records. What was typed into the projects counts too. */
export const withProjectMoney = (
  farm: FarmSummary,
  projects: readonly FarmProject[],
  isCustomer: boolean,
) =>
  projects.reduce(
    (sums, project) => withAddedMoney(sums, moneyOf(withProjectEntries([], [project], isCustomer))),
    farm,
  )

/** All that a farm has cost and brought in, as far as its investor's `visibility` shows it to them. */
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
