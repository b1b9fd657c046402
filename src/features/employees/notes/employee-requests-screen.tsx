/*
 * Lets managers filter, answer and delete the notes and requests that employees send. The two
 * filters go to the server with each read, and pressing a card stores its note in `opened`, which
 * shows `RespondModal`. There a note is either answered, which resolves it, or marked as seen.
 * Answering and deleting are withheld in support mode, and a user's own notes cannot be opened for
 * an answer.
 */
import { useState } from 'react'
import { z } from 'zod'
import { optionsOf } from '@/lib/labels'
import { readRows, type RecordKind, useRecord, useRecordList, useRecordWrites } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { requiredText } from '@/ui/forms/value-kinds'
import { Screen } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { useLastOpened } from '@/ui/sheets/use-opening-key'
import { ownStep } from '@/lib/own-changes'
import { labelsOf } from '@/ui/status-badge'
import { type EmployeeNote, NOTE_STATUS_META } from './employee-note'
import { AttachmentLink, NoteCard, NoteCounters, NoteText } from './note-card'

const inboxKind: RecordKind<EmployeeNote> = {
  path: '/employees/notes',
  fallbacks: { read: 'فشل تحميل الطلبات', save: 'فشل في الإرسال', archive: 'فشل حذف السجل' },
  // Sends the filters as they are, 'all' included, for example "?type=request&status=all". The
  // first argument is not used.
  readPage: (_, filters) =>
    readRows(`/employees/notes?${new URLSearchParams(filters as Record<string, string>)}`),
  storedIn: (id) => ({ path: '/employees/notes', id }),
}

const typeChips = optionsOf({ request: 'الطلبات', all: 'الكل', note: 'الملاحظات' })
const statusChips = optionsOf({
  resolved: 'مستجاب',
  seen: 'مراجع',
  all: 'الكل',
  pending: 'معلق',
}).map((chip) => ({ ...chip, color: 'accent' }))

/** Where managers read and answer what employees have sent. */
export function EmployeeRequestsScreen() {
  const [type, setType] = useState('all')
  const [status, setStatus] = useState('all')
  const [opened, setOpened] = useState<EmployeeNote>()
  // `archive` is taken out for the delete action; the rest goes to both the record list and the
  // counters, so the two work from the same rows.
  const { archive, ...list } = useRecordList(inboxKind, { type, status })
  // Holds the ids of notes that the user has sent, which the cards check before they offer an
  // answer.
  const { data: ownIds = [] } = useRecord({
    key: ['own-notes'],
    // The singular '/employee/notes' is a different path from the inbox's '/employees/notes'.
    read: async () => (await readRows<EmployeeNote>('/employee/notes')).rows.map(({ id }) => id),
  })
  const canAnswer = !useSupportMode().isSupportMode

  // Deleting goes through the list's `archive`, with an error text that speaks of deletion.
  const askToDelete = ({ id, title }: EmployeeNote) =>
    platformConfirm(
      'حذف',
      `هل تريد حذف "${title}"؟`,
      () => reportFailure(archive(id), 'فشل حذف السجل'),
      'حذف',
      true,
    )

  return (
    <Screen>
      <ScreenTitle title="طلبات وملاحظات الموظفين" />
      <FilterChips plain options={typeChips} value={type} onChange={setType} />
      <FilterChips options={statusChips} value={status} onChange={setStatus} />
      <RecordList
        filterKey={`${type} ${status}`}
        list={list}
        loadingMessage="جار التحميل..."
        header={<NoteCounters list={list} />}
        empty={{
          icon: 'message-square',
          title: 'لا توجد طلبات أو ملاحظات',
          description: 'ستظهر هنا طلبات الموظفين وملاحظاتهم',
        }}
        card={(note) => (
          <NoteCard
            note={note}
            responseLabel="ردك:"
            onPress={canAnswer && !ownIds.includes(note.id) ? () => setOpened(note) : undefined}
            onDelete={canAnswer ? () => askToDelete(note) : undefined}
          />
        )}
      />
      <RespondModal note={opened} onClose={() => setOpened(undefined)} />
    </Screen>
  )
}

const schema = z.object({ response: requiredText('أدخل نص الرد') })
const empty = { response: '' }

const { TextEntry } = entriesOf<typeof empty>()

/**
 * Stays mounted in the screen and takes its visibility from `opened`, while the content comes from
 * the last note shown.
 */
function RespondModal({ note: opened, onClose }: { note?: EmployeeNote; onClose: () => void }) {
  const { update, isBusy } = useRecordWrites(inboxKind)
  // A second set of writes to the same path, so that marking as seen has its own failure text and
  // busy state. Each action is held back while the other is running: the form by `review.isBusy`,
  // the button by `isBusy`.
  const review = useRecordWrites({ ...inboxKind, fallbacks: { save: 'فشل التحديث' } })
  const { shown: note } = useLastOpened(opened)
  // Has to come after the hooks, because React needs the same hooks to run in each render.
  if (!note) return null
  const markSeen = async () => {
    // Names 'pending' as the status this step starts from, which matches the condition for showing
    // the button.
    const status = ownStep(['pending'], 'seen', labelsOf(NOTE_STATUS_META))
    // Closes on success; after a failure the sheet stays open, so the user can try again.
    if (await reportFailure(review.update(note.id, { status }))) onClose()
  }
  // The note itself is the prefill, so an earlier response appears in the field and can be
  // changed. Saving sends the response and the 'resolved' status in one update, so a note does not
  // get one without the other.
  return (
    <RecordForm
      visible={!!opened}
      onClose={onClose}
      short
      title="الرد على الطلب"
      saveLabel="إرسال الرد"
      cancellable
      schema={schema}
      empty={empty}
      prefill={note}
      invalidTitle={null}
      busy={review.isBusy(note.id)}
      save={({ response }) =>
        update(note.id, { status: 'resolved', response: ownStep([note.response], response) })
      }
    >
      <Card padding={12} elevation="none" style={{ gap: 6 }}>
        <NoteText note={note} />
        <AttachmentLink note={note} />
      </Card>
      <TextEntry name="response" label="الرد" placeholder="اكتب ردك هنا..." multiline />
      {note.status === 'pending' ? (
        <Button
          variant="outline"
          label="تمت المراجعة"
          loading={review.isBusy(note.id)}
          disabled={isBusy(note.id)}
          onPress={markSeen}
        />
      ) : null}
    </RecordForm>
  )
}
