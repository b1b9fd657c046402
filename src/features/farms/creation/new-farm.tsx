/*
 * Provides what the two wizards for a new farm have in common: the base schema with its usual
 * values, entries bound to that schema, and the pieces of the review step. Each wizard extends
 * newFarm and builds its empty values from the result together with USUAL_VALUES. The entries
 * reach the form by field name, so they work in either wizard as long as the extended schema keeps
 * these names.
 */
import type { ReactNode } from 'react'
import { z } from 'zod'
import { DEFAULT_CURRENCY } from '@/lib/currencies'
import { Card } from '@/ui/card'
import { CodeEntry } from '@/ui/forms/code-entry'
import { entriesOf } from '@/ui/forms/entries'
import { amountText, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'

/** The fields that both forms for a new farm share. */
export const newFarm = z.object({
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
  currency: z.string().transform((code) => code || DEFAULT_CURRENCY),
  has_electricity: z.boolean(),
  has_roads: z.boolean(),
  notes: optionalText,
})

/**
 * Starting values for the fields that should not begin empty. Clearing the currency still saves
 * DEFAULT_CURRENCY through the transform, but a cleared country fails validation.
 */
export const USUAL_VALUES = { country: 'المملكة العربية السعودية', currency: DEFAULT_CURRENCY }

/**
 * Typed on the schema's input, since entries deal with values before they are transformed.
 */
const { TextEntry, SwitchEntry } = entriesOf<z.input<typeof newFarm>>()

/**
 * The examples are placeholders, number first and then name, as in 'FM-001' and 'مزرعة الوفاء';
 * they are not saved.
 */
export const NameEntries = ({ examples: [code, name] }: { examples: [string, string] }) => (
  <>
    <CodeEntry name="farm_code" label="رقم المزرعة" placeholder={code} path="/farms/next-code" />
    <TextEntry name="name" label="اسم المزرعة" required placeholder={name} />
  </>
)

/**
 * The placeholder equals the starting value, so it comes into view once the field has been
 * cleared.
 */
export const CountryEntry = () => (
  <TextEntry name="country" label="الدولة" required placeholder={USUAL_VALUES.country} />
)

/**
 * Shared by the switches and by availability, so the review uses the same words as the entry step.
 */
const states = { on: 'متاحة', off: 'غير متاحة' }

/**
 * Returns a text for false too, so ReviewCard keeps the line instead of dropping it as empty.
 */
export const availability = (isThere: boolean) => (isThere ? states.on : states.off)

/** Whether power and roads reach the farm. */
export const ConnectionEntries = () => (
  <>
    <SwitchEntry name="has_electricity" label="الكهرباء" states={states} />
    <SwitchEntry name="has_roads" label="طرق الوصول" states={states} />
  </>
)

/**
 * Marked as a header for screen readers, which the bold text alone would not tell them.
 */
export const StepHeading = ({ title }: { title: string }) => (
  <Text weight="bold" size={17} accessibilityRole="header">
    {title}
  </Text>
)

/**
 * A card can carry rows, children or both; the children come below the rows.
 */
type ReviewCardProps = {
  title: string
  /**
   * The label is also the React key, so it must not occur twice in one card. An empty value drops
   * the line, and a caller that wants to keep it passes a dash.
   */
  rows?: [label: string, value: string][]
  /**
   * For content that is not a label with a value, such as a note or a switch.
   */
  children?: ReactNode
}

/** What was entered, line by line; a line without a value is left out. */
export const ReviewCard = ({ title, rows = [], children }: ReviewCardProps) => (
  <Card>
    <Column>
      <Text weight="bold">{title}</Text>
      {rows.map(([label, value]) =>
        value ? (
          <Row key={label} style={{ alignItems: 'flex-start' }}>
            <Text color="mutedForeground" style={{ flex: 2 }}>
              {label}:
            </Text>
            <Text weight="semibold" style={{ flex: 3 }}>
              {value}
            </Text>
          </Row>
        ) : null,
      )}
      {children}
    </Column>
  </Card>
)
