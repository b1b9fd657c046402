import { entriesOf } from './entries'

/** The hint under a field that a farm's investor can read too. */
export const READ_BY_INVESTOR = 'يقرأ العميل / المستثمر ما تكتبه هنا'

const { TextEntry } = entriesOf<{ notes: string }>()

/** The notes of a farm, or of something that belongs to it. */
export const InvestorVisibleNotes = ({ placeholder }: { placeholder?: string }) => (
  <TextEntry
    name="notes"
    label="ملاحظات"
    hint={READ_BY_INVESTOR}
    multiline
    placeholder={placeholder}
  />
)
