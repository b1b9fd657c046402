/*
 * Defines what the sales, costs and production views take from the same daily records. Each ledger
 * is a plain object of texts and functions: `includes` picks the records, and the others turn the
 * picked ones into totals, counts, badges and lines. Those others rely on that selection, so they
 * should be given records that passed `includes`. A record can belong to several ledgers, for
 * example a sale that also has costs. Sales and costs share the way a total is split in two, while
 * costs and production share their grouping by origin.
 */
import {
  type DailyRecord,
  countedUnit,
  generalNoteOf,
  isGeneral,
  isQuantityUpdate,
  operationLabels,
  plainUnit,
  readRecordNotes,
  SALE_STATUS_LABELS,
  sumsByUnit,
  unitOf,
} from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { HUES } from '@/ui/colors'
import type { Detail } from '@/ui/detail-row'
import type { Figure } from '@/ui/figures/figure-tiles'
import { formatFigure, formatMoney, formatQuantity } from '@/ui/format'
import type { Status } from '@/ui/status-badge'
import { MONEY_COLORS } from '../money-colors'
import { isNurserySale, isSale } from '../sale'

/** One view of a farm's daily records: its sales, costs or production. */
export type Ledger = {
  /**
   * Heads the summary card above the list.
   */
  title: string
  empty: { title: string; description: string }
  /** The amount that it lists, which may be hidden from an investor. */
  money?: 'total_revenue' | 'costs_amount'
  /**
   * Runs before the other functions, some of which draw conclusions from it.
   */
  includes: (record: DailyRecord) => boolean
  /** Two groups by which its records can be filtered. For a record of neither, `isFirst` is undefined. */
  groups: { first: string; other: string; isFirst: (record: DailyRecord) => boolean | undefined }
  /** The figures of each line. */
  totals: (records: DailyRecord[], symbol: string) => Figure[][]
  /**
   * Stands in for a line of `totals` that has no figures. Sales and costs don't set it, because
   * their lines have figures even when the sums are zero.
   */
  withoutTotals?: string
  /**
   * A record may match several of these or none.
   */
  counts: { label: string; color: string; matches: (record: DailyRecord) => boolean }[]
  /**
   * `false` marks a badge that doesn't apply, so a list can be written with plain conditions.
   */
  badges: (record: DailyRecord) => (Status | false)[]
  /**
   * A line whose value is empty or `false` stays in the array, and the conditions sit in the
   * values.
   */
  lines: (record: DailyRecord, symbol: string) => Detail[]
}

/**
 * Null, undefined and an empty name all give `false`, so no blank badge appears.
 */
const nameBadge = (name: string | null | undefined): Status | false =>
  !!name && { label: name, variant: 'muted' }

/**
 * A general record belongs to no project and gets undefined, which keeps it out of both groups. A
 * missing category counts as not of animals and so falls into the crops group.
 */
const isOfAnimals = (record: DailyRecord) =>
  isGeneral(record)
    ? undefined
    : ['livestock', 'poultry', 'apiary'].includes(record.project_category ?? '')

/** A total, and under it the shares of the two groups. */
function sharedTotal(
  amount: 'total_revenue' | 'costs_amount',
  isFirst: Ledger['groups']['isFirst'],
  [total, first, other]: [label: string, color: string][],
): Ledger['totals'] {
  // The labels come as an array whose type doesn't promise three entries, hence the `!` below.
  // They must be given in the order total, first, other.
  const figure = ([label, color]: [string, string], value: string) => ({ label, color, value })
  return (records, symbol) => {
    // Used for the total and for both shares, so all three read the same amount field.
    const sum = (some: DailyRecord[]) => sumOf(some, (record) => record[amount])
    // The strict comparison leaves out records for which `isFirst` is undefined, so the shares can
    // add up to less than the total. With sales of 1230.5 from animals, 90 from others and 5000 in
    // general, the total is 6320.5 but the shares cover 1320.5.
    const share = (isOfFirst: boolean) =>
      formatFigure(sum(records.filter((record) => isFirst(record) === isOfFirst)), 0)
    return [
      [figure(total!, formatMoney(sum(records), symbol, 'all'))],
      [figure(first!, share(true)), figure(other!, share(false))],
    ]
  }
}

