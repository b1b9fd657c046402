export { DirectSales, DirectSellButton } from './direct-sell-button'
export { FarmInventoryTab } from './farm-inventory-tab'
export { GeneralWarehouseSection } from './general-warehouse-section'
export * from './stock'
export { stockFromRecords, type ProjectInventory, withWaitingStock } from './stock-rows'
export { StockText } from './stock-text'
export {
  type SupplyUse,
  useSupplyUse,
  useWarehouse,
  warehouseQuantity,
  warehouseUnit,
} from './warehouse'
