/*
 * Lets the user pick a farm's owner from the customers and keeps two form fields in step: the
 * customer's id and their name. `current` is the owner already recorded, if there is one.
 */
import { useController, useFormContext } from 'react-hook-form'
import { SelectPicker } from '@/ui/forms/select-picker'
import type { Option } from '@/ui/option-sheet'
import { useCustomerChoices } from '../records/choices'

type OwnerValues = { investor_id: string; owner_name: string }

/** The customer who owns the farm. Choosing one also writes down their name. */
export function OwnerEntry({ current }: { current?: Option }) {
  const { control, setValue } = useFormContext<OwnerValues>()
  const { field } = useController({ control, name: 'investor_id' })
  const { options, loading } = useCustomerChoices()
  // While the list loads, or if it lacks the recorded owner, `current` is put in front so that the
  // picker can still show its label. With A and B listed and C current, the offer is C, A, B; once
  // C is listed, it isn't added twice.
  const isListed = !current || options.some(({ value }) => value === current.value)
  const offered = isListed ? options : [current, ...options]

  const choose = (id: string) => {
    field.onChange(id)
    const owner = offered.find(({ value }) => value === id)
    // setValue doesn't mark a field as changed by default, hence shouldDirty. An id that isn't
    // among those offered leaves the earlier name in place.
    if (owner) setValue('owner_name', owner.label, { shouldDirty: true })
  }

  return (
    <SelectPicker
      label="العميل / المستثمر (صاحب المزرعة)"
      value={field.value}
      options={offered}
      onSelect={choose}
      loading={loading}
    />
  )
}
