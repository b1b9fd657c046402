import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { Text } from './text'
import { TitledCard } from './titled-card'

/** A record's notes. Without notes there is no card. */
export const NotesCard = ({ notes }: { notes: string | null | undefined }) =>
  notes ? (
    <TitledCard title="ملاحظات">
      <Text>{withNumbersInOrder(notes)}</Text>
    </TitledCard>
  ) : null
