/*
 * Lets the user choose a farm's currency in the surrounding form, which must hold a `currency`
 * field.
 */
import { useController, useFormContext } from 'react-hook-form'
import { CURRENCY_OPTIONS } from '@/ui/currencies'
import { SelectField } from '@/ui/select-field'

/**
 * Built once on loading the module, with the symbol before the name; the form stores only `value`.
 */
const options = CURRENCY_OPTIONS.map(({ value, label, symbol }) => ({
  value,
  label: `${symbol} ${label}`,
}))

/** The currency of every amount of the farm and its projects. */
export function CurrencyEntry() {
  const { control } = useFormContext<{ currency: string }>()
  // SelectField takes a value and a callback rather than `control`, so useController makes the
  // link to the form.
  const { field } = useController({ control, name: 'currency' })
  return (
    <SelectField
      label="عملة المزرعة"
      placeholder="اختر العملة"
      value={field.value}
      options={options}
      onChange={field.onChange}
    />
  )
}