export const SALES: Ledger = {
  title: 'ملخص مبيعات المزرعة',
  empty: { title: 'لا توجد مبيعات', description: 'لم يتم تسجيل أي مبيعات بعد' },
  money: 'total_revenue',
  includes: isSale,
  groups: { first: 'ثروة حيوانية', other: 'محاصيل/أشجار', isFirst: isOfAnimals },
  totals: sharedTotal('total_revenue', isOfAnimals, [
    ['إجمالي الإيرادات', MONEY_COLORS.revenue],
    ['ثروة حيوانية', MONEY_COLORS.capital],
    ['محاصيل/أشجار', HUES.azure],
  ]),
  counts: [
    {
      label: 'بيع كامل',
      color: MONEY_COLORS.revenue,
      // This reads the stored status itself, so a general revenue or a nursery sale without a
      // status is in neither count.
      matches: (sale) => sale.sale_status === 'sold',
    },
    { label: 'بيع+تخزين', color: HUES.gold, matches: (sale) => sale.sale_status === 'split' },
  ],
  // A record that isn't general and has no status, or 'none', can have passed `isSale` just as a
  // nursery sale, which is why it gets that label. The `!!` turns the undefined of a general
  // record into the `false` that the type allows.
  badges: (sale) => [
    isGeneral(sale)
      ? originBadge(sale)
      : {
          label:
            !sale.sale_status || sale.sale_status === 'none'
              ? 'بيع مشتل'
              : labelOf(SALE_STATUS_LABELS, sale.sale_status),
          variant: sale.sale_status === 'sold' || isNurserySale(sale) ? 'success' : 'warning',
        },
    isNurserySale(sale) && { label: 'مشتل', variant: 'primary' },
    !!isOfAnimals(sale) && { label: 'ثروة حيوانية', variant: 'accent' },
    nameBadge(readRecordNotes(sale.notes ?? '').source),
    nameBadge(sale.project?.name),
  ],
  lines: (sale, symbol) => {
    // The notes may hold the buyer and a remark. The buyer found there is used if `buyer_name` is
    // null or undefined, but an empty `buyer_name` stands and leaves the line without a value.
    const { note, buyer } = readRecordNotes(withNumbersInOrder(sale.notes))
    // The unit price is shown for quantities above 1. For a single head sold at 9 the revenue is
    // already 9, so the price would repeat it.
    const quantity = amountOf(sale.sale_quantity)
    const head = sale.project?.project_type === 'apiary' ? 'خلية' : 'رأس'
    // A recorded unit comes first. Without one, livestock is counted in heads, or in hives if the
    // project is an apiary, and other sales show the bare number.
    const unit = sale.production_unit ?? (sale.project_category === 'livestock' ? head : null)
    // Gives `false` for amounts that aren't above zero, so a sale without a price doesn't show a
    // zero.
    const money = (amount: unknown) => amountOf(amount) > 0 && formatMoney(amount, symbol, 'all')
    return [
      {
        icon: 'dollar-sign',
        label: 'الإيراد الإجمالي',
        value: money(sale.total_revenue),
        color: MONEY_COLORS.revenue,
      },
      {
        icon: 'package',
        label: 'الكمية المباعة',
        value: quantity > 0 && formatQuantity(quantity, unit),
      },
      { icon: 'tag', label: 'سعر الوحدة', value: quantity > 1 && money(sale.sale_price_per_unit) },
      {
        icon: 'file-text',
        label: 'البيان',
        value: withNumbersInOrder(generalNoteOf(sale)),
        lines: 2,
      },
      { icon: 'file-text', label: 'ملاحظة', value: note, lines: 2 },
      { icon: 'user', label: 'المشتري', value: sale.buyer_name ?? buyer },
    ]
  },
}

/**
 * Has to stand above the two ledgers that use it, because they read it while the module loads.
 */
const BY_ORIGIN = { first: 'عامة', other: 'مشاريع', isFirst: isGeneral }

/**
 * The first badge matches every record of the ledger and the second a part of them, so the two
 * overlap.
 */
const entryCounts = (color: string) => [
  { label: 'عدد القيود', color, matches: () => true },
  { label: 'قيود عامة', color: HUES.darkOrange, matches: isGeneral },
]

/**
 * `SALES` stands above this constant but calls it from inside `badges`, which runs after the
 * module has loaded.
 */
const originBadge = (record: DailyRecord): Status =>
  isGeneral(record)
    ? { label: 'قيد عام', variant: 'warning' }
    : { label: 'مشروع', variant: 'primary' }

/**
 * The statement is the first of these that isn't null or undefined: the one passed in, the general
 * note, the record's notes. An empty text ends the search, so costs saved with an empty
 * `costs_notes` don't show unrelated notes. Without operations the join gives an empty text.
 */
