/*
 * Offers the text fields for a farm's price and its total and cultivated areas. The surrounding
 * form holds them as strings, so turning them into numbers is left to whoever submits it.
 */
import { useFormContext } from 'react-hook-form'
import { TextEntry } from '@/ui/forms/form-fields'

type LandValues = { land_price: string; area_total: string; area_cultivated: string }

/** What the land cost and how much there is of it; the examples are areas in dunums. */
export function LandAmounts({ examples }: { examples?: [total: string, cultivated: string] }) {
  const { control } = useFormContext<LandValues>()
  // Examples are placeholders, never values. With ['50', '30'] the fields hint at 100000, 50 and
  // 30; without examples none has a hint, the price included.
  return (
    <>
      <TextEntry
        control={control}
        name="land_price"
        label="سعر المزرعة / الأرض"
        keyboardType="decimal-pad"
        placeholder={examples && '100000'}
      />
      <TextEntry
        control={control}
        name="area_total"
        label="المساحة الإجمالية (دونم)"
        keyboardType="decimal-pad"
        placeholder={examples?.[0]}
      />
      <TextEntry
        control={control}
        name="area_cultivated"
        label="المساحة المزروعة (دونم)"
        keyboardType="decimal-pad"
        placeholder={examples?.[1]}
      />
    </>
  )
}
