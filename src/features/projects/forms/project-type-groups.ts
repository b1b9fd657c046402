/*
 * Arranges the project types for choosing a new project, with the types of each group written out
 * by hand. `group` turns the plain type names into pairs of type and label, and keeps their order.
 * All of it is computed once, when the module is loaded. The module `offered-types.ts` exports the
 * same names but asks the catalogue for its types, so the import path decides which arrangement a
 * caller gets.
 */
import { projectTypeLabel } from '@/features/farm-records'
import { HUES } from '@/ui/colors'

/**
 * `type` is the catalogue's key and `label` the text to show for it.
 */
export type OfferedType = { type: string; label: string }

/** The types that stand for whatever else belongs in their group. */
const CATCH_ALL_LABELS: Record<string, string> = {
  fruit_trees: 'أشجار مثمرة أخرى',
  grain: 'حبوب أخرى',
  crops: 'أعلاف أخرى',
  vegetables: 'خضروات أخرى',
}

/**
 * The catch-all label wins over the catalogue's. So 'crops', the last of the fodder group, reads
 * «أعلاف أخرى» here, while 'herb_other' has no entry above and keeps the label from
 * `projectTypeLabel`.
 */
export const offeredType = (type: string): OfferedType => ({
  type,
  label: CATCH_ALL_LABELS[type] ?? projectTypeLabel(type),
})

/**
 * The order of `types` is the order in the result, which is why the four catch-all types are
 * written last in their lists. A type listed in two groups would come out twice, since nothing
 * here removes duplicates; the lists below hold 101 different types.
 */
const group = (id: string, icon: string, heading: string, color: string, types: string[]) => ({
  id,
  icon,
  heading,
  color,
  types: types.map(offeredType),
})

/** What a new project can be, arranged for finding it; these are not the catalogue's categories. */
export const ADD_PROJECT_TYPE_GROUPS = [
  group('trees', '🌳', 'الأشجار المثمرة', HUES.forest, [
    'palm',
    'orange',
    'lemon',
    'banana',
    'avocado',
    'kiwi',
    'pistachio',
    'almond',
    'apple',
    'cherry',
    'apricot',
    'plum',
    'peach',
    'pear',
    'grape',
    'fig',
    'walnut',
    'pomegranate',
    'dates',
    'fruit_trees',
  ]),
  group('livestock', '🐾', 'الثروة الحيوانية', HUES.brown, [
    'sheep',
    'cows',
    'chicken',
    'goat',
    'camel',
    'apiary',
    'ostrich',
    'duck',
    'horses',
    'quail',
    'rabbit',
    'turkey',
    'fish',
  ]),
  group('grains', '🌾', 'الحبوب', HUES.darkYellow, [
    'wheat',
    'barley',
    'corn',
    'rice',
    'sorghum',
    'soybean',
    'grain',
  ]),
  group('fodder', '🍀', 'الأعلاف', '#3f6212', [
    'clover',
    'fodder_corn',
    'fodder_barley',
    'feed',
    'crops',
  ]),
  group('spices', '🌶️', 'البهارات والتوابل', HUES.darkRed, [
    'thyme',
    'cumin',
    'turmeric',
    'black_seed',
    'fenugreek',
    'saffron',
  ]),
  group('legumes', '🫘', 'البقوليات', '#4d7c0f', ['chickpea', 'lentil', 'broad_bean', 'peas']),
  group('oil_crops', '🫒', 'المحاصيل الزيتية', '#854d0e', [
    'olive',
    'sesame',
    'sunflower',
    'canola',
  ]),
  group('fiber_crops', '🌸', 'محاصيل الألياف', '#a21caf', ['cotton', 'flax', 'jute']),
  group('sugar_crops', '🎋', 'محاصيل السكر', HUES.darkCyan, ['sugarcane', 'sugar_beet']),
  group('vegetables', '🥬', 'الخضروات', HUES.darkGreen, [
    'tomato',
    'cucumber',
    'pepper',
    'onion',
    'garlic',
    'eggplant',
    'zucchini',
    'potato',
    'vegetables',
  ]),
  group('leafy', '🥬', 'الورقيات', HUES.darkEmerald, [
    'lettuce',
    'spinach',
    'cabbage',
    'parsley',
    'coriander',
    'watercress',
    'arugula',
  ]),
  group('medical_herbs', '🌿', 'الأعشاب الطبية', HUES.violet, [
    'lavender',
    'mint',
    'chamomile',
    'rosemary',
    'herb_other',
  ]),
  group('protected_agriculture', '🏠', 'الزراعة المحمية', HUES.navy, [
    'greenhouse',
    'nursery',
    'hydroponic',
  ]),
  group('food_processing', '🏭', 'التصنيع الغذائي', HUES.teal, [
    'sorting_packaging',
    'olive_oil',
    'pickles',
    'jams',
    'grain_packaging',
  ]),
  group('specialty', '✨', 'مشاريع نوعية وخاصة', HUES.darkPink, [
    'strawberry',
    'berries',
    'mushroom',
    'agricultural_production',
    'tree_farm',
    'ornamental',
    'flowers',
    'custom',
  ]),
]
