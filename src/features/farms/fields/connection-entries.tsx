/*
 * Offers two switches for a farm form. They must stand inside a FormProvider, whose values include
 * both fields as booleans.
 */
import { useFormContext } from 'react-hook-form'
import { SwitchEntry } from '@/ui/forms/form-fields'

type ConnectionValues = { has_electricity: boolean; has_roads: boolean }

const states = { on: 'متاحة', off: 'غير متاحة' }

/** Whether power and roads reach the farm. */
export function ConnectionEntries() {
  // The type argument is only a promise to the compiler; nothing checks at run time that the form
  // has these fields.
  const { control } = useFormContext<ConnectionValues>()
  return (
    <>
      <SwitchEntry control={control} name="has_electricity" label="الكهرباء" states={states} />
      <SwitchEntry control={control} name="has_roads" label="طرق الوصول" states={states} />
    </>
  )
}
