/**
 * Keeps one table of project types and derives from it the lookups by type and the groups of types
 * that screens use. A row gives a label, an icon and a category, and its optional fourth part
 * overrides what would otherwise be assumed. Form, daily records, offered group and unit are
 * separate questions, so a type can differ in one and keep the default in the others. The maps,
 * sets and category lists are filled once, while the module loads, so the tables and helpers they
 * read must stand above them.
 */
type Form = 'trees' | 'livestock' | 'nursery' | 'processing' | 'crop'

/** What a project's daily records describe: milk and births, eggs, hives, or crops. */
export type ProductionType =
  'livestock' | 'fish' | 'poultry' | 'apiary' | 'hydroponic' | 'nursery' | 'greenhouse' | 'plant'

/**
 * The order of the parts counts: `column` picks them by index, and `typesWith` spreads them into
 * the arguments of a test. In `offered`, null and a missing value differ. Missing means the
 * category's own group, and null means no group at all, so `citrus` still counts as a tree
 * everywhere else and is just not offered.
 */
type ProjectType = [
  label: string,
  icon: string,
  category: string,
  own?: {
    /** Whose form and figures it has, if not its category's. */
    form?: Form
    /** Its kind of daily records, if not `livestock` for animals and `plant` for the rest. */
    records?: ProductionType
    /** The group in which the form offers it, if not its category; null if it doesn't. */
    offered?: string | null
    /** The unit of a quantity without one, if not «كجم». The server's `counted_unit` lists it too. */
    unit?: string
  },
]

