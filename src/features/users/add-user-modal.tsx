/*
 * Collects the details of a new user and passes them to `createUser`. The schema prepares and
 * checks the values before the save, so the account gets the trimmed, lowercase email and not the
 * text as typed.
 */
import { z } from 'zod'
import { MIN_PASSWORD_LENGTH, PASSWORD_TOO_SHORT } from '@/lib/password'
import { entriesOf } from '@/ui/forms/entries'
import { emailKeys, newPasswordKeys, phoneKeys } from '@/ui/forms/keyboards'
import { RecordForm } from '@/ui/forms/record-form'
import { emptyValues, leftOutWhenEmpty, requiredText } from '@/ui/forms/value-kinds'
import { useAccountWrites } from './app-user'
import { RolePicker } from './role-picker'

/**
 * The email is trimmed and put in lowercase before `pipe` checks it, so spaces around a valid one
 * don't make it fail. The password isn't trimmed: its spaces count towards the minimum length and
 * are sent.
 */
const schema = z.object({
  full_name: requiredText('الاسم مطلوب', 2),
  email: z.string().trim().toLowerCase().pipe(z.email('بريد إلكتروني غير صالح')),
  password: z.string().min(MIN_PASSWORD_LENGTH, PASSWORD_TOO_SHORT),
  role: requiredText('يجب تحديد الدور'),
  phone: leftOutWhenEmpty,
  notes: leftOutWhenEmpty,
})

/**
 * No role is preset, so one has to be picked before the form can be saved.
 */
const empty = emptyValues(schema)

const { TextEntry } = entriesOf<typeof empty>()

type AddUserProps = { visible: boolean; onClose: () => void; onSaved: () => void }

export function AddUserModal(sheet: AddUserProps) {
  const { createUser } = useAccountWrites()
  return (
    <RecordForm
      {...sheet}
      title="إضافة مستخدم جديد"
      saveLabel="إنشاء المستخدم"
      savingLabel="جاري الإنشاء..."
      schema={schema}
      empty={empty}
      invalidTitle={null}
      save={(account) => createUser(account)}
    >
      <TextEntry name="full_name" label="الاسم الكامل" placeholder="محمد أحمد" required />
      <TextEntry name="email" label="البريد الإلكتروني" required {...emailKeys} />
      <TextEntry name="password" label="كلمة المرور" required {...newPasswordKeys} />
      <RolePicker />
      <TextEntry
        name="phone"
        label="رقم الهاتف (اختياري)"
        {...phoneKeys}
        placeholder="05xxxxxxxx"
      />
      <TextEntry name="notes" label="ملاحظات (اختياري)" placeholder="ملاحظات إضافية..." multiline />
    </RecordForm>
  )
}
