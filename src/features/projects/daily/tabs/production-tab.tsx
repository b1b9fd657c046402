import {
  getProjectRecordCategory,
  type ProductionClass,
  PROJECT_TYPE_ICONS,
  useDailyRecords,
} from '@/features/farm-records'
import { FIGURE_COLORS } from '../recorded-project'
import { productionOf } from './production'
import { FigureCard, RecordTab, type RecordTabProps } from './record-tab'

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
  const type = project.project_type
  const icon = PROJECT_TYPE_ICONS[type] ?? WORDS[productionClass].icon
  const { rows, totals, figureOf } = productionOf(list.rows, productionClass, { type, icon })

  return (
    <RecordTab
      list={list}
      rows={rows}
      canEdit={canEdit}
      onRequestAdd={onRequestAdd}
      totals={totals.map((total) => ({ ...total, color }))}
      addLabel={WORDS[productionClass].add}
      empty={{
        emoji: icon,
        title: 'لا توجد بيانات إنتاج',
        description: WORDS[productionClass].hint,
      }}
      card={(record) => <FigureCard record={record} color={color} figure={figureOf(record)} />}
    />
  )
}
