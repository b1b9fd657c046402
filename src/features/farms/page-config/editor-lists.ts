import type { PageTarget } from '@/lib/sections'
import type { FarmTabEntry } from './default-farm-tabs'
import { DEFAULT_OVERVIEW_BLOCKS, type OverviewBlockEntry } from './overview-blocks'

type OfferedTab = Omit<FarmTabEntry, 'visible'>

/** Tabs that an administrator can add to any list. */
const EDITOR_FARM_TABS: OfferedTab[] = [
  { id: 'overview', label: 'الرئيسية', icon: 'home' },
  { id: 'projects', label: 'المشاريع', icon: 'grid' },
  { id: 'livestock', label: 'الثروة الحيوانية', icon: 'heart' },
  { id: 'daily', label: 'إدخال يومي', icon: 'edit' },
  { id: 'care_program', label: 'برنامج الرعاية', icon: 'clipboard' },
  { id: 'tasks', label: 'العناية', icon: 'check-square' },
  { id: 'archive', label: 'السجل المالي', icon: 'bar-chart-2' },
  { id: 'finance', label: 'مالية', icon: 'dollar-sign' },
  { id: 'investor', label: 'العميل / المستثمر', icon: 'user' },
  { id: 'files', label: 'الملفات', icon: 'folder' },
  { id: 'reports', label: 'التقارير', icon: 'file-text' },
]

/** The page whose content sections each tab shows. Any other tab shares the overview's. */
export const FARM_TAB_PAGE_TARGETS: Record<string, PageTarget> = {
  overview: 'farm_overview',
  projects: 'farm_projects',
  livestock: 'farm_livestock',
  daily: 'farm_daily',
  care_program: 'farm_care',
  tasks: 'farm_tasks',
  archive: 'farm_archive',
  finance: 'farm_finance',
  investor: 'farm_investor',
  files: 'farm_files',
  reports: 'farm_reports',
}

export const sectionPageOfTab = (id: string) => FARM_TAB_PAGE_TARGETS[id] ?? 'farm_overview'

const missingFrom = <T extends { id: string }>(
  list: readonly { id: string }[],
  offered: readonly T[],
) => offered.filter(({ id }) => !list.some((entry) => entry.id === id))

/** A list as the editor shows it: the tabs that it lacks follow at its end, switched off. */
export const editedTabs = (tabs: readonly FarmTabEntry[]): FarmTabEntry[] => [
  ...tabs,
  ...missingFrom(tabs, EDITOR_FARM_TABS).map((tab) => ({ ...tab, visible: false })),
]

export const editedBlocks = (
  blocks: readonly OverviewBlockEntry[] = DEFAULT_OVERVIEW_BLOCKS,
): OverviewBlockEntry[] => [...blocks, ...missingFrom(blocks, DEFAULT_OVERVIEW_BLOCKS)]
