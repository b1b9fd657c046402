import { useController, useFormContext, useFormState, useWatch } from 'react-hook-form'
import { z } from 'zod'
import { PASSWORD_TOO_SHORT } from '@/lib/password'
import type { WriteResult } from '@/lib/records'
import type { Role } from '@/lib/roles'
import { FilterChip } from '@/ui/lists/filter-chip'
import { entriesOf } from '@/ui/forms/entries'
import { optionalText } from '@/ui/forms/value-kinds'
import { emailKeys, newPasswordKeys } from '@/ui/forms/keyboards'
import { Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { checkNewLogin, useAccountWrites } from './app-user'
import { accountOf, ACTIVE_ACCOUNT_TEXT, useLoginAccounts } from './login-accounts'
import { UserLinkPicker } from './user-link-picker'

/** The fields that `AccountBox` adds to its form's schema. `checkAccount` validates them. */
export const accountFields = {
  account_mode: z.string(),
  user_id: optionalText,
  account_email: z.string().trim().toLowerCase(),
  account_password: z.string(),
}

type AccountValues = z.output<z.ZodObject<typeof accountFields>>
type AccountField = keyof AccountValues

/** What is selected in the box when the form opens. */
export const accountModeOf = (record?: { user_id?: string | null }) => ({
  account_mode: record?.user_id ? 'existing' : 'none',
})

export function checkAccount(values: AccountValues, context: z.RefinementCtx) {
  const { account_mode, user_id, account_email: email, account_password: password } = values
  const refuse = (field: AccountField, message: string) =>
    context.addIssue({ code: 'custom', path: [field], message })

  if (account_mode === 'existing' && !user_id) refuse('user_id', 'الرجاء اختيار حساب مستخدم')
  if (account_mode !== 'create') return
  checkNewLogin({ email, password }, (field, message) => refuse(`account_${field}`, message), {
    noEmail: 'البريد الإلكتروني مطلوب للحساب الجديد',
    shortPassword: PASSWORD_TOO_SHORT,
  })
}

type AccountForm = {
  setValue: (field: AccountField, value: string) => void
  clearErrors: (fields: AccountField[]) => void
}

function chooseMode(form: AccountForm, mode: string, userId = '') {
  form.setValue('account_mode', mode)
  form.setValue('user_id', userId)
  form.setValue('account_email', '')
  form.setValue('account_password', '')
  form.clearErrors(['user_id', 'account_email', 'account_password'])
}

/**
 * The first step of a save: creates the new account, if that was chosen, and returns the values to
 * send, without the box's own fields. Then the form has the account as an existing one, so that
 * saving again after a refusal creates no second account.
 */
export function useAccountStep(role: Role) {
  const { createUser } = useAccountWrites()
  return async <Sent extends Partial<AccountValues>>(
    values: AccountValues & { full_name: string },
    { account_mode: _mode, account_email: _email, account_password: _password, ...sent }: Sent,
    form: AccountForm,
  ): Promise<WriteResult<typeof sent>> => {
    if (values.account_mode !== 'create') return { data: sent, error: null }
    const { account_email: email, account_password: password, full_name } = values
    const created = await createUser({ email, password, full_name, role })
    if (created.error !== null) return created
    chooseMode(form, 'existing', created.data.id)
    return { data: { ...sent, user_id: created.data.id }, error: null }
  }
}

const MODES = [
  { mode: 'none', label: 'بدون حساب', icon: 'user-x' },
  { mode: 'existing', label: 'ربط بحساب موجود', icon: 'link' },
  { mode: 'create', label: 'إنشاء حساب جديد', icon: 'user-plus' },
] as const

const { TextEntry } = entriesOf<Record<AccountField, string>>()

/** Shows `text`, or a warning if the person has an account that can sign in without a link. */
function WithoutAccount({ text }: { text: string }) {
  const { data: accounts = [] } = useLoginAccounts()
  const { defaultValues } = useFormState()
  const email: string | undefined = useWatch({ name: 'email' })
  const signsIn = accountOf(accounts, { user_id: defaultValues?.user_id, email })?.is_active
  return (
    <Text color={signsIn ? 'danger' : 'mutedForeground'}>
      {signsIn ? ACTIVE_ACCOUNT_TEXT : text}
    </Text>
  )
}

type AccountBoxProps = {
  /** Says what it means to have no account. */
  withoutAccount: string
  /** Says which account will be created. */
  newAccount: string
  /** The roles whose existing accounts are offered; all when left out. */
  roles?: readonly Role[]
}

/** Chooses the login account of the person in the surrounding form. */
export function AccountBox({ withoutAccount, newAccount, roles }: AccountBoxProps) {
  const form = useFormContext()
  const chosen = useWatch({ name: 'account_mode' })
  const { field, fieldState } = useController({ name: 'user_id' })
  const { ref, value, onChange } = field
  return (
    <TitledCard
      title="الحساب الرقمي"
      icon="shield"
      action={<Text color="mutedForeground">(اختياري)</Text>}
    >
      <Row wrap gap={0} style={{ columnGap: 6 }}>
        {MODES.map(({ mode, ...chip }) => (
          <FilterChip
            key={mode}
            {...chip}
            accent="primary"
            selected={mode === chosen}
            onPress={() => mode !== chosen && chooseMode(form, mode)}
          />
        ))}
      </Row>
      {chosen === 'none' ? <WithoutAccount text={withoutAccount} /> : null}
      {chosen === 'existing' ? (
        <UserLinkPicker
          label="اختر حساب مستخدم"
          roles={roles}
          ref={ref}
          value={value}
          onChange={onChange}
          error={fieldState.error?.message}
        />
      ) : null}
      {chosen === 'create' ? (
        <>
          <Facts facts={[{ icon: 'info', text: newAccount }]} />
          <TextEntry
            name="account_email"
            label="البريد الإلكتروني للحساب"
            required
            {...emailKeys}
          />
          <TextEntry name="account_password" label="كلمة المرور" required {...newPasswordKeys} />
        </>
      ) : null}
    </TitledCard>
  )
}
