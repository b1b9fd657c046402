/*
 * Tests the navigation rules without rendering: where a role lands, where the guard sends a
 * person, how modules split between tabs and the More list, and how own lists and the stored
 * configuration combine with the role's defaults. Many expected values rest on the role table in
 * the roles library, so a change there can change them.
 */
import { MODULE_LABELS, ROLE_MODULES, type Role } from '@/lib/roles'
import { entryRoute, getRoleDefaultRoute } from './landing-routes'
import { roleNavigation } from './role-navigation'
import { redirectFrom } from './route-access'
import { withRoleDefaults } from './user-modules'
import { configuredModules } from './user-nav-config'
import { mergeRoleModules } from './user-nav-config-editor'

const roles = Object.keys(ROLE_MODULES) as Role[]

test('everybody lands on a screen of their own, and the guard lets them stay there', () => {
  // Only roles that don't start at the dashboard are listed. An engineer's first module, my_farms,
  // is no entry landing route, so signing in leads to the notifications while support mode begins
  // at my-farms.
  const special: Partial<Record<Role, [entry: string, own: string]>> = {
    contracts_officer: ['contracts', 'contracts'],
    engineer: ['notifications', 'my-farms'],
    field_supervisor: ['notifications', 'employee-dashboard'],
    employee: ['notifications', 'employee-dashboard'],
  }
  for (const role of roles) {
    const [entry, own] = special[role] ?? ['dashboard', 'dashboard']
    expect([role, entryRoute(role), getRoleDefaultRoute(role)]).toEqual([
      role,
      `/(app)/${entry}`,
      `/(app)/${own}`,
    ])
    // Null and an empty list both mean the role's defaults.
    expect(redirectFrom(entry, role, null)).toBeNull()
    expect(redirectFrom(own, role, [])).toBeNull()
  }
  expect(entryRoute('stranger')).toBe('/(app)/notifications')
})

test('a screen of another module leads home, or to the notifications when home is closed too', () => {
  // The name constructor must count as an unknown screen and not find an inherited property of the
  // lookup object. With customers alone, a sales_agent is refused at sales and at the dashboard
  // too, so only the notifications are left.
  const cases: [
    screen: string,
    role: string | null,
    modules: string[] | null,
    to: string | null,
  ][] = [
    ['admin-kpi', 'sales_agent', null, 'dashboard'],
    ['subscriptions', 'farm_manager', null, 'dashboard'],
    ['profile', 'sales_agent', null, null],
    ['calendar', 'client', null, null],
    ['constructor', 'client', null, null],
    ['farms', 'employee', ['employee_dashboard', 'farms'], null],
    ['sales', 'sales_agent', ['customers'], 'notifications'],
    ['notifications', 'sales_agent', ['customers'], null],
    ['dashboard', 'stranger', null, 'notifications'],
    ['dashboard', null, null, null],
  ]
  for (const [screen, role, modules, to] of cases) {
    expect([screen, redirectFrom(screen, role, modules)]).toEqual([screen, to && `/(app)/${to}`])
  }
})

const split = (role: string | null, modules?: string[]) => {
  const { bottomTabs, moreModules } = roleNavigation(role, modules)
  return [bottomTabs, moreModules].map((tabs) => tabs.map((tab) => tab.moduleId).join(' '))
}

test('modules split into bottom tabs and a More list that ends with the assistant', () => {
  expect(split('client')).toEqual([
    'dashboard investor_farms investor_assets',
    'investor_requests contracts notifications ai_assistant',
  ])
  expect(split('sales_agent', [])).toEqual([
    'dashboard customers sales offers notifications',
    'ai_assistant',
  ])
  // The unknown calendar is dropped, the repeated farms counts once, and the assistant moves to
  // the More list.
  expect(split('employee', ['ai_assistant', 'calendar', 'farms', 'farms'])).toEqual([
    'farms',
    'ai_assistant',
  ])
  expect(split('stranger')).toEqual(['', 'ai_assistant'])
  expect(split(null)).toEqual(['', ''])
})

test("a person's own list orders and adds modules but takes none of the role's away", () => {
  const modules = withRoleDefaults(['dashboard', 'farms', 'sales'], 'farm_manager')
  // The first three keep the person's order; the role's missing modules follow in the role's own
  // order.
  expect(modules.slice(0, 5)).toEqual(['dashboard', 'farms', 'sales', 'employees', 'customers'])
  expect(new Set(modules)).toEqual(new Set(ROLE_MODULES.farm_manager))
})

test('a configured role shows its visible modules, then the defaults that are not configured', () => {
  // An entry without a visible flag counts as hidden. Sales and reports are mentioned, so they are
  // not added again as defaults; employees is the first default that is.
  const config = {
    farm_manager: [
      { id: 'farms', visible: true },
      { id: 'dashboard', visible: true },
      { id: 'sales', visible: false },
      { id: 'reports' },
    ],
    client: [],
  }
  const modules = configuredModules(config, 'farm_manager')!
  expect(modules.slice(0, 3)).toEqual(['farms', 'dashboard', 'employees'])
  expect(modules).not.toContain('sales')
  expect(modules).not.toContain('reports')
  // An empty list and a missing role both give null, which readers take as the role's defaults.
  expect(configuredModules(config, 'client')).toBeNull()
  expect(configuredModules(config, 'employee')).toBeNull()
})

test('the editor begins with what a role has, and lists every other module as hidden', () => {
  for (const role of roles) {
    // Storing the untouched editor list must not change what a role sees.
    const untouched = { [role]: mergeRoleModules({}, role) }
    expect(configuredModules(untouched, role)).toEqual(ROLE_MODULES[role])
  }
  const stored = [{ id: 'users', visible: true }]
  const [first, ...rest] = mergeRoleModules({ client: stored }, 'client')
  expect([first]).toEqual(stored)
  // One less, because the stored users entry is not repeated.
  expect(rest).toHaveLength(Object.keys(MODULE_LABELS).length - 1)
  expect(rest.some(({ visible }) => visible)).toBe(false)
})
