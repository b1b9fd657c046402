/*
 * Checks the More menu as plain data, without rendering a screen: which module rows, tool blocks
 * and settings moreMenu returns for a role, with or without a list of the person's own modules.
 * Small helpers turn the result into short strings, so that one table row can describe the menu of
 * a role.
 */
import { defaultModules, type Role } from '@/lib/roles'
import { moreMenu } from './more-menu'

const none = { employeeRequests: 0, investorRequests: 0 }

const menuOf = (role: Role | null, modules?: string[]) => moreMenu(role, modules, none)

const moduleIds = (role: Role | null, modules?: string[]) =>
  menuOf(role, modules)
    .modules.map((row) => row.moduleId)
    .join(' ')

test('each role finds its modules, tools and settings', () => {
  const manager = 'sales services tasks assets offers reports'
  // Each tools string holds the block titles with their row counts: the final 4 of a super_admin
  // is the three records plus the email centre.
  const cases: [Role | null, modules: string, tools: string, settings: number][] = [
    ['admin', manager, 'إدارة النظام 7، الطلبات 3، السجلات والأرشيف 3', 5],
    ['super_admin', manager, 'إدارة النظام 7، الطلبات 3، السجلات والأرشيف 4', 5],
    ['farm_manager', manager, 'أدوات الإدارة 4، الطلبات 3، السجلات والأرشيف 3', 5],
    ['branch_manager', 'tasks assets reports', 'الملفات والوسائط 1، أدوات الإدارة 4', 3],
    ['engineer', 'farms services', 'الملفات والوسائط 1، أدوات الإدارة 1', 3],
    ['field_supervisor', 'farms tasks', 'الملفات والوسائط 1، أدوات المشرف 2', 3],
    ['employee', '', 'الملفات والوسائط 1', 3],
    ['sales_agent', '', '', 2],
    ['contracts_officer', '', '', 2],
    ['client', 'investor_requests contracts', 'الملفات والوسائط 1، خدماتي 1', 3],
    ['investor', 'contracts', 'الملفات والوسائط 1، خدماتي 1', 3],
    [null, '', '', 2],
  ]
  for (const [role, modules, tools, settings] of cases) {
    const menu = menuOf(role)
    const titles = menu.tools.map(({ title, rows }) => `${title} ${rows.length}`).join('، ')
    expect([role, moduleIds(role), titles, menu.settings.length]).toEqual([
      role,
      modules,
      tools,
      settings,
    ])
  }
})

test('a module that one person was given has a row, unless a tab, tool or setting opens it', () => {
  // These five fill the employee's bottom tabs when they come first. Of the other three,
  // notifications has no row because a setting opens it, while users keeps its row because no
  // employee tool does.
  const own = ['employee_dashboard', 'my_tasks', 'assets', 'my_requests', 'employee_calendar']
  expect(moduleIds('employee', [...own, 'farms', 'users', 'notifications'])).toBe('farms users')
  // Now farms and users take two of the five tabs, which pushes the last two modules into the
  // list.
  expect(moduleIds('employee', ['farms', 'users', ...own])).toBe('my_requests employee_calendar')
})

test('what the role’s configuration hides has no row', () => {
  const hidden = ['users', 'branches', 'admin_kpi', 'employee_requests', 'ai_assistant']
  const shown = defaultModules('admin').filter((id) => !hidden.includes(id))
  const paths = (modules?: string[]) =>
    menuOf('admin', modules).tools.flatMap(({ rows }) => rows.map(({ path }) => path))

  // The result follows the order of the tool rows, not that of the hidden list.
  expect(paths().filter((path) => !paths(shown).includes(path))).toEqual(
    ['admin-kpi', 'users', 'branches', 'employee-requests'].map((name) => `/(app)/${name}`),
  )
  expect([menuOf('admin').hasAssistant, menuOf('admin', shown).hasAssistant]).toEqual([true, false])
})
