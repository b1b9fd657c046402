/*
 * Shows a project's production with its totals. `productionOf` works out the rows, the totals and
 * each card's figure together from the loaded records, and the tab adds wording, icon and colour
 * before passing them to `RecordTab`.
 */
import {
  PROJECT_TYPE_ICONS,
  type ProductionType,
  productionTypeOf,
  useAllRecords,
} from '@/features/farm-records'
import { FIGURE_COLORS } from '../record-figures'
import { productionOf } from './production'
import { FigureCard, RecordTab, type RecordTabProps } from './record-tab'

type Words = { icon: string; add: string; hint?: string }

/**
 * Kinds that are missing here fall back to `HARVEST`, which has no hint, so their empty list shows
 * no description.
 */
const WORDS: Partial<Record<ProductionType, Words>> = {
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
}

const HARVEST: Words = { icon: '🌾', add: 'تسجيل إنتاج' }

const color = FIGURE_COLORS.production

export function ProductionTab({ project, canEdit, onRequestAdd }: RecordTabProps) {
  const list = useAllRecords(project)
  const type = project.project_type
  // The project's own type selects the icon, while the broader kind selects the wording and the
  // way production is calculated.
  const kind = productionTypeOf(type)
  const words = WORDS[kind] ?? HARVEST
  // The kind's icon is used only if the type has none.
  const icon = PROJECT_TYPE_ICONS[type] ?? words.icon
  const { rows, totals, figureOf } = productionOf(list.rows, kind, { type, icon })

  return (
    <RecordTab
      list={list}
      rows={rows}
      canEdit={canEdit}
      onRequestAdd={onRequestAdd}
      totals={totals.map((total) => ({ ...total, color }))}
      addLabel={words.add}
      empty={{
        emoji: icon,
        title: 'لا توجد بيانات إنتاج',
        description: words.hint,
      }}
      card={(record) => <FigureCard record={record} color={color} figure={figureOf(record)} />}
    />
  )
}
