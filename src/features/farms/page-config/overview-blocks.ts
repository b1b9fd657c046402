export type OverviewBlockEntry = {
  id: string
  label: string
  /** Drawn by the overview itself, or a place for the content sections of its page. */
  type: 'native' | 'sections_slot'
  visible: boolean
}

const native = (id: string, label: string): OverviewBlockEntry => ({
  id,
  label,
  type: 'native',
  visible: true,
})
const slot = (id: string, label: string): OverviewBlockEntry => ({
  id,
  label,
  type: 'sections_slot',
  visible: true,
})

export const SECTIONS_TOP = slot('sections_top', 'أقسام مخصصة (أعلى)')
/** Has only the button that adds a section: all sections show at the top place. */
export const SECTIONS_BOTTOM = slot('sections_bottom', 'أقسام مخصصة (أسفل)')

export const DEFAULT_OVERVIEW_BLOCKS: readonly OverviewBlockEntry[] = [
  native('identity_card', 'بطاقة المزرعة'),
  native('kpi_row', 'المؤشرات الرئيسية'),
  native('area_chart', 'توزيع المساحة'),
  SECTIONS_TOP,
  native('farm_details', 'تفاصيل المزرعة'),
  native('project_donut', 'مخطط توزيع المشاريع'),
  native('infrastructure', 'البنية التحتية'),
  native('notes', 'الملاحظات'),
  native('employees', 'الموظفون المعينون'),
  native('farm_equipment', 'معدات المزرعة'),
  native('quick_actions', 'الإجراءات السريعة'),
  SECTIONS_BOTTOM,
]
