/*
 * Draws the items and the sums of the document form. Its inputs write strings into the form, and
 * LineItemRow and TotalsEntry watch those strings and show sums that follow each keystroke.
 * itemSoFar and typedNumber turn the strings into numbers before lineTotal and calcTotals see
 * them. The sums are for display and are not written back to the form. The components find the
 * form through React context, so they must be rendered inside its provider.
 */
import { useWatch } from 'react-hook-form'
import { typedNumber } from '@/lib/text/numbers'
import { Card } from '@/ui/card'
import { DetailRow } from '@/ui/detail-row'
import { FilterChip, FilterChipRow } from '@/ui/lists/filter-chip'
import { entriesOf } from '@/ui/forms/entries'
import { RowsEntry } from '@/ui/forms/rows-entry'
import { Column, SideBySide } from '@/ui/layout'
import { Text } from '@/ui/text'
import { calcTotals, lineTotal } from '../offer'
import { formatDollars } from '../offer-sums'
import { itemSoFar, type TypedItem, typedItem, type TypedOffer } from './offer-values'

/**
 * Each text is a chip's label, its React key and the description of the row it adds, so the texts
 * must differ from one another.
 */
const ITEM_SUGGESTIONS = [
  ...['سياج', 'بوابات', 'شبكة ري', 'زراعة أشجار', 'تجهيز أرض', 'خزانات مياه', 'سكن عمال'],
  ...['مستودع', 'غرفة تبريد', 'مضخات', 'كهرباء', 'مصدات رياح', 'بيوت محمية', 'مشتل', 'فراولة'],
  ...['أغنام', 'دجاج', 'أبقار', 'نحل', 'أخرى'],
]

/**
 * Made once for the module, so the component types stay the same between renders. If a render made
 * new types, React would remount the inputs and they would lose focus.
 */
const { TextEntry, AmountEntry } = entriesOf<TypedOffer>()

export const ItemsEntry = ({ suggests }: { suggests: boolean }) => (
  <RowsEntry<TypedItem>
    name="items"
    label="البنود"
    rowLabel="بند"
    addLabel="إضافة بند"
    newRow={typedItem}
    below={(add) => (suggests ? <Suggestions onChoose={add} /> : null)}
  >
    {(index) => <LineItemRow index={index} />}
  </RowsEntry>
)

/**
 * A chip adds a whole row, not just a text: typedItem fills in quantity '1' and unit_price '0' as
 * strings, which is the form the inputs need.
 */
const Suggestions = ({ onChoose }: { onChoose: (item: TypedItem) => void }) => (
  <Column gap={0}>
    <Text size={13} color="mutedForeground">
      إضافة سريعة:
    </Text>
    <FilterChipRow plain contentContainerStyle={{ paddingHorizontal: 0 }}>
      {ITEM_SUGGESTIONS.map((description) => (
        <FilterChip
          key={description}
          label={description}
          onPress={() => onChoose(typedItem({ description }))}
        />
      ))}
    </FilterChipRow>
  </Column>
)

function LineItemRow({ index }: { index: number }) {
  // The const assertion keeps the type as a template with a number in it, so the field names built
  // from it are checked against TypedOffer. A plain string would not be accepted as a path.
  const name = `items.${index}` as const
  // For a moment after a removal, the last row has no values.
  const item: TypedItem | undefined = useWatch<TypedOffer, typeof name>({ name })
  return (
    <>
      <TextEntry name={`${name}.description`} label="الوصف" placeholder="وصف البند" />
      <SideBySide>
        <AmountEntry name={`${name}.quantity`} label="الكمية" selectTextOnFocus />
        <AmountEntry name={`${name}.unit_price`} label="سعر الوحدة" selectTextOnFocus />
      </SideBySide>
      <DetailRow label="الإجمالي" value={formatDollars(item && lineTotal(itemSoFar(item)))} />
    </>
  )
}

export function TotalsEntry() {
  // The values come back in the order of the names, so the destructuring and the list of names
  // must change together.
  const [items, discount, vat] = useWatch<TypedOffer, ['items', 'discount_percent', 'vat_percent']>(
    { name: ['items', 'discount_percent', 'vat_percent'] },
  )
  // newOffer uses calcTotals too, but on validated values and after filledItems, so a change to
  // the sums belongs in calcTotals, not here.
  const totals = calcTotals(items.map(itemSoFar), typedNumber(discount), typedNumber(vat))
  return (
    <Card elevation="none" padding={12}>
      <Column>
        <DetailRow label="الإجمالي الفرعي" value={formatDollars(totals.subtotal)} />
        <SideBySide>
          <AmountEntry name="discount_percent" label="خصم %" selectTextOnFocus />
          <AmountEntry name="vat_percent" label="ضريبة %" selectTextOnFocus />
        </SideBySide>
        <DetailRow label="الإجمالي النهائي" value={formatDollars(totals.total)} color="primary" />
      </Column>
    </Card>
  )
}
