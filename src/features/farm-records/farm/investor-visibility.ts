import type { IconName } from '@/ui/icon'
import type { FarmProject } from '../project/project'

/** The sections of a farm that its investor may be allowed to see. */
export const INVESTOR_VISIBILITY_ITEMS: { key: string; label: string; icon: IconName }[] = [
  { key: 'projects', label: 'المشاريع', icon: 'layers' },
  { key: 'production', label: 'الإنتاج', icon: 'package' },
  { key: 'tasks', label: 'المهام', icon: 'check-square' },
  { key: 'care_plan', label: 'برنامج الرعاية', icon: 'repeat' },
  { key: 'phases', label: 'مراحل التأسيس', icon: 'activity' },
  { key: 'documents', label: 'الصور والوثائق', icon: 'image' },
  { key: 'requests', label: 'الطلبات', icon: 'message-square' },
  { key: 'equipment', label: 'المعدات', icon: 'package' },
]

/** A section is visible until somebody hides it. */
export const DEFAULT_INVESTOR_VISIBILITY: Record<string, boolean> = Object.fromEntries(
  INVESTOR_VISIBILITY_ITEMS.map(({ key }) => [key, true]),
)

/** Shown beside sums that may lack amounts hidden from the reader. */
export const HIDDEN_NOTE = 'قد لا تشمل هذه الأرقام كل مبالغ المزرعة'

/** The keys in a farm's `investor_visibility` that hide the money of the whole farm. */
export const FARM_MONEY_KEYS = {
  costs: '_farm_costs',
  revenue: '_farm_revenue',
  profit: '_farm_profit',
} as const

export type FarmMoneyKey = (typeof FARM_MONEY_KEYS)[keyof typeof FARM_MONEY_KEYS]

const MONEY_SECTIONS = ['projects', ...Object.values(FARM_MONEY_KEYS)]

type MoneySwitches = Pick<
  FarmProject,
  'show_costs_to_investor' | 'show_revenue_to_investor' | 'show_profit_to_investor'
>

/**
 * Whether a farm or one of its projects hides money from the investor. If so, an amount that an answer
 * lacks may be hidden; otherwise it is 0.
 */
export const hidesMoney = (
  visibility: Record<string, boolean> | null | undefined,
  projects: readonly MoneySwitches[],
) =>
  MONEY_SECTIONS.some((section) => visibility?.[section] === false) ||
  projects.some((project) =>
    [
      project.show_costs_to_investor,
      project.show_revenue_to_investor,
      project.show_profit_to_investor,
    ].includes(false),
  )
