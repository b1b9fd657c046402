/*
 * Builds the headed groups of project types from which a new project is chosen. The catalogue
 * decides through `typesOfferedIn` which types a group holds; heading, icon and colour are set
 * here. The groups are worked out once, when the module is loaded, and then shared by whoever
 * imports them.
 */
import { projectTypeLabel, typesOfferedIn } from '@/features/farm-records'
import { HUES } from '@/ui/colors'

export type OfferedType = { type: string; label: string }

/** The types that are offered as «other» in their group. */
const CATCH_ALL_LABELS: Record<string, string> = {
  fruit_trees: 'أشجار مثمرة أخرى',
  grain: 'حبوب أخرى',
  crops: 'أعلاف أخرى',
  vegetables: 'خضروات أخرى',
}

/**
 * A type without an entry above gives undefined, so `??` falls back to the catalogue's label:
 * 'grain' becomes «حبوب أخرى», but 'wheat' gets what `projectTypeLabel` returns.
 */
export const offeredType = (type: string): OfferedType => ({
  type,
  label: CATCH_ALL_LABELS[type] ?? projectTypeLabel(type),
})

/**
 * The id is also the key for `typesOfferedIn`, so renaming one changes which types are looked up.
 */
const group = (id: string, icon: string, heading: string, color: string) => ({
  id,
  icon,
  heading,
  color,
  types: typesOfferedIn(id).map(offeredType),
})

/** The types offered for a new project, some of them in another group than their category. */
export const ADD_PROJECT_TYPE_GROUPS = [
  group('trees', '🌳', 'الأشجار المثمرة', HUES.forest),
  group('livestock', '🐾', 'الثروة الحيوانية', HUES.brown),
  group('grains', '🌾', 'الحبوب', HUES.darkYellow),
  group('fodder', '🍀', 'الأعلاف', '#3f6212'),
  group('spices', '🌶️', 'البهارات والتوابل', HUES.darkRed),
  group('legumes', '🫘', 'البقوليات', '#4d7c0f'),
  group('oil_crops', '🫒', 'المحاصيل الزيتية', '#854d0e'),
  group('fiber_crops', '🌸', 'محاصيل الألياف', '#a21caf'),
  group('sugar_crops', '🎋', 'محاصيل السكر', HUES.darkCyan),
  group('vegetables', '🥬', 'الخضروات', HUES.darkGreen),
  group('leafy', '🥬', 'الورقيات', HUES.darkEmerald),
  group('medical_herbs', '🌿', 'الأعشاب الطبية', HUES.violet),
  group('protected_agriculture', '🏠', 'الزراعة المحمية', HUES.navy),
  group('food_processing', '🏭', 'التصنيع الغذائي', HUES.teal),
  group('specialty', '✨', 'مشاريع نوعية وخاصة', HUES.darkPink),
]
