import { countWithStatus, isDone } from '@/features/work'
import type { IconName } from '@/ui/icon'
import type { Tab } from '@/ui/bars/tab-host'
import { type InvestorFarmDetail, tabVisible } from './investor-farm'

/** `sections` are the keys of the switches with which staff hide the tab. */
type FarmTab = [id: string, label: string, icon: IconName, ...sections: string[]]

const MANAGED_FARM_TABS: FarmTab[] = [
  ['overview', 'الرئيسية', 'home'],
  ['farm_details', 'بيانات المزرعة', 'map'],
  ['projects', 'المشاريع', 'layers', 'projects'],
  ['care', 'برنامج الرعاية', 'clipboard', 'care_plan'],
  ['tasks', 'العناية', 'check-square', 'tasks'],
  ['archive', 'السجل المالي', 'archive'],
  ['finance', 'مالية', 'dollar-sign'],
  ['farm_costs', 'التكاليف العامة', 'trending-down'],
  // Stock shows a project's name and production, so either switch hides it.
  ['inventory', 'المخازن العامة', 'package', 'projects', 'production'],
  ['farm_production', 'الإنتاج العام', 'bar-chart-2', 'production'],
  ['farm_sales', 'مبيعات المزرعة', 'shopping-cart'],
  ['files', 'الملفات', 'image', 'documents'],
  ['reports', 'التقارير', 'file-text'],
]

const ESTABLISHMENT_FARM_TABS: FarmTab[] = [
  ['phases', 'مراحل التأسيس', 'activity', 'phases'],
  ['farm_details', 'تفاصيل المزرعة', 'map'],
  ['projects', 'المشاريع', 'layers', 'projects'],
  ['finance', 'مالية', 'dollar-sign'],
]

/** The farm's visible tabs, with the number of pending care tasks, unfinished tasks and phases. */
export function tabsOf(detail: InvestorFarmDetail): Tab[] {
  const { farm, careTasks, generalTasks, phases_summary: phases } = detail
  const open: Record<string, number> = {
    care: countWithStatus(careTasks, 'pending'),
    tasks: generalTasks.filter((task) => !isDone(task)).length,
    phases: phases ? Math.max(0, phases.total - phases.completed) : 0,
  }
  return (farm?.flow_type === 'establish' ? ESTABLISHMENT_FARM_TABS : MANAGED_FARM_TABS)
    .filter(([, , , ...sections]) => sections.every((section) => tabVisible(detail, section)))
    .map(([id, label, icon]) => ({ id, label, icon, count: open[id] }))
}
