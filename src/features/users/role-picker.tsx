/*
 * Offers the form's `role` field as a select, with the choices narrowed in two steps: first by the
 * kind of person signed in, then by what mayManageAccount lets them give.
 */
import { ACTIVE_ROLES, mayManageAccount, type Role, SUBSCRIBER_ROLES } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { entriesOf } from '@/ui/forms/entries'
import { statusOf } from '@/ui/status-badge'
import { ROLE_BADGES } from './app-user'

const { SelectEntry } = entriesOf<{ role: string }>()

const optionOf = (role: string) => ({ value: role, ...statusOf(ROLE_BADGES, role) })

/** The roles that the signed-in person may give. The account's current role can always stay. */
export function RolePicker({ saved, disabled }: { saved?: Role; disabled?: boolean }) {
  const { profile, role: ownRole } = useAuth()
  const roles: readonly Role[] =
    profile?.subscription_id && ownRole === 'farm_manager' ? SUBSCRIBER_ROLES : ACTIVE_ROLES
  // Checked for each role, so the list depends on the signed-in person's role and not on the
  // account's.
  const offered = roles.filter((role) => mayManageAccount(ownRole, role))
  // Without this the current role would have no option to show. It is empty for a new account,
  // which has no saved role.
  const kept =
    saved && !offered.includes(saved) ? [{ ...optionOf(saved), detail: 'الدور الحالي' }] : []
  return (
    <SelectEntry
      name="role"
      label="الدور"
      placeholder="اختر الدور..."
      required
      disabled={disabled}
      options={[...kept, ...offered.map(optionOf)]}
    />
  )
}
