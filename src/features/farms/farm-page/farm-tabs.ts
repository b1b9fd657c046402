/*
 * Decides which tabs and which information blocks a role gets on a farm's page. Both functions
 * take a list from the page configuration and drop ids from it: tabs by role, blocks by a fixed
 * list.
 */
import { farmRights, type FarmType } from '@/features/farm-records'
import {
  type FarmPageConfig,
  getOverviewBlocksForRole,
  getTabsForRole,
} from '../page-config/farm-page-config'

const HIDDEN_FROM_EMPLOYEE = [
  'finance',
  'investor',
  'reports',
  'archive',
  'livestock',
  'employees',
  'farm_info',
]
const HIDDEN_FROM_SUPERVISOR = ['finance', 'investor', 'archive', 'farm_sales']
const HIDDEN_FROM_INVESTOR = ['finance', 'archive', 'reports', 'investor']

/**
 * The two named roles are matched first; any other role, null included, is judged by `isReadOnly`,
 * and one that can write has nothing hidden.
 */
function hiddenFrom(role: string | null) {
  if (role === 'employee') return HIDDEN_FROM_EMPLOYEE
  if (role === 'field_supervisor') return HIDDEN_FROM_SUPERVISOR
  return farmRights(role).isReadOnly ? HIDDEN_FROM_INVESTOR : []
}

/** The staff's tabs of a farm's page, which investors get too, without those hidden from the role. */
export function farmTabs(config: FarmPageConfig, type: FarmType, role: string | null) {
  const hidden = hiddenFrom(role)
  return getTabsForRole(config, type, false).filter(({ id }) => !hidden.includes(id))
}

const HAVE_TABS_OF_THEIR_OWN = ['employees', 'farm_equipment']

/**
 * Unlike `farmTabs`, this passes the read-only flag on, so the configuration can offer such roles
 * different blocks.
 */
export const farmInfoBlocks = (config: FarmPageConfig, type: FarmType, role: string | null) =>
  getOverviewBlocksForRole(config, type, farmRights(role).isReadOnly).filter(
    ({ id }) => !HAVE_TABS_OF_THEIR_OWN.includes(id),
  )
