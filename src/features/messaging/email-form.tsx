import { apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformAlert } from '@/ui/dialogs'
import { FormField } from '@/ui/form-field'
import { Column } from '@/ui/layout'
import { useSingleRun } from '@/ui/use-single-run'
import { type Draft, SendButton, useDraft } from './draft'
import { NoteBox } from './note-box'
import { EMAIL_ROLE_OPTIONS, isComplete } from './recipients'
import { RecipientsBlock } from './recipients-block'

const LONGEST_CONTENT = 2000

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
  const { draft, change, reached, noteReached } = useDraft()
  const sending = useWrite(sendCampaign, { fallback: 'تعذّر الإرسال. حاول مجدداً.' })

  const send = useSingleRun(async () => {
    noteReached(0)
    const { data, error } = await sending.run(draft)
    if (error !== null) return platformAlert('خطأ', error)
    if (!data.queued) return platformAlert('تنبيه', 'لا يوجد مستلمون مطابقون أو البريد غير صحيح.')
    noteReached(data.queued)
    platformAlert('تم الإرسال ✓', `تمت إضافة ${data.queued} إيميل إلى قائمة الإرسال بنجاح`)
  })

  return (
    <Column gap={12}>
      <FormField
        required
        label="عنوان البريد"
        placeholder="أدخل عنوان الإيميل..."
        maxLength={200}
        value={draft.title}
        onChangeText={(title) => change({ title })}
      />
      <FormField
        required
        multiline
        numberOfLines={5}
        label="المحتوى"
        placeholder="أدخل نص البريد الإلكتروني..."
        maxLength={LONGEST_CONTENT}
        hint={`${draft.text.length}/${LONGEST_CONTENT}`}
        value={draft.text}
        onChangeText={(text) => change({ text })}
      />
      <RecipientsBlock
        of="email"
        roles={EMAIL_ROLE_OPTIONS}
        value={draft.recipients}
        onChange={(recipients) => change({ recipients })}
      />
      <SendButton
        label="إرسال البريد"
        isReady={!!draft.title.trim() && !!draft.text.trim() && isComplete(draft.recipients)}
        sending={send.running}
        send={send.run}
      />
      {reached > 0 ? (
        <NoteBox icon="check-circle" color="success">
          تمت إضافة {reached} إيميل إلى قائمة الإرسال
        </NoteBox>
      ) : null}
    </Column>
  )
}
