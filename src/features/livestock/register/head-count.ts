import { wholeNumber } from '@/ui/forms/value-kinds'

/** How many were born or are sold: one, unless more are typed. */
export const headCount = wholeNumber
  .transform((count) => count ?? 1)
  .refine((count) => count > 0, 'أقل عدد هو 1')
