/*
 * Shows the login linked to a subscription and holds the forms that change it: name and email, a
 * new password, and unlinking. Each form gets its writes from useSubscriptionWrites with the same
 * subscription id and hands the running write to reportOutcome, which reports success or failure
 * and whose result tells the form whether it may clear its fields. The card at the top can be used
 * without the forms, as the info tab does.
 */
import { useState } from 'react'
import { labelOf } from '@/lib/labels'
import { MIN_PASSWORD_LENGTH } from '@/lib/password'
import { ROLE_LABELS } from '@/lib/roles'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { DetailCard } from '@/ui/detail-row'
import { reportOutcome } from '@/ui/sheets/confirm-write'
import { platformAlert, platformConfirm } from '@/ui/sheets/dialogs'
import { FormField } from '@/ui/fields/form-field'
import { emailKeys, newPasswordKeys } from '@/ui/forms/keyboards'
import { isEmail } from '@/ui/forms/value-kinds'
import { TitledCard } from '@/ui/titled-card'
import { type LinkedLogin, useSubscriptionWrites } from '../subscriber-account'

export const LoginCard = ({ login }: { login: LinkedLogin }) => (
  <DetailCard
    title="الحساب المرتبط"
    icon="user-check"
    action={
      <Badge
        size="sm"
        label={login.is_active ? 'نشط' : 'موقوف'}
        variant={login.is_active ? 'success' : 'danger'}
      />
    }
    rows={[
      { label: 'الاسم', value: login.full_name },
      { label: 'البريد', value: login.email },
      { label: 'الدور', value: labelOf(ROLE_LABELS, login.role) },
    ]}
  />
)

/**
 * For the parts that need the stored login as well as the subscription; the password form takes
 * just the id.
 */
type LoginProps = { subscriptionId: string; login: LinkedLogin }

export function LinkedLoginForms({ subscriptionId, login }: LoginProps) {
  // The same write links and unlinks: an id links that user, and null, as used below, removes the
  // link.
  const { link } = useSubscriptionWrites(subscriptionId)
  // The write starts inside the callback, so nothing is unlinked before the user confirms.
  const askToUnlink = () =>
    platformConfirm(
      'فصل الحساب',
      'سيتم فصل الحساب المرتبط. المستخدم لن يتمكن من الوصول لبيانات هذا الاشتراك.',
      () => reportOutcome(link.run(null), 'تم فصل الحساب بنجاح', 'فشل فصل الحساب'),
      'فصل الحساب',
      true,
    )
  return (
    <>
      <LoginCard login={login} />
      <NameAndAddress subscriptionId={subscriptionId} login={login} />
      <NewPassword subscriptionId={subscriptionId} />
      <ActionButton
        icon="user-x"
        color="danger"
        label={link.running ? 'جارٍ الفصل...' : 'فصل الحساب المرتبط'}
        disabled={link.running}
        onPress={askToUnlink}
      />
    </>
  )
}

/** A field that was emptied counts as unchanged. */
const changed = (typed: string | undefined, stored: string | null) =>
  typed && typed !== stored ? typed : undefined

/**
 * Edits the login's name and email and sends just the fields that differ from the stored ones. The
 * account tab keys its page by the linked user, so text typed for one login isn't carried over to
 * another.
 */
function NameAndAddress({ subscriptionId, login }: LoginProps) {
  const { updateAccount } = useSubscriptionWrites(subscriptionId)
  // Only what somebody has typed; the other fields show the stored login.
  const [typed, setTyped] = useState<{ full_name?: string; email?: string }>({})

  const save = async () => {
    // Trimmed before comparing, so the stored name with a space added after it counts as
    // unchanged.
    const full_name = changed(typed.full_name?.trim(), login.full_name)
    // Lower-cased before comparing, so a stored lower-case email retyped in capitals counts as
    // unchanged too.
    const email = changed(typed.email?.trim().toLowerCase(), login.email)
    // Stops before any write when both fields are unchanged. Emptying a field leads here as well,
    // so this form can't erase a name or an email.
    if (!full_name && !email) return platformAlert('تنبيه', 'لم تقم بأي تعديل')
    if (email && !isEmail(email)) return platformAlert('تنبيه', 'البريد الإلكتروني غير صالح')
    // Spreading undefined adds nothing, so an unchanged field is absent from the request. With
    // just a new name the object is { full_name }, without an email key.
    const saving = updateAccount.run({ ...(full_name && { full_name }), ...(email && { email }) })
    // On failure the typed text stays for another try. On success a field goes back to undefined
    // if it still holds what it held when the save began, and the input then shows the stored
    // login again.
    if (!(await reportOutcome(saving, 'تم تحديث بيانات الحساب بنجاح', 'فشل تحديث بيانات الحساب')))
      return
    // Keeps what was typed during the save, because it isn't saved yet.
    setTyped((now) => ({
      full_name: now.full_name === typed.full_name ? undefined : now.full_name,
      email: now.email === typed.email ? undefined : now.email,
    }))
  }

  return (
    <TitledCard title="تعديل بيانات الحساب" icon="edit-2">
      <FormField
        label="الاسم الكامل"
        placeholder="الاسم..."
        value={typed.full_name ?? login.full_name ?? ''}
        onChangeText={(full_name) => setTyped({ ...typed, full_name })}
      />
      <FormField
        label="البريد الإلكتروني"
        {...emailKeys}
        value={typed.email ?? login.email}
        onChangeText={(email) => setTyped({ ...typed, email })}
      />
      <Button
        label={updateAccount.running ? 'جارٍ الحفظ...' : 'حفظ التعديلات'}
        disabled={updateAccount.running}
        onPress={save}
      />
    </TitledCard>
  )
}

/**
 * Sets a new password for the linked login without asking for the old one. The button is disabled
 * until the text reaches MIN_PASSWORD_LENGTH and while a change is running.
 */
function NewPassword({ subscriptionId }: { subscriptionId: string }) {
  const { resetPassword } = useSubscriptionWrites(subscriptionId)
  const [password, setPassword] = useState('')
  const reset = async () => {
    // Sent exactly as typed: spaces at the ends aren't trimmed, and they count towards the length.
    const saving = resetPassword.run(password)
    // The field is emptied only after success, so a failed change can be tried again without
    // retyping.
    if (await reportOutcome(saving, 'تم تغيير كلمة المرور بنجاح', 'فشل تغيير كلمة المرور'))
      setPassword('')
  }
  return (
    <TitledCard title="إعادة تعيين كلمة المرور" icon="lock">
      <FormField
        label="كلمة المرور الجديدة"
        {...newPasswordKeys}
        value={password}
        onChangeText={setPassword}
      />
      <Button
        variant="outline"
        color="warning"
        label={resetPassword.running ? 'جارٍ التغيير...' : 'تغيير كلمة المرور'}
        disabled={resetPassword.running || password.length < MIN_PASSWORD_LENGTH}
        onPress={reset}
      />
    </TitledCard>
  )
}
