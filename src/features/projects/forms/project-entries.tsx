/*
 * Gives the entries of the project form, in parts that a form can put together. What is shown
 * depends on the type: herds come from `HERDS`, the rest from a `ProjectFieldConfig` passed in by
 * the caller. The entries are tied to the form by field name, and the names are those of
 * `emptyProject`. Two parts also watch a field, so they must be rendered inside the form's
 * provider.
 */
import type { ReactNode } from 'react'
import { useWatch } from 'react-hook-form'
import { HERD_GROUPS, HERDS } from '@/features/farm-records'
import { getCurrencySymbol } from '@/lib/currencies'
import { entriesOf } from '@/ui/forms/entries'
import { SideBySide } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { TitledCard } from '@/ui/titled-card'
import { areaUnit } from '../size-texts'
import type { emptyProject } from './project-values'
import { computeAgeFromDate } from '../project-duration'
import type { ProjectFieldConfig } from '../project-fields'

const entries = entriesOf<typeof emptyProject>()
export const { AmountEntry, TextEntry, ChipEntry, DateEntry } = entries

type Configured = { config: ProjectFieldConfig }

/**
 * Gives nothing for a type without a section label, and then the children are left out as well.
 */
export function HerdEntries({ type, children }: { type: string; children?: ReactNode }) {
  const herd = HERDS[type]
  if (!herd?.sectionLabel) return null
  return (
    <TitledCard title={herd.sectionLabel}>
      <SideBySide>
        {HERD_GROUPS.flatMap((group) => {
          // A group without an entry label yields an empty array, which `flatMap` drops, so no gap
          // is left in the row.
          const label = herd[group].entryLabel
          return label ? (
            <AmountEntry
              key={group}
              name={group}
              label={label}
              placeholder="0"
              keyboardType="number-pad"
            />
          ) : (
            []
          )
        })}
      </SideBySide>
      {children}
    </TitledCard>
  )
}

/** «المساحة (اختياري)» becomes «المساحة (دونم) - اختياري». */
const withUnit = (label: string, unit: string) =>
  `${label} (${unit})`.replace(/ \(اختياري\)(.*)/, '$1 - اختياري')

/**
 * The watched unit is written into the area's label as soon as another is chosen. For trees and
 * livestock the configured label is used as it stands.
 */
export function SizeEntries({ config }: Configured) {
  const unit = areaUnit(useWatch({ name: 'unit' }))
  const namesUnit = config.isTree || config.isLivestock
  return (
    <>
      {config.showArea ? (
        <AmountEntry
          name="area"
          label={namesUnit ? config.areaLabel : withUnit(config.areaLabel, unit)}
          placeholder="مثال: 5.0"
        />
      ) : null}
      {config.showQuantity ? (
        <AmountEntry
          name="quantity"
          label={config.quantityLabel}
          placeholder={config.quantityPlaceholder}
        />
      ) : null}
    </>
  )
}

/**
 * Writes the `unit` field that `SizeEntries` watches, so a choice here also changes the area's
 * label there.
 */
export const UnitEntry = ({ config }: Configured) => (
  <ChipEntry name="unit" label="الوحدة المستخدمة" options={config.unitOptions} keepsChoice />
)

export function SeasonEntries({ config }: Configured) {
  // The hook has to run before the early return, because React needs the same hooks in the same
  // order on every render.
  const age = computeAgeFromDate(useWatch({ name: 'planting_date' }))
  // This also hides the harvest date, even if the config shows one.
  if (!config.showPlantingDate) return null
  return (
    <>
      <DateEntry name="planting_date" label={config.plantingDateLabel} />
      <Facts facts={[{ icon: 'clock', text: config.isTree && age && `عمر الأشجار: ${age}` }]} />
      {config.showHarvestDate ? (
        <DateEntry name="harvest_date" label="التاريخ المتوقع للحصاد (اختياري)" />
      ) : null}
    </>
  )
}

export const DetailsEntry = () => (
  <TextEntry
    name="details"
    label="تفاصيل المشروع"
    placeholder="اكتب تفاصيل المشروع الكاملة..."
    multiline
  />
)

/**
 * The currency only changes the label; the typed amount is not converted here.
 */
export const CapitalEntry = ({ currency }: { currency?: string | null }) => (
  <AmountEntry
    name="founding_capital"
    label={`رأس المال التأسيسي (${getCurrencySymbol(currency)})`}
    placeholder="مثال: 50000"
  />
)
