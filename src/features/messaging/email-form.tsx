/*
 * Composes a bulk e-mail and hands it to the server, which answers with how many e-mails it has
 * queued. `useDraft` holds the draft and calls the function given here on sending. That function
 * first takes in an address which was typed but not yet added, then posts the message and reports
 * the outcome. The number it returns decides whether the form is emptied.
 */
import { apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformAlert } from '@/ui/sheets/dialogs'
import { FormField } from '@/ui/fields/form-field'
import { Column } from '@/ui/layout'
import { type Draft, SendButton, useDraft } from './draft'
import { tellNoAddress } from './email-list-input'
import { NoteBox } from './note-box'
import { EMAIL_ROLE_OPTIONS, isComplete, withTypedAddress } from './recipients'
import { RecipientsBlock } from './recipients-block'

/**
 * Both the field's limit and the total in its counter, so a text of 3 characters shows 3/2000.
 */
const MAX_CONTENT_LENGTH = 2000

/**
 * A role is sent as a single value, while users and addresses go as whole lists. For another
 * target none of the three fields is added.
 */
function sendCampaign({ title, text, recipients: { target, chosen } }: Draft) {
  const values = chosen.map(({ value }) => value)
  return apiPost<{ queued: number }>(
    '/notifications/email-broadcast',
    {
      subject: title.trim(),
      content: text.trim(),
      target,
      ...(target === 'role' && { role: values[0] }),
      ...(target === 'user' && { user_ids: values }),
      ...(target === 'email' && { emails: values }),
    },
    { queue: false },
  )
}

export function EmailForm() {
  const write = useWrite(sendCampaign, { fallback: 'تعذّر الإرسال. حاول مجدداً.' })
  const { draft, change, reached, send, sending } = useDraft(async (written, amend) => {
    const recipients = withTypedAddress(written.recipients)
    // Without usable recipients nothing is posted, and returning 0 keeps the message in the form.
    if (!recipients) {
      tellNoAddress()
      return 0
    }
    // This changes the form's state, not `written`, which is the draft as it was when sending
    // began. The recipients are therefore also passed to `write.run` directly; without that, the
    // typed address would be missing from the request. If the send fails, the form still has it.
    amend({ recipients })
    const { data, error } = await write.run({ ...written, recipients })
    if (error !== null) platformAlert('خطأ', error)
    else if (!data.queued) platformAlert('تنبيه', 'لا يوجد مستلمون مطابقون أو البريد غير صحيح.')
    else platformAlert('تم الإرسال ✓', `تمت إضافة ${data.queued} إيميل إلى قائمة الإرسال بنجاح`)
    // Counts e-mails put in the queue, not delivered ones. An error gives 0.
    return data?.queued ?? 0
  })
  const { title, text, recipients } = draft
  // An address still in the input is enough to enable the button, since sending takes it in.
  // Spaces alone are not.
  const isReady = isComplete(recipients) || !!recipients.typed?.trim()

  return (
    <Column gap={12}>
      <FormField
        required
        label="عنوان البريد"
        placeholder="أدخل عنوان الإيميل..."
        maxLength={200}
        editable={!sending}
        value={title}
        onChangeText={(typed) => change({ title: typed })}
      />
      <FormField
        required
        multiline
        numberOfLines={5}
        label="المحتوى"
        placeholder="أدخل نص البريد الإلكتروني..."
        maxLength={MAX_CONTENT_LENGTH}
        hint={`${text.length}/${MAX_CONTENT_LENGTH}`}
        editable={!sending}
        value={text}
        onChangeText={(typed) => change({ text: typed })}
      />
      <RecipientsBlock
        of="email"
        roles={EMAIL_ROLE_OPTIONS}
        value={recipients}
        disabled={sending}
        onChange={(chosen) => change({ recipients: chosen })}
      />
      <SendButton
        label="إرسال البريد"
        isReady={!!title.trim() && !!text.trim() && isReady}
        sending={sending}
        send={send}
      />
      {reached > 0 ? (
        <NoteBox icon="check-circle" color="success">
          تمت إضافة {reached} إيميل إلى قائمة الإرسال
        </NoteBox>
      ) : null}
    </Column>
  )
}
