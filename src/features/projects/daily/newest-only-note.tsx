/*
 * Supplies a small warning text while the list may lack its oldest records.
 */
import { NEWEST_ONLY_NOTE } from '@/features/farm-records'
import { Facts } from '@/ui/record-card'

export const NewestOnlyNote = ({ list }: { list: { mayLackOldest: boolean } }) => (
  <Facts
    size={12}
    facts={[{ icon: 'info', text: list.mayLackOldest && NEWEST_ONLY_NOTE, color: 'warning' }]}
  />
)
