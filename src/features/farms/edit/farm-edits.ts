import { z } from 'zod'
import { amountText, requiredText, trimmedText } from '@/ui/forms/value-kinds'

/** What the edit sheet may change of a farm. */
export const farmEdits = z.object({
  name: requiredText('اسم المزرعة مطلوب').transform((name) => name.trim()),
  investor_id: trimmedText,
  owner_name: trimmedText,
  city: trimmedText,
  region: trimmedText,
  address: trimmedText,
  land_price: amountText,
  area_total: amountText,
  area_cultivated: amountText,
  soil_type: trimmedText,
  water_source: trimmedText,
  currency: z.string(),
  status: z.string(),
  notes: trimmedText,
  establishment_date: trimmedText,
  management_start_date: trimmedText,
  management_end_date: trimmedText,
})

export type FarmEdits = z.input<typeof farmEdits>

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