/** Every type of project that a farm can run, in the order in which the form offers them. */
const TYPES: Record<string, ProjectType> = {
  palm: ['نخيل', '🌴', 'trees'],
  orange: ['برتقال', '🍊', 'trees'],
  lemon: ['ليمون', '🍋', 'trees'],
  banana: ['موز', '🍌', 'trees'],
  avocado: ['أفوكادو', '🥑', 'trees'],
  kiwi: ['كيوي', '🥝', 'trees'],
  pistachio: ['فستق حلبي', '🫘', 'trees'],
  almond: ['لوز', '🥜', 'trees'],
  apple: ['تفاح', '🍎', 'trees'],
  cherry: ['كرز', '🍒', 'trees'],
  apricot: ['مشمش', '🍑', 'trees'],
  plum: ['برقوق', '🍑', 'trees'],
  peach: ['دراق', '🍑', 'trees'],
  pear: ['عرموط (إجاص)', '🍐', 'trees'],
  grape: ['عنب', '🍇', 'trees'],
  fig: ['تين', '🍈', 'trees'],
  walnut: ['جوز', '🥜', 'trees'],
  pomegranate: ['رمان', '🍎', 'trees'],
  dates: ['تمور', '🌴', 'trees'],
  fruit_trees: ['أشجار مثمرة', '🌳', 'trees'],
  citrus: ['حمضيات', '🍊', 'trees', { offered: null }],
  grapes: ['عنب', '🍇', 'trees', { offered: null }],

  sheep: ['أغنام', '🐑', 'livestock', { unit: 'لتر' }],
  cows: ['أبقار', '🐄', 'livestock', { unit: 'لتر' }],
  chicken: ['دواجن', '🐔', 'livestock', { records: 'poultry', unit: 'بيضة' }],
  goat: ['ماعز', '🐐', 'livestock', { unit: 'لتر' }],
  camel: ['جمال (إبل)', '🐪', 'livestock', { unit: 'لتر' }],
  apiary: ['نحل', '🐝', 'livestock', { records: 'apiary' }],
  ostrich: ['نعام', '🦤', 'livestock', { records: 'poultry' }],
  duck: ['بط', '🦆', 'livestock', { records: 'poultry' }],
  horses: ['خيول', '🐎', 'livestock'],
  quail: ['طيور السمان', '🐦', 'livestock', { records: 'poultry' }],
  rabbit: ['أرانب', '🐰', 'livestock'],
  turkey: ['ديك رومي', '🦃', 'livestock', { records: 'poultry' }],
  fish: ['أسماك', '🐟', 'livestock', { form: 'crop', records: 'fish' }],
  cattle: ['أبقار', '🐄', 'livestock', { offered: null, unit: 'لتر' }],
  poultry: ['دواجن', '🐔', 'livestock', { records: 'poultry', offered: null, unit: 'بيضة' }],
  livestock: ['مواشي', '🐾', 'livestock', { offered: null }],
  tilapia: ['بلطي (تيلابيا)', '🐟', 'livestock', { form: 'crop', records: 'fish', offered: null }],
  salmon: ['سلمون', '🐠', 'livestock', { form: 'crop', records: 'fish', offered: null }],
  shrimp: ['روبيان (جمبري)', '🦐', 'livestock', { form: 'crop', records: 'fish', offered: null }],
  carp: ['كارب', '🐡', 'livestock', { form: 'crop', records: 'fish', offered: null }],
  tuna: ['تونة', '🐟', 'livestock', { form: 'crop', records: 'fish', offered: null }],

  wheat: ['قمح', '🌾', 'grains'],
  barley: ['شعير', '🌾', 'grains'],
  corn: ['ذرة', '🌽', 'grains'],
  rice: ['أرز', '🌾', 'grains'],
  sorghum: ['سورغم (الذرة الرفيعة)', '🌾', 'grains'],
  soybean: ['فول الصويا', '🫘', 'grains'],
  grain: ['حبوب', '🌾', 'grains'],

  clover: ['برسيم', '🍀', 'fodder'],
  fodder_corn: ['ذرة علفية', '🌽', 'fodder'],
  fodder_barley: ['شعير علفي', '🌾', 'fodder'],
  feed: ['علف', '🌿', 'fodder'],
  crops: ['محاصيل حقلية', '🌾', 'grains', { offered: 'fodder' }],

  thyme: ['زعتر', '🌿', 'spices'],
  cumin: ['كمون', '🌰', 'spices'],
  turmeric: ['كركم', '🟡', 'spices'],
  black_seed: ['حبة سوداء', '🖤', 'spices'],
  fenugreek: ['حلبة', '🌿', 'spices'],
  saffron: ['زعفران', '🌸', 'spices'],

  chickpea: ['حمص', '🫘', 'legumes'],
  lentil: ['عدس', '🫘', 'legumes'],
  broad_bean: ['فول', '🫘', 'legumes'],
  peas: ['بازلاء', '🟢', 'legumes'],

  olive: ['زيتون', '🫒', 'oil_crops', { form: 'trees' }],
  sesame: ['سمسم', '🌻', 'oil_crops'],
  sunflower: ['عباد الشمس', '🌻', 'oil_crops'],
  canola: ['كانولا', '🌻', 'oil_crops'],
  olives: ['زيتون', '🫒', 'oil_crops', { form: 'trees', offered: null }],

  cotton: ['قطن', '🌸', 'fiber_crops'],
  flax: ['كتان', '🌿', 'fiber_crops'],
  jute: ['جوت', '🌿', 'fiber_crops'],

  sugarcane: ['قصب السكر', '🎋', 'sugar_crops'],
  sugar_beet: ['بنجر السكر', '🟣', 'sugar_crops'],

  tomato: ['طماطم', '🍅', 'vegetables'],
  cucumber: ['خيار', '🥒', 'vegetables'],
  pepper: ['فليفلة', '🫑', 'vegetables'],
  onion: ['بصل', '🧅', 'vegetables'],
  garlic: ['ثوم', '🧄', 'vegetables'],
  eggplant: ['باذنجان', '🍆', 'vegetables'],
  zucchini: ['كوسا', '🥒', 'vegetables'],
  potato: ['بطاطا', '🥔', 'vegetables'],
  vegetables: ['خضروات', '🥬', 'vegetables'],

  lettuce: ['خس', '🥬', 'vegetables', { offered: 'leafy' }],
  spinach: ['سبانخ', '🥬', 'vegetables', { offered: 'leafy' }],
  cabbage: ['ملفوف', '🥦', 'vegetables', { offered: 'leafy' }],
  parsley: ['بقدونس', '🌿', 'vegetables', { offered: 'leafy' }],
  coriander: ['كزبرة', '🌿', 'vegetables', { offered: 'leafy' }],
  watercress: ['رشاد', '🌱', 'vegetables', { offered: 'leafy' }],
  arugula: ['جرجير', '🌱', 'vegetables', { offered: 'leafy' }],

  lavender: ['خزامى (لافندر)', '💜', 'medical_herbs'],
  mint: ['نعناع', '🍃', 'medical_herbs'],
  chamomile: ['بابونج', '🌼', 'medical_herbs'],
  rosemary: ['إكليل الجبل (روزماري)', '🌿', 'medical_herbs'],
  herb_other: ['أعشاب طبية أخرى', '🌱', 'medical_herbs'],
  medical_herbs: ['أعشاب طبية', '🌿', 'medical_herbs', { offered: null }],
  herbs: ['أعشاب', '🌿', 'medical_herbs', { offered: null }],

  greenhouse: ['بيت محمي', '🏠', 'protected_agriculture', { records: 'greenhouse' }],
  nursery: ['مشتل', '🌱', 'protected_agriculture', { form: 'nursery', records: 'nursery' }],
  hydroponic: [
    'زراعة مائية (هيدروبونيك)',
    '💧',
    'specialty',
    { records: 'hydroponic', offered: 'protected_agriculture' },
  ],

  sorting_packaging: ['تعبئة وتغليف', '📦', 'food_processing'],
  olive_oil: ['إنتاج زيت الزيتون', '🫒', 'food_processing'],
  pickles: ['مخللات', '🥒', 'food_processing'],
  jams: ['مربيات', '🍓', 'food_processing'],
  grain_packaging: ['تعبئة وتغليف حبوب', '📦', 'food_processing'],
  warehouse: ['مستودع', '🏚️', 'food_processing', { offered: null }],
  tanks: ['خزانات مياه', '💧', 'food_processing', { offered: null }],

  strawberry: ['فراولة', '🍓', 'specialty'],
  berries: ['توت', '🫐', 'specialty'],
  mushroom: ['فطر زراعي', '🍄', 'specialty'],
  agricultural_production: ['إنتاج زراعي', '🚜', 'specialty'],
  tree_farm: ['مزرعة أشجار', '🌳', 'specialty', { form: 'trees' }],
  ornamental: ['نباتات زينة', '🌺', 'specialty'],
  flowers: ['زهور', '🌸', 'specialty'],
  custom: ['مشروع مخصص', '✨', 'specialty'],
  other: ['أخرى', '🌱', 'specialty', { offered: null }],
}

