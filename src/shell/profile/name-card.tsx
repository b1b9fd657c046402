/*
 * Shows the person's full name and swaps the card for an editor when the edit link is pressed. The
 * editor keeps its own draft, stores it through `saveOwnName` and then refreshes the profile,
 * which is where the card reads the name from. Closing the editor, by saving or by cancelling,
 * drops the draft.
 */
import { useState } from 'react'
import { useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { Card } from '@/ui/card'
import { platformAlert } from '@/ui/sheets/dialogs'
import { FormField } from '@/ui/fields/form-field'
import { Text } from '@/ui/text'
import { useSingleRun } from '@/ui/use-single-run'
import { saveOwnName } from './own-account'
import { ProfileCard, SaveRow } from './profile-card'

export function NameCard({ readOnly }: { readOnly: boolean }) {
  const { profile } = useAuth()
  const [editing, setEditing] = useState(false)
  // `readOnly` is checked here as well as at the link, so an editor that is already open
  // disappears when the card becomes read-only.
  if (editing && !readOnly) return <NameEditor onClose={() => setEditing(false)} />
  return (
    <ProfileCard
      icon="user"
      label="الاسم الكامل"
      action={
        readOnly ? undefined : { label: 'تعديل', icon: 'edit-2', onPress: () => setEditing(true) }
      }
    >
      <Text size={15}>{profile?.full_name || '—'}</Text>
    </ProfileCard>
  )
}

function NameEditor({ onClose }: { onClose: () => void }) {
  const { profile, refreshProfile } = useAuth()
  // The profile only supplies the first value. A later change of the profile does not overwrite
  // what is being typed.
  const [name, setName] = useState(profile?.full_name ?? '')
  const saving = useWrite(saveOwnName, { fallback: 'فشل الحفظ' })

  // Enter pressed twice is one save, with one answer.
  const { run: save, running } = useSingleRun(async () => {
    // '  سعد ' is stored as 'سعد', and a name of nothing but spaces becomes empty and is refused
    // before any request.
    const trimmed = name.trim()
    if (!trimmed) {
      platformAlert('تنبيه', 'الاسم لا يمكن أن يكون فارغاً')
      return
    }
    const { error } = await saving.run(trimmed)
    // The editor stays open with its draft, so nothing has to be typed again.
    if (error) {
      platformAlert('خطأ', error)
      return
    }
    onClose()
    // The success message waits for the refresh, so the card behind it can already show the new
    // name.
    await refreshProfile()
    platformAlert('تم', 'تم حفظ الاسم بنجاح')
  })

  return (
    <Card style={{ gap: 12 }}>
      <FormField
        label="الاسم الكامل"
        placeholder="أدخل الاسم"
        value={name}
        onChangeText={setName}
        autoFocus
        autoComplete="name"
        returnKeyType="done"
        onSubmitEditing={save}
      />
      <SaveRow saving={running} onSave={save} onCancel={onClose} />
    </Card>
  )
}
