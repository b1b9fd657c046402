/*
 * Opens one request so that its status and reply can be changed, or only read by someone who may
 * not manage. Both forms show the same summary. In the editable one, the form compares the entries
 * with the request and hands the changes to `handleRequest`, which stores them and notifies the
 * requester. A failure comes back to the form under this sheet's own message.
 */
import { z } from 'zod'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useWrite } from '@/lib/records'
import { useMayManage } from '@/lib/use-may-manage'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import { Card } from '@/ui/card'
import { DetailRows } from '@/ui/detail-row'
import { withWhatFailed } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { emptyValues, optionalText } from '@/ui/forms/value-kinds'
import { statusOf } from '@/ui/status-badge'
import { handleRequest } from './inbox'
import {
  INBOX_STATUS_BADGES,
  INBOX_TYPE_LABELS,
  type InvestorRequest,
  requestTypeOf,
} from './request'
import { AttachmentLink } from './request-parts'

/**
 * The order matters: the inbox takes its filter chips from the first four. Labels come from the
 * inbox badges, so a status reads the same on a chip and on a card.
 */
export const REQUEST_STATUS_OPTIONS = [
  'new',
  'under_review',
  'in_progress',
  'completed',
  'closed',
  'cancelled',
].map((value) => ({ value, label: statusOf(INBOX_STATUS_BADGES, value).label }))

/**
 * Only these two fields can be edited; the rest of the request is shown by `Summary` and is not
 * part of the form.
 */
const schema = z.object({ status: z.string(), admin_notes: optionalText })
const empty = emptyValues(schema)
const { ChipEntry, TextEntry } = entriesOf<typeof empty>()

const FAILED = 'فشل حفظ التغييرات'

type HandlingSheetProps = { request: InvestorRequest; visible: boolean; onClose: () => void }

export function HandlingSheet({ request, ...opening }: HandlingSheetProps) {
  const handling = useWrite(handleRequest, { fallback: FAILED })
  const sheet = { title: 'معالجة الطلب', ...opening }
  // The hook sits in the condition but runs on every render, before either return, so the order of
  // hooks holds. The reply is asked for here because there is no entry to show it.
  if (!useMayManage())
    return (
      <BottomSheet {...sheet}>
        <Summary request={request} withReply />
      </BottomSheet>
    )
  // `save` ignores the full values and passes on the changes alone. If only the status moves from
  // new to completed, `admin_notes` is undefined and `handleRequest` leaves the stored reply out
  // of its update.
  return (
    <RecordForm
      {...sheet}
      schema={schema}
      empty={empty}
      record={request}
      save={(_, changes) => withWhatFailed(handling.run({ request, changes }), FAILED)}
      saveLabel="حفظ التغييرات"
      savingLabel="جاري الحفظ..."
      cancellable
      short
    >
      <Summary request={request} />
      <ChipEntry name="status" label="تحديث الحالة" options={REQUEST_STATUS_OPTIONS} keepsChoice />
      <TextEntry
        name="admin_notes"
        label="رد الإدارة (سيظهر للعميل / المستثمر)"
        placeholder="اكتب ردك على الطلب هنا..."
        multiline
      />
    </RecordForm>
  )
}

/**
 * Without `withReply` the reply row has no value, since the form already shows that text in its
 * entry. A missing farm or day likewise leaves its row without a value.
 */
const Summary = ({ request, withReply }: { request: InvestorRequest; withReply?: boolean }) => (
  <>
    <Card elevation="none">
      <DetailRows
        rows={[
          { label: 'العميل / المستثمر', value: request.profiles?.full_name ?? 'غير محدد' },
          { label: 'المزرعة', value: request.farms?.name },
          {
            label: 'نوع الطلب',
            value: requestTypeOf(INBOX_TYPE_LABELS, request.request_type).label,
          },
          { label: 'تفاصيل الطلب', value: withNumbersInOrder(request.notes) },
          {
            label: 'التاريخ المفضل',
            value: request.preferred_date && formatDate(request.preferred_date),
          },
          {
            label: 'رد الإدارة',
            value: withReply && withNumbersInOrder(request.admin_notes),
          },
        ]}
      />
    </Card>
    <AttachmentLink url={request.attachment_url} />
  </>
)
