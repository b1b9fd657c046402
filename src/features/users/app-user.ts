/*
 * Reads the login accounts and sends the writes that create, change and delete them or reset their
 * password, and pairs roles with the labels and colours that badges and pickers draw. The list is
 * read from `/users`, and a change names that same path with the account's id in `storedIn`. A
 * deletion goes through changeLogin, so that an employee's open work is not left with the removed
 * account. Callers get plain functions and two running flags from useAccountWrites.
 */
import { apiDelete, apiPatch, apiPost } from '@/lib/api'
import type { OnlyChanges } from '@/lib/own-changes'
import { MIN_PASSWORD_LENGTH } from '@/lib/password'
import { readRows, useRecord, useWrite, withWaitingWrite } from '@/lib/records'
import { type Role, ROLE_LABELS } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { HUES } from '@/ui/colors'
import { isEmail } from '@/ui/forms/value-kinds'
import type { StatusTable } from '@/ui/status-badge'
import { changeLogin, employeeOfLogin } from './change-login'

/** A login account. */
export type AppUser = {
  id: string
  email: string
  full_name: string | null
  phone: string | null
  notes: string | null
  role: Role
  is_active: boolean
  /** Null if the account has just its role's modules. */
  custom_modules: string[] | null
  created_at: string
  updated_at: string
}

/** Some roles share a label, but each has its own colour. The list's chips have this order. */
export const ROLE_BADGE_COLORS: Record<Role, string> = {
  admin: HUES.amber,
  farm_manager: HUES.darkEmerald,
  field_supervisor: HUES.emerald,
  employee: HUES.grey,
  client: HUES.slate,
  investor: HUES.darkGreen,
  super_admin: HUES.red,
  branch_manager: HUES.sky,
  engineer: HUES.green,
  sales_agent: HUES.violet,
  contracts_officer: HUES.darkSky,
}

/**
 * Object.entries types its keys as plain strings, hence the cast back to Role. The entries keep
 * the order of the colours above.
 */
export const ROLE_BADGES: StatusTable = Object.fromEntries(
  Object.entries(ROLE_BADGE_COLORS).map(([role, color]) => [
    role,
    { label: ROLE_LABELS[role as Role], color },
  ]),
)

/** Refuses a new login's address or password when it is missing or invalid. */
export function checkNewLogin(
  { email, password }: { email: string; password: string },
  refuse: (field: 'email' | 'password', message: string) => void,
  texts: { noEmail: string; shortPassword: string },
) {
  // Each field gets at most one message, but both fields can be refused in the same call.
  if (!email) refuse('email', texts.noEmail)
  else if (!isEmail(email)) refuse('email', 'البريد الإلكتروني غير صالح')
  // Trimming serves only the blank test. The length counts spaces too, so a password of spaces
  // alone is refused as blank however long it is.
  if (!password.trim()) refuse('password', 'كلمة المرور مطلوبة')
  else if (password.length < MIN_PASSWORD_LENGTH) refuse('password', texts.shortPassword)
}

export const useUsers = ({ enabled = true } = {}) =>
  useRecord({
    enabled,
    key: ['users'],
    read: async () => (await readRows<AppUser>('/users')).rows,
    offlineCopy: { key: 'users_list', seconds: 3600 },
    fallback: 'فشل تحميل المستخدمين',
    applyWrite: withWaitingWrite<AppUser>({ path: '/users', fallbacks: {} }),
  })

type NewAccount = Pick<AppUser, 'email' | 'full_name'> & {
  password: string
  role: string
  phone?: string
  notes?: string
  /** Creates the account in this subscriber company. */
  for_subscription_id?: string
}

/** None of these writes waits on the phone, because they decide who can sign in. */
export function useAccountWrites() {
  const { profile, refreshProfile } = useAuth()
  const noQueue = { queue: false } as const
  const creation = useWrite((account: NewAccount) => apiPost<AppUser>('/users', account, noQueue), {
    fallback: 'فشل إنشاء المستخدم',
  })
  const change = useWrite(
    async ({ id, changes }: { id: string; changes: OnlyChanges<object> }) => {
      await apiPatch(`/users/${id}`, changes, { ...noQueue, storedIn: { path: '/users', id } })
      // The profile is read again only after the change has succeeded, and only when people edit
      // their own account. Nothing waits for it, so the write ends without it.
      if (id === profile?.id) void refreshProfile()
    },
    { fallback: 'فشل تحديث المستخدم' },
  )
  const deletion = useWrite(
    async (id: string) => {
      // The employee is looked up before the deletion, while the link can still be found by this
      // id. A failed lookup gives undefined, with which changeLogin just runs the deletion. The
      // null passed as the next login makes any work left behind go to the employee's own id.
      const employee = await employeeOfLogin(id).catch(() => undefined)
      return changeLogin(employee, null, () => apiDelete(`/users/${id}`, undefined, noQueue))
    },
    { record: (id) => id, fallback: 'فشل حذف المستخدم' },
  )
  const reset = useWrite(
    ({ id, new_password }: { id: string; new_password: string }) =>
      apiPatch(`/users/${id}/reset-password`, { new_password }, noQueue),
    { fallback: 'فشل تغيير كلمة المرور' },
  )
  return {
    createUser: creation.run,
    updateUser: (id: string, changes: OnlyChanges<object>) => change.run({ id, changes }),
    deleteUser: deletion.run,
    deleting: deletion.running,
    resetPassword: (id: string, new_password: string) => reset.run({ id, new_password }),
    resetting: reset.running,
  }
}
