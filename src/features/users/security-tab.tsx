/*
 * Shows an account's basic facts and, to those who may edit it, a password reset and the deletion.
 * Both writes come from useAccountWrites and act at once, apart from the form in the other tabs.
 * Their results pass through reporting helpers, whose answer decides whether the tab clears the
 * password or tells its parent that the account is gone.
 */
import { useState } from 'react'
import { MIN_PASSWORD_LENGTH } from '@/lib/password'
import { leftToRight } from '@/lib/text/left-to-right'
import { Button } from '@/ui/button'
import { DetailCard } from '@/ui/detail-row'
import { reportOutcome } from '@/ui/sheets/confirm-write'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FormField } from '@/ui/fields/form-field'
import { formatDate } from '@/ui/format'
import { newPasswordKeys } from '@/ui/forms/keyboards'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { type AppUser, useAccountWrites } from './app-user'

type SecurityTabProps = { user: AppUser; canEdit: boolean; onDeleted: () => void }

/**
 * Without `canEdit` only the card of facts remains, so neither write can be started from here.
 */
export function SecurityTab({ user, canEdit, onDeleted }: SecurityTabProps) {
  const { resetPassword, resetting, deleteUser, deleting } = useAccountWrites()
  // Kept outside the account form, so saving that form never sends a typed password.
  const [password, setPassword] = useState('')

  // The field is emptied only after a success, so that a failed try can be repeated without typing
  // again. The button needs at least MIN_PASSWORD_LENGTH characters and is disabled while a reset
  // runs, which stops a second tap from sending it twice.
  const reset = async () => {
    if (await reportOutcome(resetPassword(user.id, password), 'تم تغيير كلمة المرور بنجاح'))
      setPassword('')
  }
  const askToDelete = () =>
    platformConfirm(
      'حذف المستخدم',
      `هل أنت متأكد من حذف "${user.full_name || user.email}"؟ هذا الإجراء لا يمكن التراجع عنه.`,
      async () => {
        // The parent hears of the deletion only if it succeeded. After a failure the tab stays,
        // and the person can try again.
        if (await reportFailure(deleteUser(user.id))) onDeleted()
      },
    )

  return (
    <TabPage>
      {canEdit ? (
        <TitledCard title="إعادة تعيين كلمة المرور" icon="key">
          <FormField
            label="كلمة المرور الجديدة"
            value={password}
            onChangeText={setPassword}
            {...newPasswordKeys}
          />
          <Button
            variant="outline"
            label={resetting ? 'جاري التغيير...' : 'تغيير كلمة المرور'}
            disabled={resetting || password.length < MIN_PASSWORD_LENGTH}
            onPress={reset}
          />
        </TitledCard>
      ) : null}
      <DetailCard
        title="معلومات الحساب"
        icon="info"
        rows={[
          { label: 'المعرّف', value: leftToRight(`${user.id.slice(0, 8)}...`) },
          { label: 'البريد الإلكتروني', value: user.email },
          { label: 'تاريخ الإنشاء', value: formatDate(user.created_at) },
          { label: 'آخر تحديث', value: formatDate(user.updated_at) },
        ]}
      />
      {canEdit ? (
        <TitledCard title="منطقة الخطر" icon="alert-triangle">
          <Text color="danger">
            حذف المستخدم نهائي ولا يمكن التراجع عنه. جميع البيانات المرتبطة به قد تتأثر.
          </Text>
          <Button variant="danger" label="حذف المستخدم" loading={deleting} onPress={askToDelete} />
        </TitledCard>
      ) : null}
    </TabPage>
  )
}
