/*
 * Maps a notification type to its look and to the screen that a tap opens. One table holds both,
 * and `metaOf` reads it with a fallback for unknown types. `resolveRoute` starts from the route in
 * the table and adapts it to the role, ending at the list of notifications when the role may not
 * see the screen. Callers compare with `LIST_ROUTE` to learn that nothing opens.
 */
import { hasModuleAccess, type StoredRole } from '@/lib/roles'
import type { BadgeVariant } from '@/ui/badge'
import type { IconName } from '@/ui/icon'

/**
 * The type parameter and `as const` keep each route as a literal type: `offers` gives exactly
 * `/(app)/offers`, not just a string. That is what lets the routes be compared and passed on with
 * type checks.
 */
const meta = <Screen extends string>(
  icon: IconName,
  label: string,
  variant: BadgeVariant,
  screen: Screen,
) => ({ icon, label, variant, route: `/(app)/${screen}` as const })

/**
 * The last argument of each entry is more than a path. `resolveRoute` also derives the module for
 * the access check from it, so a new screen name must match a module id once its hyphens become
 * underscores.
 */
const NOTIFICATION_TYPE_META = {
  task_assigned: meta('check-square', 'مهمة جديدة', 'info', 'my-tasks'),
  task_delayed: meta('clock', 'مهمة متأخرة', 'danger', 'my-tasks'),
  care_task_delayed: meta('calendar', 'برنامج رعاية متأخر', 'warning', 'farms'),
  contract_expiring: meta('file-text', 'عقد ينتهي قريبًا', 'warning', 'contracts'),
  maintenance_reminder: meta('tool', 'تذكير صيانة', 'accent', 'assets'),
  asset_maintenance_approaching: meta('tool', 'صيانة أصل وشيكة', 'accent', 'assets'),
  sales_followup: meta('phone', 'متابعة مبيعات', 'info', 'sales'),
  project_delay: meta('alert-triangle', 'تأخر مشروع', 'danger', 'farms'),
  investor_request: meta('user', 'طلب عميل / مستثمر', 'success', 'investor-requests'),
  new_invoice: meta('dollar-sign', 'فاتورة جديدة', 'success', 'offers'),
  new_offer: meta('tag', 'عرض جديد', 'accent', 'offers'),
  irrigation_due: meta('droplet', 'موعد ري', 'info', 'farms'),
  fertilization_due: meta('sun', 'موعد تسميد', 'warning', 'farms'),
  spraying_due: meta('wind', 'موعد رش', 'warning', 'farms'),
  harvest_approaching: meta('scissors', 'موسم الحصاد قريب', 'success', 'farms'),
  new_care_task: meta('calendar', 'مهمة رعاية جديدة', 'info', 'farms'),
  new_care_program: meta('activity', 'برنامج رعاية جديد', 'info', 'farms'),
  care_task_approaching: meta('clock', 'موعد رعاية قريب', 'warning', 'farms'),
  phase_completed: meta('check-circle', 'مرحلة مكتملة', 'success', 'farms'),
  farm_converted_to_manage: meta('home', 'مزرعة تحت الإدارة', 'accent', 'farms'),
  contract_signed_file_uploaded: meta('file-text', 'ملف عقد مرفوع', 'info', 'contracts'),
  installment_due_reminder: meta('credit-card', 'تذكير دفعة — 15 يوم', 'warning', 'contracts'),
  installment_due_3days: meta('credit-card', 'دفعة خلال 3 أيام', 'warning', 'contracts'),
  installment_due_today: meta('alert-circle', 'دفعة مستحقة اليوم', 'danger', 'contracts'),
  installment_overdue: meta('alert-circle', 'دفعة متأخرة', 'danger', 'contracts'),
  installment_paid: meta('check-circle', 'تأكيد دفعة', 'success', 'contracts'),
  contract_expiring_15days: meta('file-text', 'عقد ينتهي — 15 يوم', 'warning', 'contracts'),
  contract_expiring_3days: meta('file-text', 'عقد ينتهي خلال 3 أيام', 'warning', 'contracts'),
  contract_expiring_today: meta('file-text', 'عقد ينتهي اليوم', 'danger', 'contracts'),
}

export type NotificationType = keyof typeof NOTIFICATION_TYPE_META

const ANY_OTHER = meta('bell', 'إشعار', 'default', 'notifications')

/** The list of notifications itself: a tap with this route opens nothing. */
export const LIST_ROUTE = ANY_OTHER.route

/**
 * Takes any string, since a stored type may have no entry here. `Object.hasOwn` ignores inherited
 * names; a plain lookup of `constructor` would return a function instead of the fallback.
 */
export const metaOf = (type: string) =>
  Object.hasOwn(NOTIFICATION_TYPE_META, type)
    ? NOTIFICATION_TYPE_META[type as NotificationType]
    : ANY_OTHER

/** The screen that a tap on a notification of this type opens for this role. */
export function resolveRoute(type: string, role: StoredRole) {
  const { route } = metaOf(type)
  // Without a role there is nothing to check against, so the route from the table stands.
  if (!role) return route
  // These two roles have their own versions of two screens. This must come before the access
  // check, which would otherwise judge them by the screen meant for the other roles. Their
  // remaining routes go on to that check.
  if (role === 'admin' || role === 'farm_manager') {
    if (route === '/(app)/my-tasks') return '/(app)/tasks'
    if (route === '/(app)/investor-requests') return '/(app)/admin-investor-requests'
  }
  // For example, `/(app)/investor-requests` becomes `investor_requests`.
  const moduleId = route.replace('/(app)/', '').replaceAll('-', '_')
  // For an unknown type, `route` is already `LIST_ROUTE`, so both outcomes are the same.
  return hasModuleAccess(role, moduleId) ? route : LIST_ROUTE
}
