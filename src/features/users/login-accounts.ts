import { pagedSelect } from '@/lib/tables'
import { useRecord } from '@/lib/records'
import { MODULE_LABELS } from '@/lib/roles'
import { getSupabase } from '@/lib/supabase'
import type { AppUser } from './app-user'

export type Account = Pick<AppUser, 'id' | 'full_name' | 'email' | 'role' | 'is_active'>

/** The company's login accounts, to link employees and customers to them. */
export const useLoginAccounts = () =>
  useRecord({
    key: ['linkable-accounts'],
    read: () =>
      pagedSelect<Account>(() =>
        getSupabase()
          .from('profiles')
          .select('id, full_name, email, role, is_active')
          .order('full_name'),
      ),
  })

type LinkedPerson = { user_id?: string | null; email?: string | null }

/** The login of an employee or customer: the linked one, else the one with their e-mail address. */
export function accountOf(accounts: readonly Account[], { user_id, email }: LinkedPerson) {
  const address = email?.trim().toLowerCase()
  return accounts.find((account) =>
    user_id ? account.id === user_id : account.email.toLowerCase() === address,
  )
}

const USERS = `«${MODULE_LABELS.users}»`

/** Removing a link doesn't stop the sign-in, so these say whether the account still works. */
export const ACTIVE_ACCOUNT_TEXT = `ما زال الحساب يستطيع تسجيل الدخول. لإيقافه عطّله من ${USERS}.`
export const INACTIVE_ACCOUNT_TEXT = `الحساب غير نشط، ولا يمكن تسجيل الدخول به حتى يُفعَّل من ${USERS}.`
