/*
 * Lists a nursery's items with totals, a search, category chips and the sheets that change them.
 * Rows pass through two steps: costs are emptied for those who may not see them, then the category
 * and the search narrow the list. The totals use the rows before narrowing, and the cards those
 * after it. One `form` state says which sheet is open and `item` says which row it concerns; cards
 * set both through `open`. Coming into view also asks the server to fill in missing cost records.
 */
import { useEffect, useState } from 'react'
import {
  NURSERY_CATEGORIES,
  nurseryCategory,
  type NurseryItem,
  useNurseryItems,
  useShownMoney,
} from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { apiPost } from '@/lib/api'
import { emitDataChanged } from '@/lib/async/data-changes'
import { isOnServer, useInView, type Waiting } from '@/lib/records'
import { matchesSearch } from '@/lib/text/search'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { FilterChips } from '@/ui/lists/filter-chip'
import { formatFigure, formatPrice } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { Column, SideBySide } from '@/ui/layout'
import { EditAndDelete, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { SearchBar } from '@/ui/fields/search-bar'
import type { RecordScreenProps } from '../daily/recorded-project'
import { AddItemModal, CostModal, RestockModal, SellModal } from './nursery-forms'

type Form = 'item' | 'sell' | 'restock' | 'cost'

/**
 * Worth at cost and not at a sale price: 40 seedlings that cost 2.5 each are worth 100.
 */
const worthOf = (item: NurseryItem) => item.count * amountOf(item.cost_price)

/** A nursery's seedlings, item by item: grown, sold and paid for. */
export function NurseryTab({ project, canEdit, currency }: RecordScreenProps) {
  const list = useNurseryItems(project)
  const { showsCosts } = useShownMoney(project)
  const [search, setSearch] = useState('')
  const [chosenCategory, setCategory] = useState('all')
  const [form, setForm] = useState<Form | null>(null)
  // The row as it was when a form was opened, not a live copy. Closing a sheet clears only `form`,
  // so the item stays set, and the sale and production sheets stay mounted but hidden, until
  // `open` is called again.
  const [item, setItem] = useState<NurseryItem>()
  useCostBackFill(project.farm_id, project.id, canEdit)

  const symbol = getCurrencySymbol(currency)
  // Costs are removed once, here, because the totals, the cards and the forms all take their items
  // from this list. A new view of the items should do the same and not read list.rows directly.
  const items = showsCosts ? list.rows : list.rows.map((row) => ({ ...row, cost_price: null }))
  // Keeps the order of NURSERY_CATEGORIES and looks at the unfiltered items, so chips do not
  // vanish while someone searches.
  const categories = NURSERY_CATEGORIES.filter(({ value }) =>
    items.some(({ category }) => category === value),
  )
  // A category without items has no chip, so all items are shown then.
  const category = categories.some(({ value }) => value === chosenCategory) ? chosenCategory : 'all'
  // The search bar is hidden when there are no items, so text left in it must not count then.
  // Otherwise an empty nursery would report a search without results, and nobody could clear the
  // text.
  const wanted = items.length > 0 ? search.trim() : ''
  const rows = items.filter(
    (row) => (category === 'all' || row.category === category) && matchesSearch(wanted, row.name),
  )

  // Called without a subject it clears `item`, and that is what turns the item sheet into a form
  // for adding. Opening it after an edit without this reset would change the earlier item instead.
  const open = (opened: Form, subject?: NurseryItem) => {
    setItem(subject)
    setForm(opened)
  }
  // The props that all four sheets share. As `form` holds a single name, at most one sheet is
  // visible.
  const sheet = (name: Form) => ({ symbol, visible: form === name, onClose: () => setForm(null) })
  const place = { farm_id: project.farm_id, project_id: project.id }
  const named = { name: project.name, project_type: project.project_type }
  // The item is archived inside the callback, so nothing is sent before platformConfirm runs it,
  // and a failed request goes to reportFailure.
  const remove = ({ id, name }: NurseryItem) =>
    platformConfirm(
      'حذف الصنف',
      `هل تريد حذف "${name}"؟ لن يمكن التراجع.`,
      () => reportFailure(list.archive(id)),
      'حذف',
      true,
    )

  const header = (
    <Column gap={12} style={{ marginBottom: 12 }}>
      {canEdit ? (
        <SideBySide>
          <Button
            label="إضافة صنف"
            icon={<Icon name="plus" size={16} color="primaryForeground" />}
            onPress={() => open('item')}
          />
          <Button
            label="تسجيل تكلفة"
            variant="outline"
            color="danger"
            icon={<Icon name="trending-down" size={16} color="danger" />}
            onPress={() => open('cost')}
          />
        </SideBySide>
      ) : null}
      {items.length > 0 && !list.error ? (
        <>
          <Totals items={items} categories={categories} symbol={symbol} />
          <SearchBar value={search} onChangeText={setSearch} placeholder="ابحث عن صنف..." />
          <Column style={{ marginHorizontal: -16 }}>
            <FilterChips
              plain
              options={[{ value: 'all', label: 'الكل' }, ...categories]}
              value={category}
              onChange={setCategory}
            />
          </Column>
        </>
      ) : null}
    </Column>
  )

  // RecordList gets the whole list state with only its rows replaced, so loading and errors still
  // reach it. A category alone cannot empty the list, since it counts only while it has items;
  // that is why the search text alone decides between the two empty messages.
  return (
    <>
      <RecordList
        list={{ ...list, rows }}
        loadingMessage="جار تحميل بيانات المشتل..."
        header={header}
        empty={
          wanted
            ? { icon: 'package', title: 'لا نتائج', description: 'جرب بحثاً آخر' }
            : {
                icon: 'package',
                title: 'لا توجد أصناف',
                description: 'أضف أصناف المشتل: أشجار، نباتات زينة، أو شتلات خضار',
              }
        }
        card={(row) => (
          <ItemCard
            item={row}
            symbol={symbol}
            canEdit={canEdit}
            onOpen={(name) => open(name, row)}
            onDelete={() => remove(row)}
          />
        )}
      />
      <AddItemModal {...sheet('item')} place={place} item={item} />
      <CostModal {...sheet('cost')} place={place} project={named} />
      {item ? (
        <>
          <SellModal {...sheet('sell')} item={item} project={named} />
          <RestockModal {...sheet('restock')} item={item} project={named} />
        </>
      ) : null}
    </>
  )
}

/**
 * Asks the server to record the costs of items that it has not recorded yet. If that fails, nothing
 * is said, because each opening asks again.
 */
function useCostBackFill(farm_id: string, project_id: string, canEdit: boolean) {
  // Turns false when the tab leaves the view, so that coming back runs the effect again. Those who
  // may not edit never send the request.
  const isOpen = useInView() && canEdit
  // The request stays out of the queue, as the next opening repeats it anyway. Other screens are
  // told to reload only if something was created; telling them after each answer would reload data
  // for nothing. The empty second handler keeps a failure from becoming an unhandled rejection.
  useEffect(() => {
    if (!isOpen) return
    apiPost<{ created?: number } | null>(
      '/nursery/backfill-costs',
      { farm_id, project_id },
      { queue: false },
    ).then(
      (answer) => answer?.created && emitDataChanged(),
      () => {},
    )
  }, [isOpen, farm_id, project_id])
}

type TotalsProps = { items: NurseryItem[]; categories: typeof NURSERY_CATEGORIES; symbol: string }

function Totals({ items, categories, symbol }: TotalsProps) {
  // Used for the grand total and again for each category: 30 trees and 20 ornamental plants give
  // 50 above and 30 and 20 below.
  const seedlings = (counted: NurseryItem[]) => formatFigure(sumOf(counted, ({ count }) => count))
  // Comes to nothing when costs are unknown or hidden, and then the worth tile is left out instead
  // of showing zero.
  const worth = sumOf(items, worthOf)
  // The second row of tiles needs at least two categories, because with one it would only repeat
  // the total.
  return (
    <>
      <FigureTiles
        figures={[
          { label: 'إجمالي الشتلات', value: seedlings(items), color: 'primary' },
          { label: 'عدد الأصناف', value: items.length, color: 'primary' },
          ...(worth > 0
            ? [
                {
                  label: 'قيمة المخزون',
                  value: formatPrice(worth, symbol, 0),
                  color: HUES.darkYellow,
                },
              ]
            : []),
        ]}
      />
      {categories.length > 1 ? (
        <FigureTiles
          figures={categories.map(({ value, label, color }) => ({
            label,
            color,
            value: seedlings(items.filter(({ category }) => category === value)),
          }))}
        />
      ) : null}
    </>
  )
}

type ItemCardProps = {
  item: Waiting<NurseryItem>
  symbol: string
  canEdit: boolean
  onOpen: (form: Form) => void
  onDelete: () => void
}

function ItemCard({ item, symbol, canEdit, onOpen, onDelete }: ItemCardProps) {
  const { name, count, cost_price, waiting } = item
  const { label, color } = nurseryCategory(item.category)
  const isSoldOut = count <= 0
  // An entry whose condition fails is `false` and is filtered out. A sold-out item with a cost of
  // 3 thus keeps its cost tile but loses the one for its worth, as 0 × 3 is not above 0.
  const figures = [
    {
      label: 'شتلة متوفرة',
      value: formatFigure(count),
      color: isSoldOut ? 'mutedForeground' : color,
    },
    amountOf(cost_price) > 0 && {
      label: 'تكلفة/شتلة',
      value: formatPrice(cost_price, symbol, 'all'),
      color: HUES.darkYellow,
    },
    worthOf(item) > 0 && {
      label: 'القيمة الكلية',
      value: formatPrice(worthOf(item), symbol, 0),
      color: HUES.green,
    },
  ].filter((figure) => figure !== false)
  // The suffix 66 is the alpha part of a hex colour, about 40 percent, so category colours must be
  // written with six hex digits. An item that is still waiting to be sent can be edited and
  // deleted, but selling and production appear only once it is on the server.
  return (
    <Column role="group" aria-label={name}>
      <RecordCard
        waiting={waiting}
        style={isSoldOut ? undefined : { borderColor: `${color}66` }}
        badges={
          <>
            <Heading title={name} />
            <Badge size="sm" label={label} color={color} style={{ alignSelf: 'center' }} />
          </>
        }
        actions={
          canEdit ? (
            <EditAndDelete name={name} onEdit={() => onOpen('item')} onDelete={onDelete} />
          ) : null
        }
      >
        <FigureTiles figures={figures} />
        {canEdit && isOnServer(item) ? (
          <SideBySide>
            <Button
              size="sm"
              label={isSoldOut ? 'نفد المخزون' : 'بيع شتلات'}
              disabled={isSoldOut}
              icon={<Icon name="shopping-cart" size={14} color="primaryForeground" />}
              onPress={() => onOpen('sell')}
            />
            <Button
              size="sm"
              label="إنتاج"
              variant="outline"
              color="info"
              icon={<Icon name="plus-circle" size={14} color="info" />}
              onPress={() => onOpen('restock')}
            />
          </SideBySide>
        ) : null}
      </RecordCard>
    </Column>
  )
}
