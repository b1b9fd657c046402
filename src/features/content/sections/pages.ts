/*
 * Holds the words, colours and page groups from which the section screens build their choices.
 * FLOWS is the base for the two kinds of farm, and FLOW_TYPES is derived from it, so a change to
 * its keys carries over.
 */
import { FARM_TAB_PAGE_TARGETS } from '@/features/farms'
import { type FarmType, PAGE_TARGET_LABELS, type PageTarget } from '@/lib/sections'
import { HUES } from '@/ui/colors'

/** The farm whose own sections are edited. */
export type FarmWithSections = {
  id: string
  name?: string
  flow: FarmType
  /** The subscriber company to which the farm belongs, if any. */
  subscription_id?: string
}

/**
 * `farmColor` may be a theme name such as 'primary' or a hue, so a plain style has to resolve it
 * with colorOf first.
 */
export const FLOWS = {
  establish: {
    word: 'تأسيس',
    farms: 'مزارع التأسيس',
    sectionColor: HUES.sky,
    farmColor: 'primary',
  },
  manage: {
    word: 'إدارة',
    farms: 'مزارع الإدارة',
    sectionColor: HUES.violet,
    farmColor: HUES.amber,
  },
}

/**
 * Keeps the order in which FLOWS is written, and FarmPicker depends on `manage` being last. The
 * cast is needed because Object.keys returns plain strings.
 */
export const FLOW_TYPES = Object.keys(FLOWS) as FarmType[]

export const FARM_TABS = Object.values(FARM_TAB_PAGE_TARGETS)

export const PAGE_GROUPS: { label: string; pages: PageTarget[] }[] = [
  { label: 'الرئيسي', pages: ['dashboard', 'home', 'reports', 'notifications', 'settings'] },
  { label: 'الإدارة', pages: ['farms', 'employees', 'customers', 'contracts', 'offers', 'assets'] },
  { label: 'الأعمال', pages: ['services', 'projects', 'sales', 'branches', 'admin_kpi'] },
  {
    label: 'بوابة العميل',
    pages: ['investor', 'investor_farms', 'investor_requests', 'investor_assets'],
  },
  {
    label: 'بوابة الموظف',
    pages: ['employee_dashboard', 'my_tasks', 'my_requests', 'employee_requests', 'calendar'],
  },
  { label: 'تبويبات المزرعة', pages: FARM_TABS },
]

/**
 * Looks at own keys only, so "toString" isn't taken for a page. A true result also narrows the
 * string to PageTarget.
 */
export const isPage = (key: string): key is PageTarget => Object.hasOwn(PAGE_TARGET_LABELS, key)