const workLines = (record: DailyRecord, statement?: string | null): Detail[] => [
  { icon: 'tool', label: 'العمليات', value: operationLabels(record).join(' • '), lines: 2 },
  {
    icon: 'file-text',
    label: 'البيان',
    value: withNumbersInOrder(statement ?? generalNoteOf(record) ?? record.notes),
    lines: 3,
  },
]

export const COSTS: Ledger = {
  title: 'ملخص تكاليف المزرعة',
  empty: { title: 'لا توجد تكاليف', description: 'لم يتم تسجيل أي تكاليف بعد' },
  money: 'costs_amount',
  // The amount alone decides, so a record marked as sold is listed here too if it has costs.
  includes: (record) => amountOf(record.costs_amount) > 0,
  groups: BY_ORIGIN,
  totals: sharedTotal('costs_amount', isGeneral, [
    ['إجمالي التكاليف', MONEY_COLORS.cost],
    ['تكاليف عامة', HUES.darkOrange],
    ['تكاليف مشاريع', HUES.azure],
  ]),
  counts: entryCounts(MONEY_COLORS.cost),
  // The origin badge is present on each card, and the project's name joins it if there is one.
  badges: (record) => [originBadge(record), nameBadge(record.project?.name)],
  // The amount needs no check for zero, because `includes` lets through just records with costs
  // above it.
  lines: (record, symbol) => [
    {
      icon: 'trending-down',
      label: 'المبلغ',
      value: formatMoney(record.costs_amount, symbol, 'all'),
      color: MONEY_COLORS.cost,
    },
    ...workLines(record, record.costs_notes),
  ],
}

/** Records from these sources produce nothing. */
const NO_PRODUCTION = ['nursery_sale', 'nursery_operation', 'purchase']

/**
 * The project's own type wins over the category stored with the record, and 'plant' is the last
 * resort, so a type is present for finding the unit.
 */
const typeOf = ({ project, project_category }: DailyRecord) =>
  project?.project_type ?? project_category ?? 'plant'
/**
 * Rounds to two decimals before formatting, which also removes the long tails of added fractions:
 * 2.006 + 3 is written as 5.01, and 30 stays 30.
 */
const produce = (quantity: unknown, unit: string) =>
  formatQuantity(amountOf(quantity).toFixed(2), unit)

export const PRODUCTION: Ledger = {
  title: 'ملخص الإنتاج العام',
  empty: { title: 'لا يوجد إنتاج', description: 'لم يتم تسجيل أي إنتاج بعد' },
  // A quantity update is left out although it has a quantity, and so are the sources listed above,
  // such as a nursery sale, whose quantity was sold and not harvested.
  includes: (record) =>
    amountOf(record.production_quantity) > 0 &&
    !isQuantityUpdate(record) &&
    !NO_PRODUCTION.includes(record.record_source ?? ''),
  groups: BY_ORIGIN,
  // Different units can't be added, so each gets its own figure, the largest number first: 30
  // litres stand before 5.01 kilograms. All figures share one line, which is an empty array if
  // there are no records and so brings up `withoutTotals`.
  totals: (records) => [
    sumsByUnit(records, (record) => ({
      quantity: record.production_quantity,
      unit: unitOf(record),
      type: typeOf(record),
    }))
      .map(({ unit, sum }) => ({ unit: plainUnit(unit), sum }))
      .sort((one, other) => other.sum - one.sum)
      .map(({ unit, sum }) => ({
        label: `إجمالي (${unit})`,
        value: produce(sum, unit),
        color: MONEY_COLORS.revenue,
      })),
  ],
  withoutTotals: 'لا توجد كميات إنتاج مسجلة بعد.',
  counts: entryCounts(MONEY_COLORS.revenue),
  // For nursery production the item's name takes the place of the project's name. If no item is
  // named, the project's name is shown after all.
  badges: (record) => {
    const isNursery = record.record_source === 'nursery_production'
    // `extra_data` isn't typed this closely, hence the cast. A missing name is undefined and gives
    // no badge.
    const item = record.extra_data.nursery_item_name as string | undefined
    return [
      originBadge(record),
      isNursery && { label: 'مشتل', variant: 'accent' },
      nameBadge(item),
      !(isNursery && item) && nameBadge(record.project?.name),
    ]
  },
  // Leaves out the `symbol` parameter, because no money is shown. With no statement passed on, the
  // general note or the record's notes are used.
  lines: (record) => [
    {
      icon: 'package',
      label: 'الكمية',
      value: produce(
        record.production_quantity,
        countedUnit(record.production_unit, typeOf(record)),
      ),
      color: MONEY_COLORS.revenue,
    },
    ...workLines(record),
  ],
}
