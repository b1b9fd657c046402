import { pagedSelect } from '@/lib/tables'
import { useRecord } from '@/lib/records'
import { MODULE_LABELS } from '@/lib/roles'
import { getSupabase } from '@/lib/supabase'
import type { AppUser } from './app-user'

export type Account = Pick<AppUser, 'id' | 'full_name' | 'email' | 'role' | 'is_active'>

/** The company's login accounts, as those who link people to them see them. */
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

/** The account of somebody whom the register of employees or customers describes, linked or not. */
export function accountOf(accounts: readonly Account[], { user_id, email }: LinkedPerson) {
  const address = email?.trim().toLowerCase()
  return accounts.find((account) =>
    user_id ? account.id === user_id : account.email.toLowerCase() === address,
  )
}

const USERS = `«${MODULE_LABELS.users}»`

/** A link is one thing, and whether somebody can sign in another. */
export const ACTIVE_ACCOUNT_TEXT = `ما زال الحساب يستطيع تسجيل الدخول. لإيقافه عطّله من ${USERS}.`
export const INACTIVE_ACCOUNT_TEXT = `الحساب غير نشط، ولا يمكن تسجيل الدخول به حتى يُفعَّل من ${USERS}.`
