import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedStockSale, RefusedWarehouseItem } from './refused-stock-entries'
import { UNIT_LABEL, WAREHOUSE_CATEGORIES } from './warehouse'

export const refused: RefusedArea = {
  forms: [RefusedStockSale, RefusedWarehouseItem],
  writes: {
    '/farms/*/warehouse': {
      kind: 'مادة في المستودع',
      fields: {
        category: ['الفئة', WAREHOUSE_CATEGORIES],
        unit: ['وحدة القياس', UNIT_LABEL],
        price_per_unit: 'سعر الوحدة',
      },
    },
    '/farms/*/warehouse/use': {
      kind: 'استخدام من المخزن',
      fields: { usages: 'المستخدم', item_id: 'المادة', quantity_used: 'الكمية' },
    },
    '/sell-from-storage': {
      kind: 'بيع من المخزون',
      fields: {
        sale_quantity: 'الكمية المباعة',
        sale_price_per_unit: 'سعر بيع الوحدة',
        buyer_name: 'المشتري',
      },
    },
  },
}
