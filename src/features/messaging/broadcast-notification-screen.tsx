/*
 * Lets the user write a notification and send it to the chosen recipients. `useDraft` holds the
 * text, the recipients and the number last reached, and its `send` calls the function given here.
 * That function posts the draft, tells the user the outcome and returns the number sent, by which
 * `useDraft` decides whether to empty the form. While a send is running, the fields and the
 * recipients are locked.
 */
import { apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { withWhatFailed, platformAlert } from '@/ui/sheets/dialogs'
import { FormField } from '@/ui/fields/form-field'
import { ComposePage } from './compose-page'
import { type Draft, SendButton, useDraft } from './draft'
import { NoteBox } from './note-box'
import { broadcastRoles, isComplete } from './recipients'
import { RecipientsBlock } from './recipients-block'

const MAX_BODY_LENGTH = 500
const NOT_SENT = 'تعذّر إرسال الإشعار. حاول مجدداً.'

/**
 * `chosen` is a list, but one role or one user goes out, namely its first entry. For another
 * target neither field is added, because spreading `false` adds nothing. The text is optional, so
 * `body` may be an empty string.
 */
const broadcast = ({ title, text, recipients: { target, chosen } }: Draft) =>
  apiPost<{ sent: number }>(
    '/notifications/broadcast',
    {
      title: title.trim(),
      body: text.trim(),
      type: 'info',
      target,
      ...(target === 'role' && { role: chosen[0]?.value }),
      ...(target === 'user' && { user_id: chosen[0]?.value }),
    },
    { queue: false },
  )

export function BroadcastNotificationScreen() {
  const { profile } = useAuth()
  const write = useWrite(broadcast, { fallback: NOT_SENT })
  const { draft, change, reached, send, sending } = useDraft(async (written) => {
    // There are three outcomes: an error, an answer that counts nobody, and a real count. Checking
    // `error` first is what lets the later branches read `data`.
    const { data, error } = await withWhatFailed(write.run(written), NOT_SENT)
    if (error !== null) platformAlert('خطأ', error)
    else if (!data.sent) platformAlert('تنبيه', 'لا يوجد مستخدمون مطابقون لهذا الاختيار.')
    else platformAlert('تم الإرسال ✓', `تم إرسال الإشعار إلى ${data.sent} مستخدم بنجاح`)
    // Failure and "nobody matched" both return 0, which keeps the draft in the form for another
    // try. With 12 sent, the form is emptied and the note shows 12.
    return data?.sent ?? 0
  })

  return (
    <ComposePage icon="send" title="إرسال إشعار مخصص">
      <FormField
        required
        label="عنوان الإشعار"
        placeholder="أدخل عنوان الإشعار..."
        maxLength={120}
        editable={!sending}
        value={draft.title}
        onChangeText={(title) => change({ title })}
      />
      <FormField
        multiline
        numberOfLines={4}
        label="محتوى الإشعار"
        placeholder="أدخل تفاصيل الإشعار (اختياري)..."
        maxLength={MAX_BODY_LENGTH}
        editable={!sending}
        hint={`${draft.text.length}/${MAX_BODY_LENGTH}`}
        value={draft.text}
        onChangeText={(text) => change({ text })}
      />
      <RecipientsBlock
        of="notification"
        roles={broadcastRoles(profile?.role, profile?.subscription_id)}
        value={draft.recipients}
        disabled={sending}
        onChange={(recipients) => change({ recipients })}
      />
      <SendButton
        label="إرسال الإشعار"
        isReady={!!draft.title.trim() && isComplete(draft.recipients)}
        sending={sending}
        send={send}
      />
      {reached > 0 ? (
        <NoteBox icon="check-circle" color="success">
          تم الإرسال بنجاح إلى {reached} مستخدم
        </NoteBox>
      ) : null}
    </ComposePage>
  )
}
