import type { Option } from '@/lib/labels'
import { type Role, SUBSCRIBER_ROLES } from '@/lib/roles'

type Target = 'all' | 'role' | 'user' | 'email'

/** Who gets a message. `chosen` is the role, or the accounts or addresses in the order chosen. */
export type Recipients = {
  target: Target
  chosen: readonly Option[]
  /** An address that is typed, but not added to `chosen` yet. */
  typed?: string
}

export const EVERYBODY: Recipients = { target: 'all', chosen: [] }

export const isComplete = ({ target, chosen }: Recipients) => target === 'all' || chosen.length > 0

/** Adds the typed address to `chosen`, unless it is there already. Null if it is not valid. */
export function withTypedAddress({ target, chosen, typed = '' }: Recipients): Recipients | null {
  const address = typed.trim()
  if (!address || chosen.some(({ value }) => value === address)) return { target, chosen }
  if (!isValidEmail(address)) return null
  return { target, chosen: [...chosen, { value: address, label: address }] }
}

const WORDS = {
  all: { none: 'كل المستخدمين', many: '' },
  role: { none: 'اختر فئة...', many: 'فئة' },
  user: { none: 'اختر مستخدماً...', many: 'مستخدم' },
  email: { none: 'أدخل بريداً...', many: 'بريد إلكتروني' },
}

export const targetLabel = ({ target, chosen }: Recipients) =>
  chosen.length > 1
    ? `${chosen.length} ${WORDS[target].many}`
    : (chosen[0]?.label ?? WORDS[target].none)

/** In the order in which a broadcast offers them. */
const ROLE_GROUPS = {
  admin: 'مديرون',
  super_admin: 'مديرون رئيسيون',
  farm_manager: 'مديرو مزارع',
  field_supervisor: 'مشرفون ميدانيون',
  employee: 'موظفون',
  client: 'عملاء / مستثمرون',
  // No new login gets this role.
  investor: 'عملاء / مستثمرون (حسابات قديمة)',
  sales_agent: 'مبيعات',
  contracts_officer: 'موظفو العقود',
  engineer: 'مهندسون',
}

type RoleGroup = keyof typeof ROLE_GROUPS

const groups = (roles: readonly RoleGroup[]): Option[] =>
  roles.map((value) => ({ value, label: ROLE_GROUPS[value] }))

/** The farm manager of a subscriber company may broadcast to fewer roles than anybody else. */
export function broadcastRoles(role: Role | null | undefined, subscriptionId?: string | null) {
  const all = Object.keys(ROLE_GROUPS) as RoleGroup[]
  const isSubscribersManager = role === 'farm_manager' && subscriptionId
  return groups(
    isSubscribersManager ? all.filter((group) => SUBSCRIBER_ROLES.includes(group)) : all,
  )
}

export const EMAIL_ROLE_OPTIONS = groups([
  'employee',
  'client',
  'investor',
  'farm_manager',
  'field_supervisor',
  'engineer',
  'admin',
  'super_admin',
  'sales_agent',
  'contracts_officer',
])

export function isValidEmail(text: string) {
  const [name, domain = '', ...more] = text.trim().split('@')
  return !!name && more.length === 0 && !/\s/.test(text.trim()) && domain.slice(1, -1).includes('.')
}
