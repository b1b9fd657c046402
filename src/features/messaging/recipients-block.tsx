/*
 * Shows the choice of recipients for a notification or an e-mail. The segments set the target, the
 * target decides which field appears below, and that field fills `chosen`. The parent owns the
 * value, and changes reach it as a whole new `Recipients`. Once the choice is complete, a note
 * names the recipients.
 */
import { StyleSheet } from 'react-native'
import type { Option } from '@/lib/labels'
import { FieldFrame } from '@/ui/fields/field-frame'
import { Column } from '@/ui/layout'
import { Segments } from '@/ui/segments'
import { SelectField } from '@/ui/fields/select-field'
import { Text } from '@/ui/text'
import { EmailListInput } from './email-list-input'
import { NoteBox } from './note-box'
import { isComplete, type Recipients, targetLabel } from './recipients'
import { UserPicker, UsersPicker } from './user-pickers'

const all = { value: 'all', label: 'الكل', icon: 'users' } as const
const byRole = { value: 'role', label: 'حسب الدور', icon: 'tag' } as const

/**
 * The two kinds differ in more than words: a notification goes to one account through
 * `UserPicker`, an e-mail to several through `UsersPicker`, and only an e-mail offers typed
 * addresses. `as const` keeps the target values literal instead of widening them to `string`.
 */
const KINDS = {
  notification: {
    label: 'المستهدفون',
    targets: [all, byRole, { value: 'user', label: 'مستخدم محدد', icon: 'user' }],
    Accounts: UserPicker,
    summary: 'سيُرسل الإشعار إلى: ',
  },
  email: {
    label: 'المستلمون',
    targets: [
      all,
      byRole,
      { value: 'user', label: 'مستخدمون', icon: 'user' },
      { value: 'email', label: 'بريد مخصص', icon: 'at-sign' },
    ],
    Accounts: UsersPicker,
    summary: 'سيُرسل البريد إلى: ',
  },
} as const

type RecipientsBlockProps = {
  of: keyof typeof KINDS
  roles: Option[]
  value: Recipients
  onChange: (recipients: Recipients) => void
  /** True while the message is being sent. */
  disabled: boolean
}

/** Lets people choose who gets a message, and names them in a sentence. */
export function RecipientsBlock({ of, roles, value, onChange, disabled }: RecipientsBlockProps) {
  const { label, targets, Accounts, summary } = KINDS[of]
  const { target, chosen } = value
  // Serves the role and account fields, and replaces the whole choice. Changing the target instead
  // empties `chosen`, since a role picked earlier would otherwise be taken for an account. Both
  // drop `typed`; only `EmailListInput` gets `onChange` itself and can keep it.
  const choose = (options: readonly Option[]) => onChange({ target, chosen: options })
  return (
    <Column gap={12} style={disabled && styles.disabled}>
      <FieldFrame label={label}>
        <Segments
          options={targets}
          value={target}
          onChange={(other) => onChange({ target: other, chosen: [] })}
        />
      </FieldFrame>
      {target === 'role' ? (
        <SelectField
          label="الفئة"
          title="اختر الفئة"
          placeholder={targetLabel(value)}
          options={roles}
          value={chosen[0]?.value ?? ''}
          onChange={(_, role) => choose([role])}
        />
      ) : null}
      {target === 'user' ? <Accounts chosen={chosen} onChange={choose} /> : null}
      {target === 'email' ? (
        <EmailListInput value={value} onChange={onChange} editable={!disabled} />
      ) : null}
      {isComplete(value) ? (
        <NoteBox icon="info" color="primary">
          {summary}
          <Text weight="bold" size={13} color="primary">
            {targetLabel(value)}
          </Text>
        </NoteBox>
      ) : null}
    </Column>
  )
}

/**
 * Blocks touches on everything inside the block. The e-mail box is also made uneditable, because a
 * box that already has the focus could still take keys.
 */
const styles = StyleSheet.create({ disabled: { pointerEvents: 'none', opacity: 0.6 } })
