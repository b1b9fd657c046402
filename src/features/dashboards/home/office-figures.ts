/*
 * Builds the home figures of the sales agent and the contracts officer by counting rows of
 * customers, offers, contracts and sales opportunities. Small helpers make the filtered count
 * queries, countEach runs them under names, and the results go into kpi slots, a donut and
 * progress bars. Quotes and invoices share the `offers` table and are told apart by `type`, so a
 * query there has to filter on it.
 */
import { PENDING_OFFER_STATUSES } from '@/features/offers'
import { sumOf } from '@/lib/amount'
import { addDays, today } from '@/lib/dates'
import { pagedSelect } from '@/lib/tables'
import { getSupabase } from '@/lib/supabase'
import { HUES } from '@/ui/colors'
import { countEach, countQuery } from './counts'
import { alerting, barsOf, donut, metric, type RoleDashboardKPIs } from './figures'

const { amber, green, paleSlate, red, sky, violet } = HUES

const PENDING_QUOTES = 'offers?filter=pending'
const UNPAID_INVOICES = 'offers?tab=invoice&filter=pending'
const ACTIVE_CONTRACTS = 'contracts?filter=active'

const quotes = (statuses: string[]) =>
  countQuery('offers').eq('type', 'offer').in('status', statuses)
const invoices = () => countQuery('offers').eq('type', 'invoice').neq('status', 'cancelled')
const contracts = (status: string) => countQuery('contracts').eq('status', status)

/** Counts archived invoices too, because their money has come in all the same. */
async function readPaidThisMonth() {
  // The month begins at midnight in the device's time zone and is then written in UTC. At UTC+3, 1
  // May becomes 30 April 21:00Z. Unpaid invoices have no paid_at and so fail the comparison.
  const now = new Date()
  const monthBegan = new Date(now.getFullYear(), now.getMonth()).toISOString()
  const paid = await pagedSelect(() =>
    getSupabase()
      .from('offers')
      .select('total')
      .eq('type', 'invoice')
      .neq('status', 'cancelled')
      .gte('paid_at', monthBegan),
  )
  return sumOf(paid, ({ total }) => total)
}

export async function fetchSalesAgentKPIs(): Promise<RoleDashboardKPIs> {
  // The counts and the sum run side by side. If either fails the whole call rejects, so no partial
  // set of figures is returned.
  const [{ customers, pending, leads, approved, active }, paid] = await Promise.all([
    countEach({
      customers: countQuery('customers'),
      pending: quotes(PENDING_OFFER_STATUSES),
      leads: countQuery('sales_opportunities').eq('status', 'new'),
      approved: quotes(['accepted', 'paid']),
      active: contracts('active'),
    }),
    readPaidThisMonth(),
  ])
  // metric() takes no currency flag, so kpi3 adds it afterwards. The bars are measured against the
  // number of customers: 5 leads beside 20 customers read 5 / 20. Quotes are not a part of the
  // customers, so that bar can pass its total.
  return {
    kpi1: metric('إجمالي العملاء', 'users', green, customers, 'customers'),
    kpi2: metric('عروض معلقة', 'tag', amber, pending, PENDING_QUOTES),
    kpi3: { ...metric('محصّل هذا الشهر', 'dollar-sign', sky, paid), isCurrency: true },
    kpi4: metric('عملاء محتملون', 'user-plus', violet, leads, 'customers'),
    donut: donut('حالة عروض الأسعار', 'إجمالي العروض', [
      ['معلقة', amber, pending],
      ['موافق عليها', green, approved],
    ]),
    progressBars: {
      title: 'خط المبيعات',
      items: barsOf(customers, [
        ['عملاء محتملون', violet, leads],
        ['عروض أسعار', amber, pending + approved],
        ['عقود نشطة', green, active],
      ]),
    },
  }
}

export async function fetchContractsOfficerKPIs(): Promise<RoleDashboardKPIs> {
  // `ending` is a subset of `active`: the same status, with an end date up to 30 days ahead. An
  // active contract whose end date has already passed counts too, but one without an end date does
  // not.
  const { active, ending, pending, unpaid, paid, drafts, completed } = await countEach({
    active: contracts('active'),
    ending: contracts('active').lte('end_date', addDays(today(), 30)),
    pending: quotes(PENDING_OFFER_STATUSES),
    unpaid: invoices().is('paid_at', null),
    paid: invoices().filter('paid_at', 'not.is', null),
    drafts: contracts('draft'),
    completed: contracts('completed'),
  })
  // The card shows all active contracts, while the donut takes out those that end soon: of 7
  // active and 5 ending, the card says 7 and the slice 2. Paid and unpaid split the same invoices
  // by paid_at, so their sum is the right total for both bars.
  return {
    kpi1: metric('عقود نشطة', 'file-text', green, active, ACTIVE_CONTRACTS),
    kpi2: alerting(metric('تنتهي خلال 30 يوم', 'clock', amber, ending, ACTIVE_CONTRACTS)),
    kpi3: metric('عروض معلقة', 'tag', sky, pending, PENDING_QUOTES),
    kpi4: alerting(metric('فواتير غير مدفوعة', 'alert-circle', red, unpaid, UNPAID_INVOICES)),
    donut: donut('حالة العقود', 'إجمالي العقود', [
      ['نشطة', green, active - ending],
      ['مسودة', paleSlate, drafts],
      ['مكتملة', sky, completed],
      ['تنتهي قريباً', amber, ending],
    ]),
    progressBars: {
      title: 'الفواتير والمدفوعات',
      items: barsOf(paid + unpaid, [
        ['فواتير مدفوعة', green, paid],
        ['فواتير معلقة', red, unpaid],
      ]),
    },
  }
}
