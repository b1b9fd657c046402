import { wholeNumber } from '@/ui/forms/value-kinds'

/** How many animals were born or are sold; an empty field means one. */
export const headCount = wholeNumber
  .transform((count) => count ?? 1)
  .refine((count) => count > 0, 'أقل عدد هو 1')
