/*
 * Decides which tabs a role sees on the establishment page. Both shorter lists are filtered from
 * the full one, so they keep its order.
 */
import { farmRights } from '@/features/farm-records'
import type { Tab } from '@/ui/bars/tab-host'

const TABS: Tab[] = [
  { id: 'overview', label: 'الرئيسية', icon: 'home' },
  { id: 'farm_details', label: 'تفاصيل المزرعة', icon: 'map' },
  { id: 'employees', label: 'الموظفون', icon: 'users' },
  { id: 'investor', label: 'العميل / المستثمر', icon: 'user' },
  { id: 'infra_items', label: 'البنية التحتية', icon: 'tool' },
  { id: 'projects', label: 'المشاريع', icon: 'grid' },
  { id: 'finance', label: 'مالية', icon: 'dollar-sign' },
]

/**
 * Relabels the investor tab on a copy, leaving the shared entry in TABS as it is.
 */
const INVESTOR_TABS = TABS.filter(({ id }) => id !== 'employees' && id !== 'infra_items').map(
  (tab) => (tab.id === 'investor' ? { ...tab, label: 'استثماري' } : tab),
)

const FIELD_TABS = TABS.filter(({ id }) => id !== 'finance')

/** The tabs of a farm that is being established; the page configuration does not apply to them. */
export function establishmentTabs(role: string) {
  // Read-only is tested first and wins over the other rights. A role that can neither edit nor
  // configure gets the full list.
  const { isReadOnly, canEdit, canConfigure } = farmRights(role)
  if (isReadOnly) return INVESTOR_TABS
  return canEdit && !canConfigure ? FIELD_TABS : TABS
}
