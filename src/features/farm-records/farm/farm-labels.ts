import { optionsOf } from '@/lib/labels'
import type { BadgeVariant } from '@/ui/badge'

/** In the order in which they are offered. */
export const FARM_STATUS_LABELS = {
  active: 'نشطة',
  under_management: 'تحت الإدارة',
  inactive: 'غير نشطة',
  suspended: 'موقوفة',
  completed: 'مكتملة',
}

/** Lists also contain farms that earlier releases archived or paused. */
export const FARM_LIST_STATUS_LABELS = {
  ...FARM_STATUS_LABELS,
  archived: 'مؤرشفة',
  paused: 'متوقفة',
}

/** A status that is not here takes the muted badge. */
export const FARM_STATUS_BADGES: Record<string, BadgeVariant> = {
  active: 'success',
  inactive: 'muted',
  under_management: 'accent',
  suspended: 'warning',
  completed: 'muted',
}

export const FARM_STATUS_OPTIONS_MANAGE = optionsOf(FARM_STATUS_LABELS)

export const FARM_STATUS_OPTIONS_ESTABLISH = FARM_STATUS_OPTIONS_MANAGE.filter(
  ({ value }) => value !== 'under_management',
)

export const SOIL_TYPE_LABELS: Record<string, string> = {
  sandy: 'رملية',
  clay: 'طينية',
  loamy: 'طميية',
  rocky: 'صخرية',
  mixed: 'مختلطة',
}

export const WATER_SOURCE_LABELS: Record<string, string> = {
  well: 'بئر',
  canal: 'قناة',
  rain: 'أمطار',
  network: 'شبكة عامة',
  desalination: 'محطة تحلية',
}

export const FENCE_TYPE_LABELS: Record<string, string> = {
  barbed_wire: 'أسلاك شائكة',
  block: 'بلوك',
  iron: 'حديد',
  earth: 'ترابي',
  none: 'لا يوجد',
}

export const IRRIGATION_TYPE_LABELS: Record<string, string> = {
  drip: 'تنقيط',
  sprinkler: 'رش',
  flood: 'غمر',
  pivot: 'مرشات دوارة',
  manual: 'يدوي',
}

export const MANAGEMENT_CHOICES = {
  full: 'إدارة كاملة',
  technical: 'إشراف فني',
  consulting: 'استشاري',
  seasonal: 'موسمي',
}

/** The names in a farm's overview, which differ from those in the form. */
export const MANAGEMENT_TYPE_LABELS: Record<keyof typeof MANAGEMENT_CHOICES | 'partial', string> = {
  full: 'إدارة كاملة',
  partial: 'إدارة جزئية',
  consulting: 'استشارية',
  technical: 'فنية',
  seasonal: 'موسمية',
}

export const FLOW_TYPE_LABELS: Record<string, string> = { establish: 'تأسيس', manage: 'إدارة' }

/** How an employee is attached to a farm, in the order in which the roles are offered. */
export const FARM_EMPLOYEE_ROLE_LABELS: Record<string, string> = {
  establish_manager: 'مسؤول تأسيس',
  manage_manager: 'مسؤول إدارة',
  supervisor: 'مشرف متابعة',
  task_executor: 'منفذ مهام',
}

export const FARM_EMPLOYEE_ROLE_OPTIONS = optionsOf(FARM_EMPLOYEE_ROLE_LABELS)
