import type { FieldValues, UseFormReturn } from 'react-hook-form'
import { useNextCode } from '@/ui/forms/use-next-code'

/** Proposes the next free farm number for a form whose `farm_code` is still empty. */
export function useFarmCode<Values extends FieldValues & { farm_code: string }, Output>(
  form: UseFormReturn<Values, unknown, Output>,
  visible: boolean,
) {
  const { getValues, setValue } = form as unknown as UseFormReturn<{ farm_code: string }>
  return useNextCode('/farms/next-code', visible, (code) => {
    if (!getValues('farm_code')) setValue('farm_code', code)
  })
}
