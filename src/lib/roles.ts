/** The roles that a signed-in person can have, with the label that people read. */
export const ROLE_LABELS = {
  admin: 'مدير',
  super_admin: 'مدير',
  branch_manager: 'مدير',
  farm_manager: 'مدير مزرعة',
  engineer: 'مدير مزرعة',
  field_supervisor: 'مشرف',
  employee: 'موظف',
  sales_agent: 'موظف',
  contracts_officer: 'موظف',
  investor: 'عميل / مستثمر',
  client: 'عميل / مستثمر',
} as const

export type Role = keyof typeof ROLE_LABELS

/** The roles that manage: create, edit, archive, configure. */
export const ADMIN_LIKE_ROLES = ['admin', 'super_admin', 'branch_manager', 'farm_manager'] as const
export const ADMIN_ROLES = ['admin', 'super_admin'] as const
/** The roles of people in the register of customers. */
export const CUSTOMER_ROLES: readonly Role[] = ['investor', 'client']
/** Those who plan work; in the database `may_plan()`. */
export const PLANNER_ROLES: readonly Role[] = [...ADMIN_LIKE_ROLES, 'field_supervisor']
/** Those who write contracts, offers and sales; in the database `sees_all_farms()`. */
export const OFFICE_ROLES: readonly Role[] = [
  ...ADMIN_LIKE_ROLES,
  'sales_agent',
  'contracts_officer',
]
/** The roles that the farm manager of a subscriber company can give, and send messages to. */
export const SUBSCRIBER_ROLES: readonly Role[] = [
  'field_supervisor',
  'employee',
  'client',
  'farm_manager',
]

/** The roles offered to a login account when it is created or edited. */
export const ACTIVE_ROLES = [
  'admin',
  'farm_manager',
  'field_supervisor',
  'employee',
  'client',
] as const

/** The groups of screens that roles and persons can be given, in the order of the editors. */
export const MODULE_LABELS = {
  users: 'إدارة المستخدمين',
  dashboard: 'لوحة التحكم',
  employee_dashboard: 'لوحة الموظف',
  farms: 'المزارع والمشاريع',
  services: 'الخدمات الزراعية',
  tasks: 'المهام العامة',
  branches: 'الفروع',
  employees: 'الموظفون',
  customers: 'العملاء / المستثمرون',
  contracts: 'العقود والاتفاقيات',
  sales: 'المبيعات والمتابعة',
  assets: 'الأصول والمعدات',
  offers: 'العروض والفواتير',
  reports: 'التقارير',
  notifications: 'الإشعارات',
  ai_assistant: 'مساعد ترفيو الذكي',
  my_tasks: 'مهامي',
  employee_calendar: 'تقويمي',
  investor_farms: 'مزارعي',
  investor_requests: 'طلباتي',
  investor_assets: 'أصولي ومعداتي',
  my_farms: 'مزارعي',
  admin_kpi: 'مؤشرات الأداء',
  my_requests: 'طلباتي',
  employee_requests: 'طلبات الموظفين',
  subscriptions: 'إدارة الاشتراكات',
  send_notification: 'إرسال إشعار',
} as const

export type ModuleId = keyof typeof MODULE_LABELS

const managerModules: readonly ModuleId[] = [
  'dashboard',
  'farms',
  'employees',
  'customers',
  'contracts',
  'sales',
  'services',
  'tasks',
  'assets',
  'offers',
  'reports',
  'admin_kpi',
  'employee_requests',
  'notifications',
]

const administratorModules: readonly ModuleId[] = [
  ...managerModules,
  'users',
  'branches',
  'subscriptions',
  'send_notification',
  'ai_assistant',
]

const customerModules: readonly ModuleId[] = [
  'dashboard',
  'investor_farms',
  'investor_assets',
  'investor_requests',
  'contracts',
  'notifications',
  'ai_assistant',
]

/** Each role's modules by default, in the order of its tabs. The first decides where the app opens. */
export const ROLE_MODULES: Record<Role, readonly ModuleId[]> = {
  admin: administratorModules,
  super_admin: administratorModules,
  farm_manager: [...managerModules, 'branches', 'users', 'ai_assistant'],
  branch_manager: [
    'dashboard',
    'farms',
    'employees',
    'customers',
    'services',
    'tasks',
    'assets',
    'admin_kpi',
    'employee_requests',
    'reports',
    'notifications',
    'ai_assistant',
  ],
  engineer: [
    'my_farms',
    'employee_dashboard',
    'my_tasks',
    'assets',
    'employee_calendar',
    'farms',
    'services',
    'notifications',
    'ai_assistant',
  ],
  field_supervisor: [
    'employee_dashboard',
    'my_tasks',
    'assets',
    'my_requests',
    'employee_calendar',
    'farms',
    'tasks',
    'employee_requests',
    'notifications',
    'ai_assistant',
  ],
  employee: [
    'employee_dashboard',
    'my_tasks',
    'assets',
    'my_requests',
    'employee_calendar',
    'notifications',
    'ai_assistant',
  ],
  sales_agent: ['dashboard', 'customers', 'sales', 'offers', 'notifications', 'ai_assistant'],
  contracts_officer: ['contracts', 'offers', 'customers', 'notifications', 'ai_assistant'],
  client: customerModules,
  investor: customerModules,
}

/** A role as it is stored: possibly missing, possibly one that this version does not know. */
export type StoredRole = string | null | undefined

/** The role's default modules; none for a role that is missing or unknown. */
export function defaultModules(role: StoredRole): readonly ModuleId[] {
  return role && Object.hasOwn(ROLE_MODULES, role) ? ROLE_MODULES[role as Role] : []
}

export const isAdminRole = (role: StoredRole) => ADMIN_ROLES.some((admin) => admin === role)

export const isAdminLike = (role: StoredRole) =>
  ADMIN_LIKE_ROLES.some((manager) => manager === role)

export const isCustomerRole = (role: StoredRole) =>
  CUSTOMER_ROLES.some((customer) => customer === role)

/**
 * Whether somebody may add, change, reset or delete a login account of this role, or give the role.
 * Setting a password makes it possible to sign in as that person, so only administrators manage
 * administrators.
 */
export function mayManageAccount(ownRole: StoredRole, role: StoredRole) {
  // This role can open other companies.
  if (role === 'super_admin') return ownRole === role
  return isAdminRole(role) ? isAdminRole(ownRole) : isAdminLike(ownRole)
}

/** Looks at the role's defaults alone, never at what was configured for a person or a role. */
export function hasModuleAccess(role: StoredRole, moduleId: string) {
  return (defaultModules(role) as readonly string[]).includes(moduleId)
}
