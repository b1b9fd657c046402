/**
 * How a project is described: trees by their age, a nursery by its seedlings. This decides about
 * fields and figures and differs from the catalogue's categories on purpose (an olive grove counts
 * as trees here and as an oil crop there).
 */
export const TREE_TYPE_SET: ReadonlySet<string> = new Set([
  'fruit_trees',
  'almond',
  'apple',
  'cherry',
  'apricot',
  'plum',
  'peach',
  'pear',
  'olive',
  'grape',
  'fig',
  'walnut',
  'pomegranate',
  'dates',
  'palm',
  'citrus',
  'olives',
  'grapes',
  'orange',
  'lemon',
  'banana',
  'avocado',
  'kiwi',
  'pistachio',
  'tree_farm',
])

export const LIVESTOCK_TYPE_SET: ReadonlySet<string> = new Set([
  'sheep',
  'chicken',
  'cows',
  'apiary',
  'goat',
  'livestock',
  'cattle',
  'poultry',
  'camel',
  'ostrich',
  'duck',
  'horses',
  'quail',
  'rabbit',
  'turkey',
])

export const NURSERY_TYPE_SET: ReadonlySet<string> = new Set(['nursery'])

export const PROCESSING_TYPE_SET: ReadonlySet<string> = new Set([
  'sorting_packaging',
  'grain_packaging',
  'olive_oil',
  'pickles',
  'jams',
  'food_processing',
  'warehouse',
  'tanks',
])
