/*
 * Shows whether an employee is linked to a login account and lets the link be made or ended. Both
 * actions go to the server, and `onChanged` then tells the parent the new user id, or null; the
 * card itself shows whatever `employee` says. Beside the link it looks up the account, because an
 * account can stay active although the employee is no longer linked or employed, and the text then
 * says so.
 */
import { useState } from 'react'
import {
  accountOf,
  changeLogin,
  INACTIVE_ACCOUNT_TEXT,
  ACTIVE_ACCOUNT_TEXT,
  useLoginAccounts,
} from '@/features/users'
import { apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { Button } from '@/ui/button'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import type { Employee } from './employee'

/**
 * Used both when the request fails and when the server answers without having linked anything.
 */
const LINK_FAILED = 'فشل الربط. تأكد من وجود حساب بنفس الإيميل.'

/**
 * The answer to a request for linking. `linked` may be missing, which counts as not linked.
 */
type Link = { linked?: boolean; user_id: string; email: string }

type AccountLinkCardProps = { employee: Employee; onChanged: (userId: string | null) => void }

/** Links an employee to the login account with their e-mail address, or ends that link. */
export function AccountLinkCard({ employee, onChanged }: AccountLinkCardProps) {
  const { id, email, user_id, status } = employee
  // Never waits on the phone, because it changes what a login account may see.
  const post = (action: string) => apiPost<Link>(`/employees/${id}/${action}`, {}, { queue: false })
  const linking = useWrite(() => post('link-user'), { fallback: LINK_FAILED })
  // `changeLogin` is given the employee, null as the new login and the request itself, so the
  // request is run from there.
  const unlinking = useWrite(() => changeLogin(employee, null, () => post('unlink-user')), {
    fallback: 'فشل فصل الربط.',
  })
  const { data: accounts = [] } = useLoginAccounts()
  // The account unlinked last while this card is mounted. `user_id` is null after that, so without
  // this the account could no longer be looked up by its id.
  const [formerId, setFormerId] = useState<string | null>(null)
  // The current link comes first, then the former one; the e-mail address is passed as well for
  // employees who have neither.
  const account = accountOf(accounts, { user_id: user_id ?? formerId, email })
  // True if the account is active although the employee is unlinked or has the status
  // `terminated`. For a linked employee who still works here it is false, since signing in is then
  // expected.
  const stillSignsIn = (!user_id || status === 'terminated') && !!account?.is_active

  // Without an e-mail address there is nothing to find the account by, so it stops before any
  // request is made.
  const link = async () => {
    if (!email)
      return platformAlert(
        'تنبيه',
        'أضف البريد الإلكتروني للموظف أولاً حتى يمكن ربطه تلقائياً بحسابه.',
      )
    const { data, error } = await linking.run()
    // An answer with `linked` false brings no `error`, hence the second fallback. `onChanged` is
    // called only after this check, so a failed attempt leaves the card as it was.
    if (!data?.linked) return platformAlert('خطأ', error ?? LINK_FAILED)
    onChanged(data.user_id)
    platformAlert('تم الربط', `تم ربط الموظف بحساب المستخدم بنجاح\n${data.email}`)
  }
  const unlink = () =>
    platformConfirm(
      'فصل الربط',
      'هل تريد فصل ربط حساب المستخدم عن هذا الموظف؟ سيفقد الموظف وصوله للتطبيق.',
      async () => {
        // If unlinking failed, the link still exists, so neither the parent nor `formerId` is
        // changed.
        if (!(await reportFailure(unlinking.run()))) return
        onChanged(null)
        // `user_id` is still the old id here, even after `onChanged(null)`, because this function
        // keeps the value from the render it was created in.
        setFormerId(user_id)
      },
      'فصل',
      true,
    )

  // The order counts: an account that can still sign in is mentioned first, then an inactive one.
  // The comparison with `false` leaves out the case that no account was found, which goes on to
  // the general texts.
  const accessText = () => {
    if (stillSignsIn) return ACTIVE_ACCOUNT_TEXT
    if (account?.is_active === false) return INACTIVE_ACCOUNT_TEXT
    return user_id
      ? 'الموظف يمكنه تسجيل الدخول والوصول للتطبيق'
      : 'الموظف لا يمكنه الوصول للتطبيق حتى يتم الربط'
  }

  // The button has two roles: red for ending an existing link, the primary colour for making one.
  const color = user_id ? 'danger' : 'primary'
  return (
    <TitledCard title="حساب المستخدم">
      <Column gap={0}>
        <Text weight="semibold" color={user_id ? 'success' : 'warning'}>
          {user_id ? 'مرتبط بحساب المستخدم' : 'غير مرتبط بحساب'}
        </Text>
        <Text size={12} color={stillSignsIn ? 'danger' : 'mutedForeground'}>
          {accessText()}
        </Text>
        {!user_id && email ? (
          <Text size={12} color="mutedForeground">
            {`سيبحث النظام تلقائياً عن حساب بالإيميل: ${email}`}
          </Text>
        ) : null}
      </Column>
      <Button
        size="sm"
        variant="outline"
        color={color}
        label={user_id ? 'فصل الربط' : 'ربط بالإيميل'}
        icon={<Icon name={user_id ? 'link-2' : 'link'} size={14} color={color} />}
        loading={linking.running || unlinking.running}
        onPress={user_id ? unlink : link}
      />
    </TitledCard>
  )
}
