/*
 * Reopens a refused stock sale or warehouse supply in its ordinary form. Each exported component
 * gives `ReopenRefused` a path pattern and a render function. The inner component then reads what
 * the form needs besides the typed values: the farm's currency and, for a sale, the newest stock.
 */
import { type EnteredRecord, useFarmDetail } from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { getCurrencySymbol, UNKNOWN_CURRENCY } from '@/lib/currencies'
import { type ReopenedFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { useFarmStock, withNewestStock } from './stock'
import { StockSaleForm } from './stock-sale-form'
import type { WarehouseItem } from './warehouse'
import { WarehouseItemForm } from './warehouse-item-form'

const SALE_PATH = /^\/sell-from-storage$/

/** Brings a refused sale of stock back into its form. */
export const RefusedStockSale = () => (
  <ReopenRefused<EnteredRecord> kind={SALE_PATH}>
    {(form, _path, about) => <RefusedSale {...form} about={about as EnteredRecord} />}
  </ReopenRefused>
)

type RefusedSaleProps = ReopenedFormProps<EnteredRecord> & { about: EnteredRecord | undefined }

/**
 * Rebuilds the target from the refused values and from `about`. The `currentStock` of 0 is only a
 * start: `withNewestStock` replaces it if a row matches by id, or by project and unit when there
 * is no id. The form waits for the stock to load, because its limit on the quantity comes from
 * that figure.
 */
function RefusedSale({ prefill, about, onClose }: RefusedSaleProps) {
  const { farm_id = '', project_id, inventory_id = null } = prefill
  const { farm } = useFarmDetail(farm_id)
  const { data = [], loading } = useFarmStock(farm_id)
  const target = {
    farmId: farm_id,
    projectId: project_id ?? '',
    inventoryId: inventory_id,
    projectName: about?.project?.name,
    projectType: about?.project?.project_type,
    stockUnit: about?.production_unit,
    currentStock: 0,
  }
  return (
    <StockSaleForm
      target={withNewestStock(target, data)}
      symbol={getCurrencySymbol(farm?.currency)}
      visible={!loading}
      prefill={{
        quantity: amountOf(prefill.sale_quantity),
        price: amountOf(prefill.sale_price_per_unit),
        buyer: prefill.buyer_name,
        date: prefill.record_date,
      }}
      onClose={onClose}
    />
  )
}

/**
 * The first group must stay the farm's id, because `RefusedWarehouseItem` reads it back:
 * `/farms/f1/warehouse` gives `f1`.
 */
const WAREHOUSE_PATH = /^\/farms\/([^/]+)\/warehouse$/

/** Brings a refused supply back into its form. */
export const RefusedWarehouseItem = () => (
  <ReopenRefused<WarehouseItem> kind={WAREHOUSE_PATH}>
    {(form, path) => <RefusedItem {...form} farmId={WAREHOUSE_PATH.exec(path)![1]!} />}
  </ReopenRefused>
)

type RefusedItemProps = ReopenedFormProps<WarehouseItem> & { farmId: string }

function RefusedItem(form: RefusedItemProps) {
  const { farm } = useFarmDetail(form.farmId)
  // The form can open before the farm has loaded, so a placeholder symbol is used until then.
  const symbol = farm ? getCurrencySymbol(farm.currency) : UNKNOWN_CURRENCY
  return <WarehouseItemForm {...form} symbol={symbol} />
}
