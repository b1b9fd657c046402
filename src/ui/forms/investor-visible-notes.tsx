import { entriesOf } from './entries'

/** Stands under whatever a farm's investor reads too. */
export const READ_BY_INVESTOR = 'يقرأ العميل / المستثمر ما تكتبه هنا'

const { TextEntry } = entriesOf<{ notes: string }>()

/** The notes on a farm, or on something that belongs to it. */
export const InvestorVisibleNotes = ({ placeholder }: { placeholder?: string }) => (
  <TextEntry
    name="notes"
    label="ملاحظات"
    hint={READ_BY_INVESTOR}
    multiline
    placeholder={placeholder}
  />
)
