/*
 * Draws the two cards in which a day's harvest is entered and then divided between sale and store.
 * They share no props for the amounts: both work on the surrounding form, so `SaleSection` reads
 * the quantity and unit entered in `ProductionSection`. The distribution and revenue it shows are
 * calculated for display and not written back to the form. For a nursery with items, choosing an
 * item also fills in the unit.
 */
import { useFormContext } from 'react-hook-form'
import {
  type DailyRecordCategory,
  type NurseryItem,
  SALE_STATUS_LABELS,
} from '@/features/farm-records'
import { optionsOf } from '@/lib/labels'
import { typedNumber } from '@/lib/text/numbers'
import { formatFigure, formatPrice, formatQuantity } from '@/ui/format'
import { ChipPicker } from '@/ui/forms/chip-picker'
import { useEntry } from '@/ui/forms/entries'
import { SideBySide } from '@/ui/layout'
import { Outcome } from '@/ui/figures/outcome'
import { Facts } from '@/ui/record-card'
import { TitledCard } from '@/ui/titled-card'
import { FIGURE_COLORS } from '../record-figures'
import { AmountEntry, ChipEntry, TextEntry, useTyped } from './entry-fields'
import { type DailyRecordForm, quantityField } from './entry-values'

const UNIT_HINTS: Partial<Record<DailyRecordCategory, string>> = {
  poultry: 'بيضة/كغ',
  nursery: 'نوع النبتة',
}

type ProductionSectionProps = {
  category: DailyRecordCategory
  /**
   * Any item here brings up the item picker and removes the unit field.
   */
  items: NurseryItem[]
  /** Why a nursery's items are missing. */
  failure: string | null
}

/**
 * The unit can be typed only when there are no items to pick. Otherwise the picked item's name is
 * the unit, and a typed one could contradict it.
 */
export const ProductionSection = ({ category, items, failure }: ProductionSectionProps) => (
  <TitledCard icon="package" title="كمية الإنتاج للبيع/التخزين">
    {items.length > 0 ? <NurseryItemEntry items={items} /> : null}
    <Facts facts={[{ icon: 'alert-circle', text: failure, color: 'danger' }]} />
    <SideBySide>
      <AmountEntry name="production_quantity" label="الكمية (اختياري)" placeholder="0.0" />
      {items.length > 0 ? null : (
        <TextEntry
          name="production_unit"
          label="الوحدة"
          placeholder={UNIT_HINTS[category] ?? 'كغ'}
        />
      )}
    </SideBySide>
    <Facts
      size={12}
      facts={[
        {
          text: 'اتركه فارغاً إذا كان السجل لمصاريف أو متابعة فقط. املأه إذا كنت تريد تسجيل بيع أو تخزين.',
        },
      ]}
    />
  </TitledCard>
)

/** The chosen item's name is stored as the record's unit. */
function NurseryItemEntry({ items }: { items: NurseryItem[] }) {
  const { setValue } = useFormContext<DailyRecordForm>()
  const label = 'صنف المنتج'
  // An id that isn't among the items gives an empty name, and so an empty unit if it is chosen.
  const nameOf = (chosen: string) => items.find(({ id }) => id === chosen)?.name ?? ''
  // `onChange` is kept out of the spread, because a choice has to update a second field as well.
  const { onChange, ...entry } = useEntry('nursery_item_id', label, nameOf)
  return (
    <ChipPicker
      {...entry}
      label={label}
      keepsChoice
      options={items.map(({ id, name, count }) => ({
        value: id,
        label: `${name} · ${formatQuantity(count, 'شتلة')}`,
      }))}
      onSelect={(chosen) => {
        // Both fields must change together. With the id alone, the quantity would still carry the
        // name of the item chosen before as its unit.
        onChange(chosen)
        setValue('production_unit', nameOf(chosen))
      }}
    />
  )
}

/**
 * Keyed by the value of the sale status. The colours are those of the record figures, so "stored"
 * looks the same here as in a record's row.
 */
