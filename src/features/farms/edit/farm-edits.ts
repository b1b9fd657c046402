/*
 * Defines which fields of a farm the edit form holds, how they are checked, and what the form
 * starts from. Only the name is declared as required; currency and status accept any string.
 */
import { z } from 'zod'
import { amountText, optionalText, requiredText } from '@/ui/forms/value-kinds'

/** What the edit sheet may change of a farm. */
export const farmEdits = z.object({
  name: requiredText('اسم المزرعة مطلوب'),
  investor_id: optionalText,
  owner_name: optionalText,
  city: optionalText,
  region: optionalText,
  address: optionalText,
  land_price: amountText,
  area_total: amountText,
  area_cultivated: amountText,
  soil_type: optionalText,
  water_source: optionalText,
  currency: z.string(),
  status: z.string(),
  notes: optionalText,
  establishment_date: optionalText,
  management_start_date: optionalText,
  management_end_date: optionalText,
})

/**
 * The type before parsing, which is what the inputs hold.
 */
export type FarmEdits = z.input<typeof farmEdits>

/**
 * Typed as FarmEdits, so a field added to the schema without a starting value here fails to
 * compile.
 */
export const emptyFarmEdits: FarmEdits = {
  name: '',
  investor_id: '',
  owner_name: '',
  city: '',
  region: '',
  address: '',
  land_price: '',
  area_total: '',
  area_cultivated: '',
  soil_type: '',
  water_source: '',
  currency: 'USD',
  status: 'active',
  notes: '',
  establishment_date: '',
  management_start_date: '',
  management_end_date: '',
}
