/*
 * Checks the rules for a project's and a farm's money with small numbers that can be worked out by
 * hand. `moneyOf` builds a project's money from one shared project, and `toFarmSummary` builds a
 * farm's from an answer of the server. Many cases turn on the difference between an amount of 0
 * and a hidden one, which is undefined. `toEqual` ignores undefined properties, so an expected
 * object that lacks a name says that this amount is hidden.
 */
import type { FarmProject } from '@/features/farm-records'
import { type FarmFinanceSummary, toFarmSummary, withProjectMoney } from '../farm-summary'
import { costLines, coverageOf, farmFigures, projectMoney, revenueGroups } from './project-money'

/**
 * A cost of 50, given as text, and a revenue of 80 make a net of 30, on which many of the cases
 * below rest.
 */
const project = { id: 'p', data: { direct_cost: '50', revenues: [{ amount: 80 }] } }
/**
 * `fields` replace those of the project whole, so passing `data` drops both the cost and the
 * revenue. Without `summary` the project has no records.
 */
const moneyOf = (fields: object, summary?: object, isInvestor = false) =>
  projectMoney(
    { ...project, ...fields } as unknown as FarmProject,
    summary && { project_id: 'p', ...summary },
    isInvestor,
  )

// One net above the capital, one within it and one below 0, where nothing is covered and the loss
// is given as a positive amount.
test.each([
  [600, { covered: 500, remaining: 0, profit: 100, loss: 0 }],
  [300, { covered: 300, remaining: 200, profit: 0, loss: 0 }],
  [-100, { covered: 0, remaining: 500, profit: 0, loss: 100 }],
])('a net of %d against a capital of 500', (net, coverage) => {
  expect(coverageOf(500, net)).toEqual(coverage)
})

test('a project has the same money in every view', () => {
  expect(moneyOf({}).money.net).toBe(30)
  // The recorded revenue of 200 stands in place of the 80 in the data, while the cost stays 50
  // because the records add 0: 200 - 50 = 150.
  expect(moneyOf({}, { records_count: 1, total_costs: 0, total_revenue: 200 })).toMatchObject({
    hasMoneyInData: true,
    money: { costs: 50, revenue: 200, net: 150 },
  })
})

test('an amount that a project hides is missing for investors only, and so is its net', () => {
  const hidden = { show_costs_to_investor: false }
  expect(moneyOf(hidden, undefined, true).money).toEqual({ revenue: 80 })
  expect(moneyOf(hidden).money.net).toBe(30)
  const earns = (isInvestor: boolean) =>
    revenueGroups(moneyOf({ show_revenue_to_investor: false }, undefined, isInvestor), () => null)
  // A name of null falls back to the general label. For the investor there is no group at all,
  // rather than one of 0.
  expect([earns(false), earns(true)]).toEqual([[{ label: 'إيرادات', amount: 80 }], []])
  // An amount that is missing without being hidden is 0.
  expect(moneyOf({ data: {} }, { records_count: 2, total_revenue: 9 }, true).money.net).toBe(9)
  expect(moneyOf({ show_profit_to_investor: false }, undefined, true).money).toEqual({
    costs: 50,
    revenue: 80,
  })
})

/**
 * Establishment costs of 0 give way to their parts, 100 + 200 = 300, without the land's 50. Daily
 * costs are 100 + 50 = 150, so a revenue of 1000 leaves 550.
 */
const costs = {
  establishment_costs: 0,
  infra_cost: 100,
  phase_cost: '200',
  land_price: 50,
  total_costs: 100,
  services_cost: 50,
}

// Each row holds a name, the server's answer, the expected figures and the farm's own net.
test.each<[string, FarmFinanceSummary, object, number | undefined]>([
  [
    'missing totals are the sums of their parts, without the land',
    { ...costs, total_revenue: 1000, net_profit: 900 },
    { establishmentCosts: 300, dailyCosts: 150, revenue: 1000, netProfit: 550 },
    550,
  ],
  [
    'a hidden profit is not worked out',
    { ...costs, total_revenue: 1000 },
    { establishmentCosts: 300, dailyCosts: 150, revenue: 1000 },
    undefined,
  ],
  [
    'hidden costs are not 0',
    { total_revenue: 1000, net_profit: 900, grand_net_profit: 550 },
    { revenue: 1000 },
    550,
  ],
])('%s', (_, answer, figures, net) => {
  const farm = toFarmSummary('f', answer)
  expect(farmFigures(farm)).toEqual(figures)
  expect(farm.netProfit).toBe(net)
})

test('the sums of projects show nothing that the farm or one of them hides', () => {
  const farm = toFarmSummary('f', { ...costs, net_profit: 0 })
  // The answer has no total revenue, so revenue stays hidden although the project has 80. Daily
  // costs are the project's 50, not the farm's 150.
  expect(farmFigures(farm, [moneyOf({})])).toEqual({ establishmentCosts: 300, dailyCosts: 50 })
  const hiding = moneyOf({ show_costs_to_investor: false }, undefined, true)
  // One hidden part makes the whole sum undefined, since a sum of the rest would pass for the
  // total.
  expect(farmFigures(farm, [moneyOf({}), hiding]).dailyCosts).toBeUndefined()
})

test('a farm’s money includes what was typed into its projects, except what one of them hides', () => {
  const data = { direct_cost: '50', production_entries: [{ quantity: 4, price: '20' }] }
  const crop = { ...project, name: 'خس', data } as unknown as FarmProject
  const farm = toFarmSummary('f', { total_revenue: 900, total_costs: 200, net_profit: 700 })
  // The entry adds 4 × 20 = 80 to the revenue of 900, and the direct cost adds 50 to the 200, so
  // the net is 980 - 250 = 730.
  expect(withProjectMoney(farm, [crop], false)).toMatchObject({
    revenue: 980,
    recordsCosts: 250,
    recordsNet: 730,
    totalCosts: 250,
    netProfit: 730,
  })
  const hiding = { ...crop, show_costs_to_investor: false, show_revenue_to_investor: false }
  expect(withProjectMoney(farm, [hiding], true)).toEqual(farm)

  // Two fields of the same name have a line each.
  const fields = [moneyOf({ name: 'خس' }), moneyOf({ name: 'خس' }, { total_costs: 30 })]
  // The second field has 50 typed in and 30 from records. Lines merged by name would give a single
  // 130.
  expect(costLines(farm, fields).map(({ amount }) => amount)).toEqual([50, 80])
  // A farm that hides its projects from the reader shows no part of their sum.
  expect(costLines({ ...farm, generalEntries: [{ costs_amount: 7 } as never] }, [])).toEqual([])
})

test('no net is shown with sums that leave out a hidden phase', () => {
  const sums = { total_revenue: 900, daily_total_costs: 100, establishment_costs: 200 }
  const farm = toFarmSummary('farm', { ...sums, net_profit: 800, omits_costs: true })
  // All the sums are known here, but `omits_costs` marks them as incomplete, so both nets are
  // withheld.
  expect([farmFigures(farm).netProfit, farm.netProfit]).toEqual([undefined, undefined])
})
