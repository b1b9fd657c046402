/*
 * Builds the tab lists that a farm's page starts from, one for staff and one for investors, each
 * depending on the farm's type. The lists serve as defaults for the stored configuration, which is
 * matched to them by `id`. Array order is display order, and hidden tabs stay in the list so that
 * they can be switched on later.
 */
import type { FarmType } from '@/features/farm-records'
import type { IconName } from '@/ui/icon'

/**
 * `id` links an entry to its stored counterpart, so changing one here makes the stored entry count
 * as a different tab.
 */
export type FarmTabEntry = { id: string; label: string; icon: IconName; visible: boolean }

const tab = (id: string, label: string, icon: IconName, visible = true): FarmTabEntry => ({
  id,
  label,
  icon,
  visible,
})

/** Only a farm that is being built up has phases. */
const phasesOf = (type: FarmType) =>
  type === 'establish' ? [tab('phases', 'مراحل التأسيس', 'git-branch')] : []

/**
 * An establishing farm gets 19 entries, with `phases` before `projects` and `daily` hidden, so 18
 * show. A managed farm has 18, all visible.
 */
export const defaultStaffTabs = (type: FarmType) => [
  tab('overview', 'الرئيسية', 'home'),
  tab('farm_info', 'تفاصيل المزرعة', 'info'),
  tab('employees', 'الموظفون المعينون', 'users'),
  tab('investor', 'العميل / المستثمر', 'user'),
  ...phasesOf(type),
  tab('projects', 'المشاريع', 'grid'),
  tab('daily', 'إدخال يومي', 'edit', type === 'manage'),
  tab('care_program', 'برنامج الرعاية', 'clipboard'),
  tab('tasks', 'العناية', 'check-square'),
  tab('inventory', 'المخازن العامة', 'archive'),
  tab('farm_sales', 'مبيعات المزرعة', 'shopping-bag'),
  tab('farm_costs', 'تكاليف المزرعة', 'trending-down'),
  tab('farm_production', 'الإنتاج العام', 'package'),
  tab('archive', 'السجل المالي', 'bar-chart-2'),
  tab('finance', 'ملخص مالي', 'dollar-sign'),
  tab('equipment', 'المعدات', 'tool'),
  tab('infra_checklist', 'البنية التحتية', 'layers'),
  tab('files', 'الملفات', 'folder'),
  tab('reports', 'التقارير', 'file-text'),
]

/**
 * A managed farm has 13 entries, of which the last six are hidden; an establishing one has
 * `phases` as well.
 */
export const defaultInvestorTabs = (type: FarmType) => [
  tab('overview', 'الرئيسية', 'home'),
  ...phasesOf(type),
  tab('projects', 'المشاريع', 'grid'),
  tab('livestock', 'الثروة الحيوانية', 'heart'),
  tab('archive', 'السجل المالي', 'bar-chart-2'),
  tab('inventory', 'المخازن العامة', 'archive'),
  tab('investor', 'استثمار', 'dollar-sign'),
  tab('equipment', 'المعدات', 'package'),
  tab('files', 'الملفات', 'folder', false),
  tab('reports', 'التقارير', 'file-text', false),
  tab('daily', 'إدخال يومي', 'edit', false),
  tab('care_program', 'برنامج الرعاية', 'clipboard', false),
  tab('tasks', 'العناية', 'check-square', false),
  tab('finance', 'مالية', 'dollar-sign', false),
]
