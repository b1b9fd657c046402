/*
 * Shows the cut-off text as a warning while the list's `isCutOff` is set.
 */
import { CUT_OFF_NOTE } from '@/features/farm-records'
import { Facts } from '@/ui/record-card'

export const CutOffNote = ({ list }: { list: { isCutOff: boolean } }) => (
  <Facts
    size={12}
    facts={[{ icon: 'info', text: list.isCutOff && CUT_OFF_NOTE, color: 'warning' }]}
  />
)
