/*
 * Builds the reports on assets, farm equipment and project stock. They show the present state: the
 * request's dates aren't applied, and only its signal goes along with the read. Each report makes
 * one read, then takes its cards and its table from the same rows. They differ in what hides a
 * row: the asset's own archive mark, that of the farm for equipment, and that of the project or
 * its farm for stock.
 */
import { type Asset, ASSET_STATUS_CONFIG, ASSET_TYPE_LABELS } from '@/features/assets'
import { EQUIPMENT_STATUSES, type FarmEquipment } from '@/features/equipment'
import { inferStockUnit, plainUnit, sumsByUnit } from '@/features/farm-records'
import { countWithStatus } from '@/features/work'
import { type Amount, amountOf } from '@/lib/amount'
import { formatDate, formatFigure } from '@/ui/format'
import { type ReportRequest, card, type ReportResult, tableOf } from '../report'
import { labelIn } from './figures'
import { NEWEST_FIRST, type OfFarm, ofLiveFarms, readAll, select, unarchived } from './reads'
import { REPORT_EQUIPMENT_TYPE_LABELS, statusWord, wordOf } from './words'

export async function buildAssetsReport(request: ReportRequest): Promise<ReportResult> {
  const assets = await readAll(request, 'assets', () =>
    unarchived<Asset>(
      'assets',
      'id, name, asset_type, status, current_location, last_maintenance',
    ).order('name'),
  )
  // The cards name three statuses, so they needn't add up to the total: an asset in another status
  // shows only in the total and in the table.
  return {
    exportTitle: 'تقرير الأصول والمعدات',
    summary: [
      card('إجمالي الأصول', assets.length),
      card('متاحة', countWithStatus(assets, 'available'), 'success'),
      card('قيد الاستخدام', countWithStatus(assets, 'in_use'), 'info'),
      card('صيانة', countWithStatus(assets, 'under_maintenance'), 'warning'),
    ],
    ...tableOf(assets, {
      الأصل: ({ name }) => name,
      النوع: ({ asset_type }) => wordOf(ASSET_TYPE_LABELS, asset_type),
      // `statusWord` asks the reports' own list first, so `in_use` takes its word from there. This
      // table serves the statuses which that list lacks.
      الحالة: ({ status }) => statusWord(status, ASSET_STATUS_CONFIG),
      الموقع: ({ current_location }) => current_location,
      'آخر صيانة': ({ last_maintenance }) => formatDate(last_maintenance),
    }),
  }
}

export async function buildEquipmentReport(request: ReportRequest): Promise<ReportResult> {
  // `ofLiveFarms` joins the farm to each row and drops rows without a live one, which is why the
  // farm column can read `farms.name` without a check.
  const equipment = await readAll(request, 'farm_equipment', () =>
    ofLiveFarms<FarmEquipment>(
      'farm_equipment',
      'id, name, type, status, model, last_maintenance',
    ).order('name'),
  )
  return {
    exportTitle: 'تقرير معدات المزارع',
    summary: [
      card('إجمالي المعدات', equipment.length),
      card('متاحة', countWithStatus(equipment, 'available'), 'success'),
      card('قيد الاستخدام', countWithStatus(equipment, 'in_use'), 'info'),
      card('تحت الصيانة', countWithStatus(equipment, 'under_maintenance'), 'warning'),
      card('تالفة/متقاعدة', countWithStatus(equipment, 'damaged', 'retired'), 'danger'),
    ],
    ...tableOf(equipment, {
      المعدة: ({ name }) => name,
      النوع: ({ type }) => wordOf(REPORT_EQUIPMENT_TYPE_LABELS, type),
      الموديل: ({ model }) => model,
      الحالة: ({ status }) => statusWord(status, EQUIPMENT_STATUSES),
      'الموقع (المزرعة)': ({ farms }) => farms.name,
      'آخر صيانة': ({ last_maintenance }) => formatDate(last_maintenance),
    }),
  }
}

/**
 * Follows the nesting of the select: the project inside the stock row, and the farm inside the
 * project. The select asks for the farm's name alone, so reading `farms.id` here would give
 * undefined.
 */
type Stock = {
  id: string
  current_stock: Amount
  stock_unit: string | null
  last_updated: string | null
  farm_projects: OfFarm & { name: string; project_type: string }
}

export async function buildInventoryReport(request: ReportRequest): Promise<ReportResult> {
  // `!inner` is what lets the two archive filters remove stock rows. With a plain join, a filter
  // on the project or farm would keep the row and return null for the joined object, and the cells
  // that read its name would fail.
  const stock = await readAll(request, 'project_inventory', () =>
    select<Stock>(
      'project_inventory',
      'id, current_stock, stock_unit, last_updated, farm_projects!inner(name, project_type, farms!farm_id!inner(name))',
    )
      .is('farm_projects.archived_at', null)
      .is('farm_projects.farms.archived_at', null)
      .order('last_updated', NEWEST_FIRST),
  )
  // Quantities are summed for each unit separately, as 5 kg and 3 litres have no common total.
  // Units that come to zero are dropped, while a negative sum stays, because the test is for
  // anything but zero.
  const totals = sumsByUnit(stock, ({ current_stock, stock_unit, farm_projects }) => ({
    quantity: current_stock,
    unit: stock_unit,
    type: farm_projects.project_type,
  })).filter(({ sum }) => sum !== 0)
  // Unlike the totals, this count takes only rows above zero, so negative stock doesn't count as
  // having stock.
  const inStock = stock.filter(({ current_stock }) => amountOf(current_stock) > 0)
  // When no total is left, a single entry with a sum of 0 takes its place, so the summary has a
  // quantity card even for empty stock.
  return {
    exportTitle: 'تقرير المخزون',
    summary: [
      card('إجمالي سجلات المخزون', stock.length),
      card('لديها مخزون', inStock.length, 'success'),
      ...(totals.length > 0 ? totals : [{ unit: '', sum: 0 }]).map(({ unit, sum }) =>
        card(labelIn('إجمالي الكميات', plainUnit(unit)), formatFigure(sum)),
      ),
    ],
    ...tableOf(stock, {
      المشروع: ({ farm_projects }) => farm_projects.name,
      المزرعة: ({ farm_projects }) => farm_projects.farms.name,
      'المخزون الحالي': ({ current_stock }) => formatFigure(current_stock),
      // `stock_unit` can be null, so the unit is inferred with the help of the project's type.
      الوحدة: ({ stock_unit, farm_projects }) =>
        inferStockUnit(stock_unit, farm_projects.project_type),
      'آخر تحديث': ({ last_updated }) => formatDate(last_updated),
    }),
  }
}
