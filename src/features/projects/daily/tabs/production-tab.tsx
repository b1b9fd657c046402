import {
  type DailyRecord,
  getProjectRecordCategory,
  type ProductionClass,
  PROJECT_TYPE_ICONS,
  useDailyRecords,
} from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { formatFigure, formatQuantity } from '@/ui/format'
import { countOf, FIGURE_COLORS, isAboveZero, isWork } from '../recorded-project'
import { FigureCard, RecordTab, type RecordTabProps } from './record-tab'

/** What animals yield, by its key in a record's `extra_data`. The young have their kind's icon. */
const YIELDS = [
  {
    key: 'milk_quantity',
    of: 'livestock',
    read: amountOf,
    icon: '🥛',
    unit: 'لتر',
    total: 'لتر/كغ حليب',
  },
  { key: 'births_count', of: 'livestock', read: countOf, unit: 'مولود', total: 'مولود مسجل' },
  { key: 'egg_count', of: 'poultry', read: countOf, icon: '🥚', unit: 'بيضة', total: 'بيضة' },
  { key: 'hatch_count', of: 'poultry', read: countOf, icon: '🐣', unit: 'فرخ', total: 'فرخ مفقوس' },
  { key: 'honey_quantity', of: 'apiary', read: amountOf, icon: '🍯', unit: 'كغ', total: 'كغ عسل' },
]

const WORDS: Record<ProductionClass, { icon: string; add: string; hint?: string }> = {
  livestock: {
    icon: '🐾',
    add: 'تسجيل حليب / مواليد',
    hint: 'سجّل الحليب أو المواليد من المصاريف التشغيلية',
  },
  poultry: {
    icon: '🐔',
    add: 'تسجيل بيض / فقس',
    hint: 'سجّل كمية البيض أو الفقس من المصاريف التشغيلية',
  },
  apiary: { icon: '🍯', add: 'تسجيل إنتاج عسل', hint: 'سجّل كمية العسل من المصاريف التشغيلية' },
  plant: { icon: '🌾', add: 'تسجيل إنتاج' },
}

const color = FIGURE_COLORS.production

export function ProductionTab({ project, canEdit, onRequestAdd }: RecordTabProps) {
  const list = useDailyRecords(project)
  const productionClass = getProjectRecordCategory(project.project_type)
  const typeIcon = PROJECT_TYPE_ICONS[project.project_type] ?? WORDS[productionClass].icon
  const yields = YIELDS.filter(({ of }) => of === productionClass)
  const yieldsOf = ({ extra_data }: DailyRecord) =>
    yields.flatMap(({ key, read, icon = typeIcon, unit }) =>
      read(extra_data[key]) > 0 ? `${icon} ${formatQuantity(read(extra_data[key]), unit)}` : [],
    )
  const hasYield = (record: DailyRecord) =>
    yields.some(({ key, read }) => read(record.extra_data[key]) > 0)
  const rows = list.rows.filter(
    (record) => hasYield(record) || (isWork(record) && isAboveZero(record.production_quantity)),
  )

  const totals = [
    ...yields.flatMap(({ key, read, icon = typeIcon, total }) => {
      const sum = sumOf(rows, ({ extra_data }) => read(extra_data[key]))
      return sum > 0 ? { label: total, value: `${icon} ${formatFigure(sum)}`, color } : []
    }),
    ...produceTotal(rows.filter((record) => !hasYield(record))),
  ]

  return (
    <RecordTab
      {...{ list, rows, totals, canEdit, onRequestAdd }}
      addLabel={WORDS[productionClass].add}
      empty={{
        emoji: typeIcon,
        title: 'لا توجد بيانات إنتاج',
        description: WORDS[productionClass].hint,
      }}
      card={(record) => (
        <FigureCard
          record={record}
          color={color}
          figure={
            yieldsOf(record).join('   ') ||
            `🌾 ${formatQuantity(record.production_quantity, record.production_unit)}`
          }
        />
      )}
    />
  )
}

/** Kilos and crates don't add up: each unit has its sum. A record without one counts to the newest. */
function produceTotal(records: DailyRecord[]) {
  const usual = records.find((record) => record.production_unit)?.production_unit
  const unitOf = (record: DailyRecord) => record.production_unit || usual
  const sums = [...new Set(records.map(unitOf))].map((unit) =>
    formatQuantity(
      sumOf(records, (record) => unitOf(record) === unit && record.production_quantity),
      unit,
    ),
  )
  return sums.length > 0 ? [{ label: 'إجمالي الإنتاج', value: sums.join(' + '), color }] : []
}
