import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { Text } from './text'
import { TitledCard } from './titled-card'

/** What somebody wrote about a record; nothing without notes. */
export const NotesCard = ({ notes }: { notes: string | null | undefined }) =>
  notes ? (
    <TitledCard title="ملاحظات">
      <Text>{withNumbersInOrder(notes)}</Text>
    </TitledCard>
  ) : null
