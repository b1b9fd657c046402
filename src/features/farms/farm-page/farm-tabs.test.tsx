/*
 * Runs the role filters over the default page configuration and checks what is left for each role.
 * The expectations depend on that configuration, so adding or moving a tab there can change them.
 */
import { DEFAULT_FARM_PAGE_CONFIG } from '../page-config/farm-page-config'
import { farmInfoBlocks, farmTabs } from './farm-tabs'

// Each row lists the missing tabs in the order of the configuration, since `toEqual` compares
// order too. An id that is hidden from a role but absent from the configured list does not appear
// in its row.
test.each([
  ['admin', []],
  ['engineer', []],
  ['employee', ['farm_info', 'employees', 'investor', 'archive', 'finance', 'reports']],
  ['field_supervisor', ['investor', 'farm_sales', 'archive', 'finance']],
  ['investor', ['investor', 'archive', 'finance', 'reports']],
  ['client', ['investor', 'archive', 'finance', 'reports']],
])('%s sees all tabs but %j', (role, hidden) => {
  const all = DEFAULT_FARM_PAGE_CONFIG.manage.staff.map(({ id }) => id)
  const offered = farmTabs(DEFAULT_FARM_PAGE_CONFIG, 'manage', role).map(({ id }) => id)
  expect(all.filter((id) => !offered.includes(id))).toEqual(hidden)
})

test('staff and equipment have tabs of their own, so the information page leaves them out', () => {
  const blocks = farmInfoBlocks(DEFAULT_FARM_PAGE_CONFIG, 'manage', 'admin').map(({ id }) => id)
  expect(blocks).toHaveLength(10)
  expect(blocks).not.toContain('employees')
})
