/*
 * Shows a masked password and, when the link is pressed, an editor with three fields. Saving
 * checks the fields on the phone first and only then calls `changeOwnPassword`, which verifies the
 * current password with the server before it sets the new one. The typed passwords live in the
 * editor's state alone and go when it closes.
 */
import { useState } from 'react'
import { MIN_PASSWORD_LENGTH, PASSWORD_TOO_SHORT } from '@/lib/password'
import { useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { platformAlert } from '@/ui/sheets/dialogs'
import { FormField, type FormFieldProps } from '@/ui/fields/form-field'
import { Text } from '@/ui/text'
import { changeOwnPassword } from './own-account'
import { ProfileCard, SaveRow } from './profile-card'

/**
 * A fixed text that says nothing about the real password's length. It also serves as the
 * placeholder of the empty fields.
 */
const MASK = '••••••••'

export function PasswordCard({ readOnly }: { readOnly: boolean }) {
  const [editing, setEditing] = useState(false)
  if (editing && !readOnly) return <PasswordEditor onClose={() => setEditing(false)} />
  return (
    <ProfileCard
      icon="lock"
      label="كلمة المرور"
      action={
        readOnly ? undefined : { label: 'تغيير', icon: 'lock', onPress: () => setEditing(true) }
      }
    >
      <Text size={15} accessibilityLabel="مخفية">
        {MASK}
      </Text>
    </ProfileCard>
  )
}

/**
 * Returns the first problem as a message, or null when the fields may be sent. The order matters:
 * an empty new password is reported as a missing field, not as too short.
 */
function problemOf(current: string, next: string, repeated: string) {
  if (!current || !next || !repeated) return 'يرجى ملء جميع الحقول'
  // Only the new password is measured. Whether the current one is right is for the server to say.
  if (next.length < MIN_PASSWORD_LENGTH) return PASSWORD_TOO_SHORT
  // The comparison is exact and nothing is trimmed, so one extra space at the end counts as a
  // difference.
  return next === repeated ? null : 'كلمتا المرور غير متطابقتين'
}

function PasswordEditor({ onClose }: { onClose: () => void }) {
  const { profile } = useAuth()
  const [current, setCurrent] = useState('')
  const [next, setNext] = useState('')
  const [repeated, setRepeated] = useState('')
  const saving = useWrite(changeOwnPassword, { fallback: 'فشل تغيير كلمة المرور' })

  const save = async () => {
    const problem = problemOf(current, next, repeated)
    if (problem) {
      platformAlert('تنبيه', problem)
      return
    }
    const { error } = await saving.run({ email: profile?.email ?? '', current, next })
    // An error does not prove that the old password still holds: `changeOwnPassword` also throws
    // when the answer to the update is lost. The editor stays open with its values, so the person
    // can correct them or try again.
    if (error) {
      platformAlert('خطأ', error)
      return
    }
    onClose()
    platformAlert('تم', 'تم تغيير كلمة المرور بنجاح')
  }

  return (
    <ProfileCard icon="lock" label="كلمة المرور">
      <PasswordField
        label="كلمة المرور الحالية"
        value={current}
        onChangeText={setCurrent}
        autoComplete="current-password"
      />
      <PasswordField
        label="كلمة المرور الجديدة"
        value={next}
        onChangeText={setNext}
        autoComplete="new-password"
      />
      <PasswordField
        label="تأكيد كلمة المرور"
        value={repeated}
        onChangeText={setRepeated}
        autoComplete="new-password"
      />
      <SaveRow saving={saving.running} onSave={save} onCancel={onClose} />
    </ProfileCard>
  )
}

/**
 * The props are spread last, so a field can replace the placeholder or the masking.
 */
const PasswordField = (props: FormFieldProps) => (
  <FormField placeholder={MASK} secureTextEntry {...props} />
)
