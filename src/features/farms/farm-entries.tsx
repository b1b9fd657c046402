import { useFormContext } from 'react-hook-form'
import { useCustomerChoices } from '@/lib/choices'
import { type Option, optionsOf } from '@/lib/labels'
import { CURRENCY_OPTIONS } from '@/lib/currencies'
import { entriesOf } from '@/ui/forms/entries'
import { SOIL_TYPE_LABELS, WATER_SOURCE_LABELS } from '@/features/farm-records'

/** The fields that all forms of a farm share. */
type Values = Record<
  | 'investor_id'
  | 'owner_name'
  | 'land_price'
  | 'area_total'
  | 'area_cultivated'
  | 'soil_type'
  | 'water_source'
  | 'currency',
  string
>

const { AmountEntry, ChipEntry, SelectEntry } = entriesOf<Values>()

/** The customer who owns the farm. Choosing one also fills in their name. */
export function OwnerEntry({ current }: { current?: Option | null }) {
  const { setValue } = useFormContext<Values>()
  return (
    <SelectEntry
      name="investor_id"
      label="العميل / المستثمر (صاحب المزرعة)"
      {...useCustomerChoices()}
      current={current}
      onChosen={(id, { label }) => id && setValue('owner_name', label)}
    />
  )
}

/** The price and the area of the land. The examples are areas in dunums. */
export const LandAmounts = ({ examples }: { examples?: [total: string, cultivated: string] }) => (
  <>
    <AmountEntry name="land_price" label="سعر المزرعة / الأرض" placeholder={examples && '100000'} />
    <AmountEntry name="area_total" label="المساحة الإجمالية (دونم)" placeholder={examples?.[0]} />
    <AmountEntry
      name="area_cultivated"
      label="المساحة المزروعة (دونم)"
      placeholder={examples?.[1]}
    />
  </>
)

export const SoilAndWater = ({ keepsChoice }: { keepsChoice?: boolean }) => (
  <>
    <ChipEntry
      name="soil_type"
      label="نوع التربة"
      options={optionsOf(SOIL_TYPE_LABELS)}
      keepsChoice={keepsChoice}
    />
    <ChipEntry
      name="water_source"
      label="مصدر المياه"
      options={optionsOf(WATER_SOURCE_LABELS)}
      keepsChoice={keepsChoice}
    />
  </>
)

const currencies = CURRENCY_OPTIONS.map(({ value, label, symbol }) => ({
  value,
  label: `${symbol} ${label}`,
}))

/** The currency of every amount of the farm and its projects. */
export const CurrencyEntry = ({ hint }: { hint?: string }) => (
  <SelectEntry
    name="currency"
    label="عملة المزرعة"
    placeholder="اختر العملة"
    hint={hint}
    options={currencies}
    none=""
  />
)
