/*
 * Ties the farm_code field of the surrounding form to the lookup of the next free code, which
 * drives the filled-in value, the placeholder while loading and the hint.
 */
import { useFormContext, useWatch } from 'react-hook-form'
import { TextEntry } from '@/ui/forms/form-fields'
import { useNextCode } from '@/ui/forms/use-next-code'
import { leftToRight } from '@/ui/left-to-right'

/** The farm's number. The free one fills the empty field; beside another one it stays a hint. */
export function FarmCodeEntry({ placeholder }: { placeholder: string }) {
  // getValues is read when the code arrives, not when the component rendered, so a number typed
  // during loading is not overwritten.
  const { control, getValues, setValue } = useFormContext<{ farm_code: string }>()
  const typed = useWatch({ control, name: 'farm_code' })
  const { suggested, loading } = useNextCode('/farms/next-code', (code) => {
    if (!getValues('farm_code')) setValue('farm_code', code)
  })
  // With FM-007 suggested and FM-003 typed the hint appears; with FM-007 typed, or no suggestion
  // yet, it does not. Clearing the field brings it back.
  const isOther = suggested !== null && suggested !== typed
  return (
    <TextEntry
      control={control}
      name="farm_code"
      label="رقم المزرعة"
      required
      placeholder={loading ? 'جاري التحميل...' : placeholder}
      hint={isOther ? `الرقم المتاح التالي: ${leftToRight(suggested)}` : undefined}
    />
  )
}
