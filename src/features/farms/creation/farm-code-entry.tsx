import { useFormContext, useWatch } from 'react-hook-form'
import { TextEntry } from '@/ui/forms/form-fields'

type FarmCodeEntryProps = {
  placeholder: string
  /** The next free code of the server, once it is known. */
  suggested: string | null
  loading: boolean
}

/** The farm's number. The free one fills the empty field; beside another one it stays a hint. */
export function FarmCodeEntry({ placeholder, suggested, loading }: FarmCodeEntryProps) {
  const { control } = useFormContext<{ farm_code: string }>()
  const typed = useWatch({ control, name: 'farm_code' })
  const isOther = suggested !== null && suggested !== typed
  return (
    <TextEntry
      control={control}
      name="farm_code"
      label="رقم المزرعة"
      required
      placeholder={loading ? 'جاري التحميل...' : placeholder}
      hint={isOther ? `الرقم المتاح التالي: ${suggested}` : undefined}
    />
  )
}
