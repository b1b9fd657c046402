/*
 * Holds the schema part and the starting values that both kinds of new farm extend, so a change
 * here reaches both.
 */
import { z } from 'zod'
import { amountText, optionalText, requiredText } from '@/ui/forms/value-kinds'

/** What both ways of adding a farm ask for. */
export const commonValues = z.object({
  farm_code: requiredText('رقم المزرعة مطلوب'),
  name: requiredText('اسم المزرعة مطلوب (٢ أحرف على الأقل)', 2),
  investor_id: optionalText,
  owner_name: optionalText,
  country: requiredText('الدولة مطلوبة'),
  city: optionalText,
  region: optionalText,
  land_price: amountText,
  area_total: amountText,
  area_cultivated: amountText,
  currency: z.string().transform((code) => code || 'USD'),
  has_electricity: z.boolean(),
  has_roads: z.boolean(),
  notes: optionalText,
})

/**
 * Has to cover the fields of commonValues, because both sets of empty values spread it. The
 * currency starts as 'USD', and the schema's transform puts 'USD' back if the field is emptied.
 */
export const emptyCommonValues = {
  farm_code: '',
  name: '',
  investor_id: '',
  owner_name: '',
  country: 'المملكة العربية السعودية',
  city: '',
  region: '',
  land_price: '',
  area_total: '',
  area_cultivated: '',
  currency: 'USD',
  has_electricity: false,
  has_roads: false,
  notes: '',
}
