/** A phase of any other status shows as pending. */
export const PHASE_STATUS_META: Record<string, { label: string; color: string }> = {
  pending: { label: 'معلقة', color: '#6b7280' },
  in_progress: { label: 'جارية', color: '#d97706' },
  completed: { label: 'مكتملة', color: '#16a34a' },
  cancelled: { label: 'ملغية', color: '#dc2626' },
}

/** The standard phases in which a farm is built up. */
export const PHASE_PRESETS = [
  { phase_type: 'fencing', title: 'سياج المزرعة' },
  { phase_type: 'tanks', title: 'خزنات المياه' },
  { phase_type: 'pumps_filters', title: 'المضخات والفلاتر' },
  { phase_type: 'main_irrigation', title: 'شبكة الري الرئيسية' },
  { phase_type: 'drip_irrigation', title: 'شبكة الري بالتنقيط' },
  { phase_type: 'roads', title: 'الطرقات' },
  { phase_type: 'warehouses', title: 'المخازن' },
  { phase_type: 'worker_housing', title: 'سكن العمال' },
  { phase_type: 'house', title: 'منزل' },
  { phase_type: 'tree_planting', title: 'زراعة الأشجار' },
  { phase_type: 'project_building', title: 'بناء المشروع الزراعي' },
  { phase_type: 'stable_building', title: 'بناء الحظيرة' },
  { phase_type: 'sewage', title: 'الصرف الصحي' },
  { phase_type: 'solar_energy', title: 'تركيب الطاقة الشمسية' },
  { phase_type: 'cameras', title: 'كاميرات مراقبة' },
  { phase_type: 'windbreaks', title: 'زراعة مصدات الرياح' },
  { phase_type: 'handover', title: 'تشطيب وتسليم المشروع' },
]

const cost = new Intl.NumberFormat('ar-SA', { maximumFractionDigits: 2 })

/** The cost of a phase for people to read; null when there is none, which is not the same as 0. */
export function formatPhaseCost(value: number | string | null | undefined) {
  const amount = typeof value === 'string' ? parseFloat(value) : value
  return amount == null || Number.isNaN(amount) ? null : cost.format(amount)
}
