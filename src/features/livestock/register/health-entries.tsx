/*
 * Gives the forms of animals and births their shared health part, as schema fields and as the
 * inputs that fill them. The names in `healthFields` and in the list must agree, since each input
 * finds its value by its path, such as `treatments.0.medicine`. A new row starts with today's date
 * and empty texts. Its medicine or vaccine type must be filled in before the form is valid, while
 * the reason may stay empty.
 */
import { z } from 'zod'
import { today } from '@/lib/dates'
import { HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { entriesOf } from '@/ui/forms/entries'
import { RowsEntry } from '@/ui/forms/rows-entry'
import { requiredText } from '@/ui/forms/value-kinds'
import type { StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { coloredOptions } from './colored-options'

/** `looseObject` keeps the fields of an entry that the form doesn't show. */
export const healthFields = {
  health_status: z.string(),
  treatments: z.array(
    z.looseObject({
      date: z.string(),
      medicine: requiredText('اسم الدواء مطلوب'),
      reason: z.string().trim(),
    }),
  ),
  vaccines: z.array(z.looseObject({ date: z.string(), type: requiredText('نوع اللقاح مطلوب') })),
}

/**
 * The loose `Record<string, string>` type lets the inputs take names built from a row's index, so
 * the compiler doesn't catch a misspelt one.
 */
const { ChipEntry, DateEntry, TextEntry } = entriesOf<Record<string, string>>()

/** The health of an animal or a birth in its form, with the treatments and vaccinations. */
export const LivestockHealthList = ({ states }: { states: StatusTable }) => (
  <>
    <ChipEntry
      name="health_status"
      label="الحالة الصحية"
      options={coloredOptions(states)}
      keepsChoice
    />
    <RowsEntry
      name="treatments"
      label="العلاجات"
      rowLabel="علاج"
      addLabel="إضافة علاج"
      newRow={() => ({ date: today(), medicine: '', reason: '' })}
      summary={({ medicine, date, reason }) => (
        <StoredCare name={medicine} date={date} reason={reason} color={HUES.amber} />
      )}
    >
      {(index) => (
        <>
          <TextEntry name={`treatments.${index}.medicine`} label="اسم الدواء" required />
          <TextEntry name={`treatments.${index}.reason`} label="السبب (اختياري)" />
          <DateEntry name={`treatments.${index}.date`} label="التاريخ" />
        </>
      )}
    </RowsEntry>
    <RowsEntry
      name="vaccines"
      label="اللقاحات"
      rowLabel="لقاح"
      addLabel="إضافة لقاح"
      newRow={() => ({ date: today(), type: '' })}
      summary={({ type, date }) => <StoredCare name={type} date={date} color={HUES.violet} />}
    >
      {(index) => (
        <>
          <TextEntry name={`vaccines.${index}.type`} label="نوع اللقاح" required />
          <DateEntry name={`vaccines.${index}.date`} label="التاريخ" />
        </>
      )}
    </RowsEntry>
  </>
)

/**
 * Vaccinations have no reason, so they leave it out.
 */
type StoredCareProps = { name: string; date: string; reason?: string; color: string }

/**
 * Empty parts are dropped before joining, so an entry with a reason but no date shows just the
 * reason, without a dash.
 */
const StoredCare = ({ name, date, reason, color }: StoredCareProps) => (
  <>
    <Text weight="semibold" color={color}>
      {name}
    </Text>
    <Text size={12} color="mutedForeground">
      {[date && formatDate(date), reason].filter(Boolean).join(' — ')}
    </Text>
  </>
)
