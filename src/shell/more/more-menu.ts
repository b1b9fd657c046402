/*
 * Builds the content of the More screen as plain data from a role, the person's modules and two
 * request counts. Fixed entries are grouped into tool blocks by role, and the check that the route
 * guard uses then removes what this person may not open. The remaining tools and the settings
 * decide which module rows would only repeat them, so the module list is worked out last.
 */
import { ADMIN_ROLES, type ModuleId, type Role } from '@/lib/roles'
import type { IconName } from '@/ui/icon'
import { roleNavigation, tabPath } from '../navigation/role-navigation'
import { mayOpenScreen, type Modules } from '../navigation/route-access'

/**
 * Paths keep the /(app)/ prefix because mayOpenScreen strips exactly that to find the module of a
 * screen.
 */
type Path = `/(app)/${string}`
export type MenuEntry = { icon: IconName; label: string; path: Path; badge?: number }
type MenuBlock = { title: string; rows: MenuEntry[] }
type Counts = { employeeRequests: number; investorRequests: number }

const entry = (icon: IconName, label: string, path: Path): MenuEntry => ({ icon, label, path })

const kpi = entry('trending-up', 'مؤشرات الأداء والتنبيهات', '/(app)/admin-kpi')
const users = entry('shield', 'إدارة المستخدمين', '/(app)/users')
const branches = entry('git-branch', 'إدارة الفروع', '/(app)/branches')
const sections = entry('layers', 'إدارة الأقسام والمحتوى', '/(app)/sections')
const media = entry('image', 'مكتبة الوسائط والملفات', '/(app)/media-library')
const broadcast = entry('send', 'إرسال إشعار جماعي', '/(app)/send-notification')
const subscriptions = entry('credit-card', 'إدارة الاشتراكات', '/(app)/subscriptions')
const openTasks = entry('alert-circle', 'المهام غير المنجزة', '/(app)/admin-pending-tasks')
const staffRequests = entry('message-square', 'طلبات الموظفين', '/(app)/employee-requests')
const clientRequests = entry(
  'inbox',
  'طلبات العملاء / المستثمرين',
  '/(app)/admin-investor-requests',
)
const calendar = entry('calendar', 'التقويم الموحد', '/(app)/calendar')
const auditLog = entry('activity', 'سجل النشاط', '/(app)/audit-log')
const recycleBin = entry('trash-2', 'سلة المحذوفات', '/(app)/recycle-bin')
const emailCenter = entry('send', 'مركز البريد', '/(app)/email-center')
/**
 * Opens the same screen as the media entry, under another label, for roles that don't get that
 * entry.
 */
const farmFiles = entry('image', 'ملفات المزرعة والوسائط', '/(app)/media-library')
const ownRequests = entry('inbox', 'طلباتي', '/(app)/investor-requests')

const notifications = entry('bell', 'الإشعارات', '/(app)/notifications')
const notificationSettings = entry('settings', 'إعدادات الإشعارات', '/(app)/notification-settings')
const emailSettings = entry('mail', 'إعدادات البريد الإلكتروني', '/(app)/email-preferences')
const company = entry('briefcase', 'إعدادات الشركة والفواتير', '/(app)/company-settings')
const templates = entry('copy', 'قوالب العروض', '/(app)/templates')

/** The management tools, inboxes and services of a role. */
function toolsOf(role: Role, counts: Counts): MenuBlock[] {
  // The spread makes a new object, so a count never ends up in the shared constant and from there
  // in a later menu.
  const staffInbox = { ...staffRequests, badge: counts.employeeRequests }
  const clientInbox = { ...clientRequests, badge: counts.investorRequests }
  const inboxes = { title: 'الطلبات', rows: [openTasks, staffInbox, clientInbox] }
  const records = [calendar, auditLog, recycleBin]
  const files = { title: 'الملفات والوسائط', rows: [farmFiles] }

  switch (role) {
    case 'admin':
    case 'super_admin':
      return [
        {
          title: 'إدارة النظام',
          rows: [kpi, users, branches, sections, media, broadcast, subscriptions],
        },
        inboxes,
        {
          title: 'السجلات والأرشيف',
          rows: role === 'super_admin' ? [...records, emailCenter] : records,
        },
      ]
    case 'farm_manager':
      return [
        { title: 'أدوات الإدارة', rows: [kpi, users, branches, media] },
        inboxes,
        { title: 'السجلات والأرشيف', rows: records },
      ]
    case 'branch_manager':
      return [
        files,
        {
          title: 'أدوات الإدارة',
          rows: [kpi, sections, calendar, staffInbox],
        },
      ]
    case 'engineer':
      return [files, { title: 'أدوات الإدارة', rows: [calendar] }]
    case 'field_supervisor':
      return [files, { title: 'أدوات المشرف', rows: [calendar, staffInbox] }]
    case 'client':
    case 'investor':
      return [files, { title: 'خدماتي', rows: [ownRequests] }]
    case 'employee':
      return [files]
    // Roles without a case, such as sales_agent, have no tools, only modules and settings.
    default:
      return []
  }
}

/**
 * Without a role the answer is false, so the company rows stay away until a role is known.
 */
const managesCompany = (role: Role | null) =>
  role !== null && [...ADMIN_ROLES, 'farm_manager'].includes(role)

/** These modules have no row if a tool or setting opens the same screen. */
const openedByTools: ModuleId[] = [
  'employee_requests',
  'notifications',
  'admin_kpi',
  'subscriptions',
  'users',
  'branches',
  'send_notification',
  'my_tasks',
]

/** Everything that a person opens from the More screen. What the guard refuses has no row. */
export function moreMenu(role: Role | null, ownModules: Modules, counts: Counts) {
  // Only modules that did not fit into the bottom tabs arrive here, so a tab gets no second row as
  // a module.
  const { moreModules } = roleNavigation(role, ownModules)
  const mayOpen = (path: Path) => mayOpenScreen(path, role, ownModules)
  // A block that loses every row goes too, so no title stands over an empty list. Screens that
  // belong to no module, such as the calendar, pass the check for every role.
  const tools = (role ? toolsOf(role, counts) : [])
    .map(({ title, rows }) => ({ title, rows: rows.filter(({ path }) => mayOpen(path)) }))
    .filter(({ rows }) => rows.length > 0)
  // Notifications become a setting only when they are no bottom tab. The other rows need no check,
  // as their screens belong to no module.
  const settings = [
    ...(moreModules.some(({ moduleId }) => moduleId === 'notifications') ? [notifications] : []),
    notificationSettings,
    emailSettings,
    ...(managesCompany(role) ? [company, templates] : []),
  ]
  // Comes after the filters, so it holds only paths that the menu really shows. A shown path alone
  // removes no module row: a client's investor_requests is opened by a tool and still keeps its
  // row, because it is not in openedByTools.
  const opened = new Set([...tools.flatMap(({ rows }) => rows), ...settings].map((row) => row.path))
  const modules = moreModules
    .map((tab) => ({ ...entry(tab.icon, tab.label, tabPath(tab)), moduleId: tab.moduleId }))
    .filter(({ moduleId }) => moduleId !== 'ai_assistant')
    // Somebody can have a module that no tool of their role opens: it keeps its row.
    .filter(({ moduleId, path }) => !openedByTools.includes(moduleId) || !opened.has(path))
  // The assistant has its own flag because its row is filtered out above. Without a role the flag
  // is true, since mayOpenScreen refuses nothing then.
  return { modules, tools, settings, hasAssistant: mayOpen('/(app)/ai-assistant') }
}