/**
 * The form that a category implies. One that is missing here, such as `grains`, ends as `crop` in
 * `typesWithForm`, and a row's own `form` goes before both. So within `oil_crops`, `olive` has the
 * form `trees` by its own entry, and `sesame` gets `crop`.
 */
const FORMS: Record<string, Form> = {
  trees: 'trees',
  livestock: 'livestock',
  food_processing: 'processing',
}

/**
 * Turns one part of every row into a map by type. With index 1, `palm` leads to its icon.
 */
const column = (index: 0 | 1): Record<string, string> =>
  Object.fromEntries(Object.entries(TYPES).map(([type, row]) => [type, row[index]]))

/**
 * Labels are not unique: `cows` and `cattle` share one, as do `grape` and `grapes`. A label
 * therefore can't be turned back into its type.
 */
export const PROJECT_TYPE_LABELS = column(0)
/**
 * There is no fallback here, as `projectTypeLabel` has for labels: a type that the table lacks
 * gives undefined, and the reader must bring its own icon.
 */
export const PROJECT_TYPE_ICONS = column(1)

/**
 * A row's own `records` go first, then its category decides: `chicken` gives `poultry`, `horses`
 * gives `livestock` and `wheat` gives `plant`. A type that the table lacks stays undefined rather
 * than `plant`, so that a reader can tell it apart and try other means, as `kindOf` does with its
 * name patterns.
 */
export const PROJECT_TYPE_RECORDS: Record<string, ProductionType | undefined> = Object.fromEntries(
  Object.entries(TYPES).map(([type, [_label, _icon, category, own]]) => [
    type,
    own?.records ?? (category === 'livestock' ? 'livestock' : 'plant'),
  ]),
)

