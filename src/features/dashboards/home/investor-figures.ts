import { type InvestorDashboard, sumKnown } from '@/features/investor-portal'
import { getSupabase } from '@/lib/supabase'
import { answerOf } from '@/lib/tables/answer-of'
import { HUES } from '@/ui/colors'
import { countEach, countQuery } from './counts'
import { alerting, metric, type RoleDashboardKPIs } from './figures'

const { amber, green, sky, violet } = HUES

type Account = { id: string; email?: string }

/** The id of an account's customer. Never found by name, because two customers may share one. */
async function resolveInvestorCustomerKPI(account: Account): Promise<string | undefined> {
  const customers = () =>
    getSupabase().from('customers').select('id, email').is('archived_at', null)
  const linked = await answerOf(customers().eq('user_id', account.id).limit(1))
  const email = account.email?.trim().toLowerCase()
  if (linked.data[0] || !email) return linked.data[0]?.id
  // Compared again, because in the filter an underscore stands for any character.
  const alike = await answerOf(customers().is('user_id', null).ilike('email', email))
  return alike.data.find((customer) => customer.email.toLowerCase() === email)?.id
}

/** The only figure of an investor that is not in their portfolio. */
export async function fetchInvestorKPIs(account: Account): Promise<RoleDashboardKPIs> {
  const customerId = await resolveInvestorCustomerKPI(account)
  const { active } = customerId
    ? await countEach({
        active: countQuery('contracts').eq('client_id', customerId).eq('status', 'active'),
      })
    : { active: 0 }
  return { kpi2: metric('عقودي الفعالة', 'file-text', sky, active, 'contracts?filter=active') }
}

export function portfolioFigures(portfolio: InvestorDashboard): RoleDashboardKPIs {
  const { totalFarms, farms, pendingRequests } = portfolio
  const projects = sumKnown(farms, ({ activeProjects }) => activeProjects)
  return {
    kpi1: metric('مزارعي', 'map', green, totalFarms, 'investor-farms'),
    ...(projects !== null && {
      kpi3: metric('مشاريع نشطة', 'layers', violet, projects, 'investor-farms'),
    }),
    kpi4: alerting(metric('طلبات معلقة', 'inbox', amber, pendingRequests, 'investor-requests')),
  }
}
