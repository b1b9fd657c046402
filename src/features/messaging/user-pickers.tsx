/*
 * Offers the active accounts as options, for choosing one user or several. Both pickers build
 * their list with `useAccountList` and differ in badges and in the field they use. The choice
 * stays with the caller: it comes in as `chosen` and goes out as whole options, not bare ids.
 */
import { useUsers } from '@/features/users'
import type { Role } from '@/lib/roles'
import { MultiSelectField } from '@/ui/fields/multi-select-field'
import { SelectField } from '@/ui/fields/select-field'
import { ChosenChips, type ChosenProps } from './chosen-chips'
import { targetLabel } from './recipients'

/**
 * Typed by `Role`, so a new role does not compile until it has a badge here.
 */
const SHORT_ROLES: Record<Role, string> = {
  admin: 'مدير',
  super_admin: 'مدير',
  branch_manager: 'مدير',
  farm_manager: 'مزرعة',
  field_supervisor: 'مشرف',
  employee: 'موظف',
  investor: 'مستثمر',
  client: 'عميل',
  sales_agent: 'مبيعات',
  contracts_officer: 'عقود',
  engineer: 'مهندس',
}

/**
 * Replaces two badges in `UserPicker`, which therefore shows investors and clients alike.
 * `UsersPicker` keeps them apart.
 */
const CUSTOMER = 'عميل / مستثمر'

/** The options of both pickers: the active accounts. */
function useAccountList(badges: Record<Role, string>) {
  const { data: users = [], loading, error } = useUsers()
  // Only an explicit `false` hides an account; one whose `is_active` is null or undefined stays in
  // the list. An account without a name is labelled with its e-mail.
  return {
    options: users
      .filter(({ is_active }) => is_active !== false)
      .map(({ id, full_name, email, role }) => ({
        value: id,
        label: full_name || email,
        detail: email,
        badge: badges[role],
      })),
    loading,
    failure: error,
    searchPlaceholder: 'ابحث بالاسم أو البريد...',
    withAvatars: true,
  }
}

export function UserPicker({ chosen, onChange }: ChosenProps) {
  return (
    <SelectField
      {...useAccountList({ ...SHORT_ROLES, investor: CUSTOMER, client: CUSTOMER })}
      label="المستخدم"
      title="اختر مستخدماً"
      placeholder={targetLabel({ target: 'user', chosen })}
      describe={({ label, detail }) => `${label} (${detail})`}
      value={chosen[0]?.value ?? ''}
      onChange={(_, user) => onChange([user])}
    />
  )
}

export function UsersPicker({ chosen, onChange }: ChosenProps) {
  const list = useAccountList(SHORT_ROLES)
  // The field returns ids, and this map turns them back into options. Chosen accounts go in first,
  // so one that the list lacks, such as while it loads, is not lost on the next change. For an id
  // in both, the later entry from the list wins. An id found in neither is dropped.
  const known = new Map([...chosen, ...list.options].map((user) => [user.value, user]))
  return (
    <>
      <MultiSelectField
        {...list}
        needsConfirming
        label="المستخدمون"
        summary={() => targetLabel({ target: 'user', chosen })}
        title={(count) => (count ? `اختر المستخدمين (${count})` : 'اختر المستخدمين')}
        confirmLabel={(count) =>
          count ? `تأكيد اختيار ${count} مستخدم` : 'اختر مستخدماً على الأقل'
        }
        value={chosen.map(({ value }) => value)}
        onChange={(ids) => onChange(ids.flatMap((id) => known.get(id) ?? []))}
      />
      <ChosenChips chosen={chosen} onChange={onChange} />
    </>
  )
}