/**
 * A type that the table lacks gets the same label as `other`, so a stored project with an old or
 * foreign type still shows a word.
 */
export const projectTypeLabel = (type: string) => PROJECT_TYPE_LABELS[type] ?? 'أخرى'

/**
 * Each `?.` covers one gap: a type that the table lacks, then a row without a fourth part. A
 * fourth part without a `unit` ends at the same default. So `sheep` gives «لتر», while `wheat`,
 * `apiary` and an unknown type give «كجم». Keys are matched exactly, so `Sheep` counts as unknown.
 */
export const usualUnitOf = (type: string) => TYPES[type]?.[3]?.unit ?? 'كجم'

/**
 * Returns keys in the order of the table, which is why moving a row also moves it in the lists
 * built from this. A row of three parts leaves the fourth argument undefined, so a test that reads
 * it needs a default for it.
 */
const typesWith = (fits: (...type: ProjectType) => boolean) =>
  Object.keys(TYPES).filter((type) => fits(...TYPES[type]!))

/**
 * The default for `offered` applies only to undefined, so null survives and equals no group. A
 * type appears under its `offered` group instead of its category, not under both: `fodder` gives
 * its own four types and then `crops`, whose category is `grains`. A group need not be a category
 * either, as `leafy` shows, whose types all belong to `vegetables`.
 */
export const typesOfferedIn = (group: string) =>
  typesWith((_label, _icon, category, { offered = category } = {}) => offered === group)

/**
 * The default is worked out from the `category` of the same row, so it must come after it among
 * the parameters.
 */
const typesWithForm = (wanted: Form) =>
  typesWith((_label, _icon, category, { form = FORMS[category] ?? 'crop' } = {}) => form === wanted)

/**
 * Wider than the category `trees`: `olive`, `olives` and `tree_farm` come in through their own
 * `form`.
 */
export const TREE_TYPE_SET: ReadonlySet<string> = new Set(typesWithForm('trees'))
/**
 * Narrower than the category `livestock`: `fish`, `tilapia` and the other fish have the form
 * `crop`, so they are missing here but remain in the category. Choose between the two by whether
 * the form or the category matters.
 */
export const LIVESTOCK_TYPE_SET: ReadonlySet<string> = new Set(typesWithForm('livestock'))
/**
 * Holds `nursery` alone, since no category implies this form.
 */
export const NURSERY_TYPE_SET: ReadonlySet<string> = new Set(typesWithForm('nursery'))
/**
 * `food_processing` is a category and has no row of its own, so it is added by hand for a project
 * that has it as its type.
 */
export const PROCESSING_TYPE_SET: ReadonlySet<string> = new Set([
  ...typesWithForm('processing'),
  'food_processing',
])

/**
 * Goes by the category alone and ignores `offered` and `form`. Types that the form doesn't offer
 * are therefore included, such as `cattle` in `livestock`, and `lettuce` is found under
 * `vegetables`.
 */
const typesIn = (wanted: string) => typesWith((_label, _icon, category) => category === wanted)

/** The types by category. Some are in two; a screen that wants one takes the first. */
export const PROJECT_TYPE_CATEGORIES: Record<string, readonly string[]> = {
  trees: typesIn('trees'),
  livestock: typesIn('livestock'),
  grains: typesIn('grains'),
  fodder: typesIn('fodder'),
  crops: [...typesIn('grains'), ...typesIn('fodder')],
  spices: typesIn('spices'),
  legumes: typesIn('legumes'),
  oil_crops: typesIn('oil_crops'),
  fiber_crops: typesIn('fiber_crops'),
  sugar_crops: typesIn('sugar_crops'),
  vegetables: typesIn('vegetables'),
  medical_herbs: typesIn('medical_herbs'),
  specialty: typesIn('specialty'),
  protected_agriculture: typesIn('protected_agriculture'),
  food_processing: typesIn('food_processing'),
  infrastructure: ['warehouse', 'tanks', ...typesIn('protected_agriculture')],
}
