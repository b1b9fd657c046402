/*
 * Decides which tabs of a project's sheet a person sees. `projectSheetTabs` gathers the project's
 * type, the person's role and rights and the figures they may see into one `view`, then filters a
 * fixed list by the condition of each tab. The list's order is kept in the result.
 */
import {
  type Farm,
  type FarmProject,
  farmRights,
  NURSERY_TYPE_SET,
  PROJECT_TYPE_CATEGORIES,
  shownFigures,
} from '@/features/farm-records'
import type { Tab } from '@/ui/bars/tab-host'

type View = {
  type: string
  isEmployee: boolean
  isCustomer: boolean
  canEdit: boolean
  showsProduction: boolean
} & ReturnType<typeof shownFigures>

/**
 * Relies on the catalogue having a `livestock` category; without one this would throw.
 */
const isLivestock = ({ type }: View) => PROJECT_TYPE_CATEGORIES.livestock!.includes(type)
const isNursery = ({ type }: View) => NURSERY_TYPE_SET.has(type)

/**
 * The ids are the ones that the sheet's `drawTab` switches on. `info` must stay without a
 * condition, since the sheet falls back to it when the chosen tab is gone.
 */
const PROJECT_SHEET_TABS: (Tab & { when?: (view: View) => boolean })[] = [
  { id: 'info', label: 'البيانات الأساسية', icon: 'info' },
  { id: 'daily', label: 'السجل اليومي', icon: 'calendar' },
  { id: 'nursery', label: 'مخزون المشتل', icon: 'package', when: isNursery },
  {
    id: 'crops',
    label: 'تفاصيل المحصول',
    icon: 'layers',
    when: ({ type }) => type === 'greenhouse' || type === 'hydroponic',
  },
  { id: 'males', label: 'الذكور', icon: 'user', when: isLivestock },
  { id: 'mothers', label: 'الأمهات', icon: 'users', when: isLivestock },
  { id: 'births', label: 'المواليد', icon: 'heart', when: isLivestock },
  {
    id: 'production',
    label: 'الإنتاج',
    icon: 'trending-up',
    when: (view) => view.showsProduction,
  },
  {
    id: 'costs',
    label: 'التكاليف',
    icon: 'dollar-sign',
    when: (view) => view.showsCosts && !view.isEmployee,
  },
  { id: 'sales', label: 'المبيعات', icon: 'shopping-cart', when: (view) => view.showsRevenue },
  {
    id: 'warehouse',
    label: 'المخزن',
    icon: 'archive',
    when: (view) => view.showsProduction && !isNursery(view),
  },
  {
    id: 'archive',
    label: 'السجل المالي',
    icon: 'bar-chart-2',
    when: (view) => !view.isEmployee && !view.isCustomer,
  },
  { id: 'edit', label: 'تعديل', icon: 'edit-2', when: (view) => view.canEdit },
]

/** The tabs of a project that this person sees. A farm may hide its production from investors. */
export function projectSheetTabs(
  project: FarmProject,
  role: string | null,
  canEdit: boolean,
  farm?: Pick<Farm, 'investor_visibility'> | null,
) {
  const isCustomer = farmRights(role).isReadOnly
  // Production is hidden only by an explicit `false`: a customer still sees it when the farm or
  // its setting is absent.
  const view = {
    type: project.project_type,
    isEmployee: role === 'employee',
    isCustomer,
    canEdit,
    showsProduction: !isCustomer || farm?.investor_visibility?.production !== false,
    ...shownFigures(project, isCustomer),
  }
  // A tab without `when` gives undefined and is kept; a `false` stays false, because `??` replaces
  // only null and undefined.
  return PROJECT_SHEET_TABS.filter(({ when }) => when?.(view) ?? true)
}
