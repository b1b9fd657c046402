/*
 * Defines what is asked when a farm is established, how the form starts and how the result becomes
 * a NewFarm. The form holds the schema's input, validation turns it into output, and
 * establishedFarm adds the fields that are not asked for.
 */
import type { z } from 'zod'
import type { Profile } from '@/lib/session'
import { optionalText } from '@/ui/forms/value-kinds'
import type { NewFarm } from '../records/farm'
import { commonValues, emptyCommonValues } from './new-farm-values'

export const establishmentValues = commonValues.extend({
  soil_type: optionalText,
  water_source: optionalText,
  establishment_date: optionalText,
})

/**
 * The input type, because the form holds values as typed, before the transforms run.
 */
export type EstablishmentValues = z.input<typeof establishmentValues>

/**
 * The annotation makes the compiler complain when a field that the schema requires has no starting
 * value here.
 */
export const emptyEstablishment: EstablishmentValues = {
  ...emptyCommonValues,
  soil_type: '',
  water_source: '',
  establishment_date: '',
}

/** A farm being established belongs to the branch of whoever begins it. */
export const establishedFarm = (
  values: z.output<typeof establishmentValues>,
  profile: Profile | null,
): NewFarm => ({
  ...values,
  branch_id: profile?.branch_id ?? null,
  address: null,
  status: 'active',
  flow_type: 'establish',
  management_start_date: null,
  management_end_date: null,
  management_type: null,
  assigned_engineer_id: null,
  created_by: profile?.id ?? '',
})
