/*
 * Lists the forms that reopen this area's refused entries, and names its writes by path, with `*`
 * for the farm.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedStockSale, RefusedWarehouseItem } from './refused-stock-entries'

export const refused: RefusedArea = {
  forms: [RefusedStockSale, RefusedWarehouseItem],
  records: {
    '/farms/*/warehouse': 'مادة في المستودع',
    '/farms/*/warehouse/use': 'استخدام من المخزن',
    '/sell-from-storage': 'بيع من المخزون',
  },
}
