/**
 * Maps the stored keys of project statuses and units to the Arabic labels shown for them. A key
 * that is not listed gives undefined.
 */
export const PROJECT_STATUS_EXTENDED_LABELS: Record<string, string> = {
  establishing: 'قيد التأسيس',
  active: 'قائم',
  producing: 'منتج',
  harvested: 'محصود',
  paused: 'متوقف',
  completed: 'منتهي',
  cancelled: 'ملغي',
}

export const PROJECT_UNIT_LABELS: Record<string, string> = {
  dunum: 'دونم',
  sqm: 'متر مربع',
  trees: 'عدد أشجار',
  heads: 'عدد رؤوس',
  tanks: 'عدد أحواض',
  plastic_houses: 'عدد بيوت بلاستيكية',
  count: 'عدد',
  sapling: 'غراس',
  piece: 'قطعة',
  seedling: 'شتلة',
  other: 'أخرى',
}