const SALE_COLORS: Record<string, string> = {
  sold: FIGURE_COLORS.production,
  stored: FIGURE_COLORS.stored,
  split: FIGURE_COLORS.revenue,
}
const SALE_STATUSES = optionsOf(SALE_STATUS_LABELS).map((option) => ({
  ...option,
  color: SALE_COLORS[option.value],
}))

type SaleSectionProps = {
  category: DailyRecordCategory
  /** The unit of a herd's yield. */
  herdUnit: string
  /**
   * The currency symbol for the price label and the revenue.
   */
  symbol: string
  /** Whether the record sells stock or an animal: then there is no production to divide. */
  saleOnly: boolean
  /** Whether a new harvest is entered while there is stock. */
  hasStock: boolean
}

/** How the day's production is divided between sale and store. */
export function SaleSection(props: SaleSectionProps) {
  const { category, herdUnit, symbol, saleOnly, hasStock } = props
  const status = useTyped('sale_status')
  // For livestock this is the milk field, the same one that `splitOf` divides.
  const made = typedNumber(useTyped(quantityField(category)))
  const part = typedNumber(useTyped('sale_quantity'))
  const price = typedNumber(useTyped('sale_price_per_unit'))
  const typedUnit = useTyped('production_unit').trim() || 'وحدة'
  // A herd's yield is measured in the herd's unit, but a record that only sells keeps the unit in
  // its own field.
  const unit = category === 'livestock' && !saleOnly ? herdUnit : typedUnit
  const isSplit = status === 'split' && !saleOnly
  // The quantity that earns money. With 10 made and 4 typed as the part, "split" gives 4, "sold"
  // gives 10 and "stored" gives 0. A split without production also gives 0, so no revenue is
  // promised for it. A pure sale has no production and takes the typed quantity as it is.
  const sold = saleOnly || (isSplit && made > 0) ? part : status === 'sold' ? made : 0

  // The order of the cases matters: a pure sale must be handled before the test for missing
  // production, which would otherwise ask for a harvest that it doesn't have.
  const distribution = () => {
    if (saleOnly) return <Outcome text={`الكمية المباعة: ${formatQuantity(sold, unit)}`} />
    if (made <= 0) return <Outcome kind="loss" text="أدخل كمية الإنتاج أولاً" />
    if (status === 'sold')
      return <Outcome text={`كامل الإنتاج للبيع: ${formatQuantity(made, unit)}`} />
    if (status === 'stored')
      return <Outcome kind="stock" text={`كامل الإنتاج للمخزن: ${formatQuantity(made, unit)}`} />
    // What is left at this point is a split. Of 10 made, 12 sold gives the warning, and 4 sold
    // announces 6 for the store.
    return sold > made ? (
      <Outcome
        kind="loss"
        text={`الكمية المباعة (${formatFigure(sold)}) أكبر من الإنتاج (${formatFigure(made)})`}
      />
    ) : (
      <Outcome kind="stock" text={`للمخزن تلقائياً: ${formatQuantity(made - sold, unit)}`} />
    )
  }

  // Revenue appears once both a sold quantity and a price are above zero: 4 sold at 2.5 shows 10.
  return (
    <TitledCard icon="dollar-sign" title="البيع والتخزين">
      <Facts
        size={12}
        facts={[
          {
            icon: 'archive',
            text:
              hasStock &&
              'هنا يُباع إنتاج جديد. أما الموجود في المخزن فيُباع من «بيع مباشر من المخزن»',
          },
        ]}
      />
      {saleOnly ? null : (
        <ChipEntry
          name="sale_status"
          label="توزيع الإنتاج"
          options={SALE_STATUSES}
          required
          keepsChoice
        />
      )}
      {isSplit ? <AmountEntry name="sale_quantity" label={`الكمية المباعة (${unit})`} /> : null}
      {distribution()}
      {status === 'stored' ? null : (
        <SideBySide>
          <AmountEntry name="sale_price_per_unit" label={`السعر للوحدة (${symbol})`} />
          <TextEntry name="buyer_name" label="المشتري" placeholder="اختياري" />
        </SideBySide>
      )}
      {sold > 0 && price > 0 ? (
        <Outcome text={`إجمالي الإيراد: ${formatPrice(sold * price, symbol, 'all')}`} />
      ) : null}
    </TitledCard>
  )
}
