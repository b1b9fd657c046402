/*
 * Computes the numbers that sum up the sales lists. `computeSalesFigures` hands the lists to one
 * function per group of figures and merges the results into one flat object. Opportunities feed
 * both the revenue and the CRM figures; manual sales count in the first and are left out of the
 * second. Contract payments stay apart by currency and are not added to the revenue.
 */
import type { Contract } from '@/features/contracts'
import type { Offer } from '@/features/offers'
import { cappedPercent, roundMoney, sumOf, wholePercent } from '@/lib/amount'
import { DEFAULT_CURRENCY } from '@/lib/currencies'
import { addMonths, dayOf, monthOf, today } from '@/lib/dates'
import { isManualSale, isOpen, type SalesOpportunity } from './opportunity'

export type SalesContractRow = Pick<
  Contract,
  | 'id'
  | 'contract_number'
  | 'title'
  | 'type'
  | 'status'
  | 'value'
  | 'currency'
  | 'start_date'
  | 'created_at'
  | 'client_name'
> & { farm_name?: string | null; paid_amount?: number }

export type SalesOfferRow = Pick<
  Offer,
  'id' | 'offer_number' | 'type' | 'status' | 'total' | 'valid_until' | 'client_name' | 'created_at'
>

const money = <Row>(rows: readonly Row[], amount: (row: Row) => unknown) =>
  roundMoney(sumOf(rows, amount))

/** Revenue from won opportunities, manual sales and paid offers, by the month of creation. */
function revenueFigures(opportunities: SalesOpportunity[], offers: SalesOfferRow[]) {
  // A manual sale counts whatever its status, a CRM opportunity once it is won. The month is taken
  // from a `Date` and not from the text, so that a UTC time near midnight falls in the right local
  // month.
  const earned = [
    ...opportunities
      .filter((one) => one.status === 'won' || isManualSale(one))
      .map(({ created_at, estimated_value }) => ({ created_at, amount: estimated_value })),
    ...offers
      .filter(({ status }) => status === 'paid')
      .map(({ created_at, total }) => ({ created_at, amount: total })),
  ].map(({ created_at, amount }) => ({ month: monthOf(dayOf(new Date(created_at))), amount }))
  // Rows of another month yield false, which adds nothing to the sum.
  const earnedIn = (wanted: string) =>
    money(earned, ({ month, amount }) => month === wanted && amount)
  const thisMonthRevenue = earnedIn(monthOf(today()))
  const lastMonthRevenue = earnedIn(addMonths(monthOf(today()), -1))
  // With 700 this month and 800 last month the trend is -12 and `reached` is 88.
  return {
    thisMonthRevenue,
    lastMonthRevenue,
    totalRevenue: money(earned, ({ amount }) => amount),
    monthTrend: wholePercent(roundMoney(thisMonthRevenue - lastMonthRevenue), lastMonthRevenue),
    /** This month's revenue as a percentage of last month's, 100 at most. */
    reached: cappedPercent(thisMonthRevenue, lastMonthRevenue),
  }
}

function crmFigures(opportunities: SalesOpportunity[]) {
  const crm = opportunities.filter((one) => !isManualSale(one))
  const open = crm.filter(isOpen)
  // What is not open counts as closed, lost deals included. This is the base of the win rate: 2
  // won of 3 closed gives 67.
  const closedCrm = crm.length - open.length
  return {
    openCrm: open.length,
    closedCrm,
    wonRate: wholePercent(crm.filter(({ status }) => status === 'won').length, closedCrm),
    crmPipeline: money(open, ({ estimated_value }) => estimated_value),
  }
}

function offerFigures(offers: SalesOfferRow[]) {
  const pending = offers.filter(({ status }) => status === 'sent' || status === 'under_review')
  return { pendingOffers: pending.length, pendingOffersValue: money(pending, ({ total }) => total) }
}

/** Paid installments have a sum per currency. `revenueFigures` leaves them out, as it is in dollars. */
function contractFigures(contracts: SalesContractRow[]) {
  const codeOf = ({ currency }: SalesContractRow) => currency || DEFAULT_CURRENCY
  // The paid sum ignores the contract's status, so payments on a cancelled contract still count.
  // Currencies keep the order in which they first appear, and those without payments are dropped.
  return {
    contractsActive: contracts.filter(({ status }) => status === 'active').length,
    contractRevenueByCcy: [...new Set(contracts.map(codeOf))]
      .map((code) => ({
        code,
        paid: sumOf(contracts, (one) => codeOf(one) === code && one.paid_amount),
      }))
      .filter(({ paid }) => paid > 0),
  }
}

/**
 * An absent list is one that could not be read, while an empty one is a real answer: `[]` is
 * truthy, so its figures are computed and come out as 0.
 */
export type SalesLists = {
  opportunities?: SalesOpportunity[]
  contracts?: SalesContractRow[]
  offers?: SalesOfferRow[]
}

/** Leaves out the figures whose lists could not be read. */
export const computeSalesFigures = ({ opportunities, contracts, offers }: SalesLists) => ({
  ...(opportunities && offers && revenueFigures(opportunities, offers)),
  ...(opportunities && crmFigures(opportunities)),
  ...(offers && offerFigures(offers)),
  ...(contracts && contractFigures(contracts)),
  records:
    opportunities && contracts && offers && opportunities.length + contracts.length + offers.length,
})

/**
 * Spreading an absent group adds no keys, so the figures of a group are optional here and a reader
 * has to handle their absence.
 */
export type SalesFigures = ReturnType<typeof computeSalesFigures>
