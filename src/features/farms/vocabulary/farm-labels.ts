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

export const FLOW_TYPE_LABELS: Record<string, string> = { establish: 'تأسيس', manage: 'إدارة' }

/** The label of a stored key: the key itself where the table lacks it, a dash where there is none. */
export const tr = (table: Record<string, string>, key: string | null | undefined) =>
  key ? (table[key] ?? key) : '—'
