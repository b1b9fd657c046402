/** The kinds of work that a daily record can name. */
export const ALL_OPERATIONS = {
  irrigation: 'ري',
  fertilization: 'تسميد',
  spraying: 'رش',
  pruning: 'تقليم',
  weeding: 'تعشيب',
  plowing: 'حراثة',
  hoeing: 'عزيق',
  pest_control: 'مكافحة آفات',
  harvesting: 'حصاد',
  transplanting: 'شتل',
  nutrient_check: 'فحص المحلول المغذي',
  water_change: 'تغيير المياه',
  ph_measure: 'قياس الحموضة pH',
  seedling_transfer: 'نقل شتلات',
  feeding: 'تغذية',
  vaccination: 'تطعيم',
  treatment: 'علاج',
  inspection: 'فحص',
  cleaning: 'تنظيف',
  shearing: 'جز',
  other: 'أخرى',
}

/**
 * The union follows the keys of the object above, so a new operation needs an entry with its
 * Arabic label there, and removing an entry makes the compiler reject uses of that key.
 */
export type Operation = keyof typeof ALL_OPERATIONS
