/*
 * Defines the questions for a managed farm, the form's starting values and the step from validated
 * values to a NewFarm.
 */
import type { z } from 'zod'
import type { Profile } from '@/lib/session'
import { optionalText, requiredText } from '@/ui/forms/value-kinds'
import type { NewFarm } from '../records/farm'
import { commonValues, emptyCommonValues } from './new-farm-values'

/**
 * The values are what the form stores and the record receives; the labels are for display, here
 * and in the review.
 */
export const MANAGEMENT_TYPE_OPTIONS = [
  { value: 'full', label: 'إدارة كاملة' },
  { value: 'technical', label: 'إشراف فني' },
  { value: 'consulting', label: 'استشاري' },
  { value: 'seasonal', label: 'موسمي' },
]

export const managementValues = commonValues.extend({
  branch_id: optionalText,
  assigned_engineer_id: optionalText,
  management_type: optionalText,
  management_start_date: requiredText('تاريخ بدء الإدارة مطلوب'),
  management_end_date: optionalText,
})

/**
 * The input side of the schema, matching what the form holds before validation.
 */
export type ManagementValues = z.input<typeof managementValues>

/**
 * Here management_start_date begins empty although it is required, so the user has to fill it in
 * before the values pass.
 */
export const emptyManagement: ManagementValues = {
  ...emptyCommonValues,
  branch_id: '',
  assigned_engineer_id: '',
  management_type: '',
  management_start_date: '',
  management_end_date: '',
}

/**
 * Branch and engineer come from the entered values, and the profile gives created_by alone. The
 * fixed fields follow the spread, so they would win over an entered value of the same name.
 */
export const managedFarm = (
  values: z.output<typeof managementValues>,
  profile: Profile | null,
): NewFarm => ({
  ...values,
  address: null,
  soil_type: null,
  water_source: null,
  status: 'under_management',
  flow_type: 'manage',
  establishment_date: null,
  created_by: profile?.id ?? '',
})
