/** The kinds of care, tasks and services, each in the order in which they are offered. */

export const CARE_TASK_TYPE_LABELS = {
  irrigation: 'ري',
  fertilization: 'تسميد',
  pruning: 'تقليم',
  spraying: 'رش',
  inspection: 'فحص',
  harvesting: 'حصاد',
  plowing: 'حراثة',
  maintenance: 'صيانة',
  other: 'أخرى',
}

/**
 * String keys keep the order in which they are written, so moving an entry also moves it wherever
 * the options are built from this object.
 */
export const RECURRENCE_LABELS = {
  weekly: 'أسبوعي',
  biweekly: 'نصف شهري',
  monthly: 'شهري',
  quarterly: 'ربع سنوي',
}

/**
 * "urgent" is a kind of task here, so it is matched against `task_type` and is independent of a
 * task's priority.
 */
export const GENERAL_TASK_TYPE_LABELS = {
  admin_task: 'مهمة إدارية',
  field_visit: 'زيارة ميدانية',
  report: 'تقرير',
  photography: 'تصوير',
  material_purchase: 'شراء مواد',
  supplier_followup: 'متابعة مورد',
  coordination: 'تنسيق',
  urgent: 'عاجل',
}

/**
 * Not interchangeable with the care types, although some keys are the same: the label "تسميد"
 * belongs to `fertilizer` here but to `fertilization` there, and `inspection` has a different
 * label in each.
 */
export const SERVICE_TYPE_LABELS = {
  pruning: 'تقليم',
  spraying: 'رش',
  fertilizer: 'تسميد',
  irrigation: 'ري',
  planting: 'زراعة',
  inspection: 'تفتيش',
  soil_analysis: 'تحليل تربة',
  water_analysis: 'تحليل مياه',
  brokerage: 'وساطة عقارية',
  plowing: 'حراثة',
  fence_construction: 'بناء سياج',
  fence_maintenance: 'صيانة سياج',
  building: 'بناء',
  harvesting: 'حصاد',
  marketing: 'تسويق',
  warehouse_construction: 'بناء مستودع',
  equipment_procurement: 'توريد معدات',
  tree_sales: 'بيع أشجار',
  feasibility_study: 'دراسة جدوى',
  consultation: 'استشارة',
  landscaping: 'تنسيق حدائق',
  pest_control: 'مكافحة آفات',
}
