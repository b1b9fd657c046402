/*
 * Draws a note about an employee as a card and counts a list of notes by status. NoteCard puts
 * NoteText and AttachmentLink inside a RecordCard and adds the answer once there is one; both
 * parts are exported, so they can also be shown without the card. The handlers shape the card:
 * onPress makes the body a button and moves the link into the actions, onDelete adds the delete
 * button. Nothing here holds state, so what shows follows from the props alone.
 */
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { isWebAddress, openWebAddress } from '@/lib/web-addresses'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { type EmployeeNote, NOTE_STATUS_META, NOTE_TYPE_META } from './employee-note'

/**
 * A handler that is left out takes its control with it: no onPress means a body that does not
 * open, no onDelete means no delete button.
 */
type NoteCardProps = {
  note: Waiting<EmployeeNote>
  /** The heading of the management's answer. */
  responseLabel: string
  /**
   * Must hold at least one status, because the first key is the fallback.
   */
  statuses?: StatusTable
  onPress?: () => void
  onDelete?: () => void
}

/** The key, or the table's first one if the table lacks it. */
const keyOrFirst = (table: StatusTable, key = '') => (key in table ? key : Object.keys(table)[0])

/**
 * A type or status that its table lacks, or that is missing, is shown as the table's first key.
 * With a table of pending and resolved, in that order, an unknown status gets the pending badge,
 * so the order of the table's keys matters.
 */
export function NoteCard(props: NoteCardProps) {
  const { note, responseLabel, statuses = NOTE_STATUS_META, onPress, onDelete } = props
  return (
    <RecordCard
      waiting={note.waiting}
      badges={
        <>
          <StatusBadge of={NOTE_TYPE_META} status={keyOrFirst(NOTE_TYPE_META, note.type)} />
          <StatusBadge of={statuses} status={keyOrFirst(statuses, note.status)} />
        </>
      }
      actions={
        <>
          {/* The body of a card that opens is one button, which can't contain another. */}
          {onPress ? <AttachmentLink note={note} /> : null}
          {onDelete ? (
            <IconButton
              icon="trash-2"
              size={18}
              color="danger"
              label={`حذف ${note.title}`}
              onPress={onDelete}
            />
          ) : null}
        </>
      }
      onPress={onPress}
    >
      <NoteText note={note} />
      {onPress ? null : <AttachmentLink note={note} />}
      {note.response ? (
        <Card padding={10} elevation="none" style={{ backgroundColor: Colors.light.successLight }}>
          <Text weight="bold" size={12} color="success">
            {responseLabel}
          </Text>
          <Text>{withNumbersInOrder(note.response)}</Text>
        </Card>
      ) : null}
    </RecordCard>
  )
}

/**
 * The employee may be missing from the note; both parts are then undefined and the joined text is
 * empty. The filter keeps the dash out unless both are there: "Sami" and "E7" give "Sami — E7", a
 * code alone gives "E7".
 */
export function NoteText({ note }: { note: EmployeeNote }) {
  const { full_name, employee_code } = note.permanent_employees ?? {}
  return (
    <>
      <Text weight="bold" size={15}>
        {note.title}
      </Text>
      <Text>{withNumbersInOrder(note.body)}</Text>
      <Facts
        facts={[
          { icon: 'user', text: [full_name, employee_code].filter(Boolean).join(' — ') },
          { icon: 'calendar', text: formatDate(note.created_at) },
        ]}
      />
    </>
  )
}

/**
 * Gives nothing when the address is missing or fails isWebAddress, so openWebAddress is called
 * only with an address that passed that check.
 */
export function AttachmentLink({ note: { attachment_url: address } }: { note: EmployeeNote }) {
  if (!address || !isWebAddress(address)) return null
  return (
    <Button
      size="sm"
      variant="ghost"
      label="عرض المرفق"
      style={{ alignSelf: 'flex-start', paddingHorizontal: 0 }}
      icon={<Icon name="paperclip" size={14} color="primary" />}
      onPress={() => void openWebAddress(address)}
    />
  )
}

type NoteCountersProps = { list: { rows: EmployeeNote[]; loading: boolean; error: string | null } }

/** Hidden until the list is loaded, because the notes that wait on the phone are not all. */
export function NoteCounters({ list: { rows: notes, loading, error } }: NoteCountersProps) {
  // A reload or an error hides the tiles even when rows are there, and an empty list shows no row
  // of zeros.
  if (notes.length === 0 || loading || error) return null
  // A note without a status counts as pending. Notes with no status, 'pending' and 'resolved' give
  // 3, 2 and 1. A note with another status is in the total only, so the last two figures need not
  // add up to the first.
  const count = (wanted: string) =>
    notes.filter(({ status = 'pending' }) => status === wanted).length
  return (
    <Column style={{ marginBottom: 12 }}>
      <FigureTiles
        figures={[
          { label: 'الإجمالي', value: notes.length },
          { label: 'بانتظار الرد', value: count('pending'), color: HUES.brightOrange },
          { label: 'تمت الاستجابة', value: count('resolved'), color: HUES.green },
        ]}
      />
    </Column>
  )
}
