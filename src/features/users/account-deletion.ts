import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { useAccountWrites } from './app-user'

/** Asks whether to delete the login of somebody who was archived. `person` is the word for them. */
export function useAskToDeleteLogin(person: string) {
  const { deleteUser } = useAccountWrites()
  return (userId: string) =>
    platformConfirm(
      'حذف حساب الدخول',
      `هل تريد حذف حساب تسجيل الدخول المرتبط بهذا ${person} أيضاً؟ هذا الإجراء لا يمكن التراجع عنه.`,
      async () => {
        if (await reportFailure(deleteUser(userId)))
          platformAlert('تم', 'تم حذف حساب المستخدم بنجاح')
      },
      'حذف الحساب',
      true,
    )
}
