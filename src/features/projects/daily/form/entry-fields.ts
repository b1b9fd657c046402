/*
 * Ties the shared form entries to the daily form's type.
 */
import { type FieldPath, useWatch } from 'react-hook-form'
import { entriesOf } from '@/ui/forms/entries'
import type { DailyRecordForm } from './entry-values'

export const {
  TextEntry,
  AmountEntry,
  ChipEntry,
  MultiChipEntry,
  SelectEntry,
  DateEntry,
  SwitchEntry,
} = entriesOf<DailyRecordForm>()

/**
 * Redraws its caller whenever the named field changes; it needs the surrounding form's context.
 */
export const useTyped = <Name extends FieldPath<DailyRecordForm>>(name: Name) =>
  useWatch<DailyRecordForm, Name>({ name })
