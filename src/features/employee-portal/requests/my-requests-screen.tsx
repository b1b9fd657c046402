/*
 * Shows an employee's own notes and requests, filtered by type, and lets them write or delete one.
 * The chosen type goes to `useRecordList`, so a different chip asks for a different list instead
 * of filtering the loaded one. Writing happens in `NewNoteModal`, which stays mounted so that an
 * unfinished text survives closing. Support mode takes away writing and deleting together.
 */
import { useState } from 'react'
import { NOTE_STATUS_META, NoteCard, NoteCounters } from '@/features/employees'
import { optionsOf } from '@/lib/labels'
import { useFilter, useRecordList } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { Icon } from '@/ui/icon'
import { Screen } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import type { StatusTable } from '@/ui/status-badge'
import { NewNoteModal } from './new-note-modal'
import { ownNoteKind } from './own-notes'

/**
 * The keys are the values passed on as `type`; their order here sets the order of the chips, with
 * `all` in the middle.
 */
const typeChips = optionsOf({ request: 'الطلبات', all: 'الكل', note: 'الملاحظات' }).map((chip) => ({
  ...chip,
  color: 'primary',
}))

// Muted, because the sender can only wait for the answer.
const statuses: StatusTable = {
  ...NOTE_STATUS_META,
  pending: { label: 'بانتظار الرد', variant: 'muted' },
}

/** An employee's notes and requests to the management, with the answers. */
export function MyRequestsScreen() {
  // Starts with `all`, which is also one of the chips, so one chip is marked from the beginning.
  const [type, setType] = useFilter('all', ownNoteKind)
  const [writing, setWriting] = useState(false)
  // Counts the notes sent and serves as the modal's `key`. Going from 0 to 1 after the first one
  // makes React mount a new, empty form; otherwise the sent text would still be there at the next
  // opening.
  const [sent, setSent] = useState(0)
  // `archive` is taken out for the delete button; the rest is what the list and the counters need.
  const { archive, ...list } = useRecordList(ownNoteKind, { type })
  // Undefined in support mode. The button in the title, the action of the empty list and the
  // delete button on each card all depend on this one value, so none of them can be forgotten.
  const write = useSupportMode().isSupportMode ? undefined : () => setWriting(true)

  return (
    <Screen>
      <ScreenTitle title="طلباتي وملاحظاتي">
        {write ? (
          <Button
            label="جديد"
            size="sm"
            icon={<Icon name="plus" size={16} color="primaryForeground" />}
            onPress={write}
          />
        ) : null}
      </ScreenTitle>
      <FilterChips plain options={typeChips} value={type} onChange={setType} />
      <RecordList
        filterKey={type}
        list={list}
        loadingMessage="جار التحميل..."
        header={<NoteCounters list={list} />}
        empty={{
          icon: 'message-square',
          title: 'لا توجد طلبات أو ملاحظات',
          description: 'اضغط جديد لإضافة طلب أو ملاحظة',
          actionLabel: 'إضافة',
          onAction: write,
        }}
        card={(note) => (
          <NoteCard
            note={note}
            statuses={statuses}
            responseLabel="رد الإدارة:"
            onDelete={write && (() => reportFailure(archive(note.id), 'فشل في الحذف'))}
          />
        )}
      />
      <NewNoteModal
        key={sent}
        visible={writing}
        onClose={() => setWriting(false)}
        onSaved={() => setSent(sent + 1)}
      />
    </Screen>
  )
}
