export const HERD_GROUPS = ['male', 'female', 'young'] as const
export type HerdGroup = (typeof HERD_GROUPS)[number]

/** The males, the females or the young of one kind of herd. */
export type Animals = {
  /**
   * The keys in a project's `data` that hold their number, such as `sheep.rams`. The first that is
   * filled is read; all are written.
   */
  keys: string[]
  /** If set, the number of young is read from these instead: from the first that is not 0. */
  keysOfYoung?: string[]
  /**
   * The key with how many were sold, in projects whose stored numbers still include these. The app
   * only reads it, because a sale now lowers the stored numbers.
   */
  soldKey?: string
  label: string
  icon: string
  /** Missing if the project's forms don't ask for the number. */
  entryLabel?: string
  /** Missing if they are not sold by the head. */
  saleType?: string
  saleLabel: string
}

type Herd = Record<HerdGroup, Animals> & {
  /** The object in `data` whose `total_count` is kept equal to the project's quantity. */
  dataKey?: string
  icon: string
  /** The titles in the project's basic data and in its forms; fish have neither. */
  title?: string
  sectionLabel?: string
}

/** Without a `saleLabel` of their own, they are sold under their `label`. */
const animals = (given: Omit<Animals, 'saleLabel'> & { saleLabel?: string }): Animals => ({
  saleLabel: given.label,
  ...given,
})

type Young = { key: string; label: string; icon: string; entryLabel?: string; saleLabel?: string }

/** A herd whose three numbers stand in one object of `data`. */
const species = (dataKey: string, icon: string, { key, ...young }: Young): Herd => ({
  dataKey,
  icon,
  male: animals({
    keys: [`${dataKey}.males`],
    saleType: `${dataKey}_male`,
    label: 'ذكور',
    icon,
    entryLabel: young.entryLabel && 'ذكور',
  }),
  female: animals({
    keys: [`${dataKey}.females`],
    saleType: `${dataKey}_female`,
    label: 'إناث',
    icon,
    entryLabel: young.entryLabel && 'إناث',
  }),
  young: animals({ ...young, keys: [`${dataKey}.${key}`], saleType: `${dataKey}_young` }),
})

const cows: Herd = {
  dataKey: 'cows',
  icon: '🐄',
  title: 'بيانات الأبقار',
  sectionLabel: '🐄 توزيع القطيع (اختياري)',
  male: animals({
    keys: ['bulls', 'cows.bulls'],
    saleType: 'bull',
    label: 'ثيران',
    icon: '🐂',
    entryLabel: 'ثيران',
  }),
  female: animals({
    keys: ['dairy_cows', 'cows.cows'],
    saleType: 'cow',
    label: 'أبقار',
    icon: '🐄',
    entryLabel: 'أبقار',
  }),
  young: animals({
    keys: ['cows.calves', 'calves'],
    keysOfYoung: ['cow_calves', 'calves', 'cows.calves'],
    saleType: 'calf',
    label: 'عجول',
    icon: '🐃',
    entryLabel: 'عجول',
  }),
}

const chicken: Herd = {
  dataKey: 'chicken',
  icon: '🐔',
  title: 'بيانات الدواجن',
  sectionLabel: '🐔 توزيع الدواجن (اختياري)',
  male: animals({
    keys: ['roosters', 'chicken.cockerels'],
    saleType: 'rooster',
    label: 'ديوك',
    icon: '🐓',
    entryLabel: 'ديوك',
  }),
  female: animals({
    keys: ['hens', 'chicken.hens'],
    saleType: 'hen',
    label: 'دجاجات',
    icon: '🐔',
    entryLabel: 'دجاجات',
    saleLabel: 'دجاج',
  }),
  young: animals({
    keys: ['chicken.chicks', 'chicks'],
    keysOfYoung: ['chicks', 'chicken.chicks'],
    soldKey: 'chick_sold',
    saleType: 'chick',
    label: 'صيصان',
    icon: '🐣',
    entryLabel: 'كتاكيت',
  }),
}

const FISH = ['fish', 'tilapia', 'salmon', 'shrimp', 'carp', 'tuna']

/** The herds by project type. Bees and `livestock` have none: they only have a quantity. */
export const HERDS: Record<string, Herd | undefined> = {
  sheep: {
    dataKey: 'sheep',
    icon: '🐑',
    title: 'بيانات القطيع',
    sectionLabel: '🐑 توزيع القطيع (اختياري)',
    male: animals({
      keys: ['sheep.rams'],
      soldKey: 'sheep.rams_sold',
      saleType: 'ram',
      label: 'كباش',
      icon: '🐏',
      entryLabel: 'كباش (ذكور)',
    }),
    female: animals({
      keys: ['sheep.ewes'],
      soldKey: 'sheep.ewes_sold',
      saleType: 'ewe',
      label: 'نعاج',
      icon: '🐑',
      entryLabel: 'نعاج (إناث)',
    }),
    young: animals({
      keys: ['sheep.lambs'],
      soldKey: 'sheep.lambs_sold',
      saleType: 'lamb',
      label: 'خراف',
      icon: '🐑',
      entryLabel: 'خراف (صغار)',
      saleLabel: 'حملان',
    }),
  },
  goat: {
    dataKey: 'sheep',
    icon: '🐐',
    title: 'بيانات الماعز',
    sectionLabel: '🐐 توزيع القطيع (اختياري)',
    male: animals({
      keys: ['bucks', 'sheep.rams'],
      label: 'تيوس',
      icon: '🐐',
      entryLabel: 'تيوس (ذكور)',
    }),
    female: animals({
      keys: ['does', 'sheep.ewes'],
      saleType: 'goat',
      label: 'ماعز',
      icon: '🐐',
      entryLabel: 'ماعز (إناث)',
    }),
    young: animals({
      keys: ['goat_kids', 'sheep.lambs'],
      saleType: 'kid',
      label: 'جداء',
      icon: '🐐',
      entryLabel: 'جداء (صغار)',
    }),
  },
  cows,
  cattle: cows,
  camel: {
    icon: '🐪',
    title: 'بيانات الإبل',
    sectionLabel: '🐪 توزيع الإبل (اختياري)',
    male: animals({
      keys: ['camel_males'],
      saleType: 'camel_male',
      label: 'ذكور',
      icon: '🐪',
      entryLabel: 'ذكور',
      saleLabel: 'جمال ذكور',
    }),
    female: animals({
      keys: ['camel_females'],
      saleType: 'camel_female',
      label: 'إناث',
      icon: '🐪',
      entryLabel: 'إناث',
      saleLabel: 'جمال إناث',
    }),
    young: animals({
      keys: ['camel_calves'],
      saleType: 'camel_calf',
      label: 'فصلان',
      icon: '🐫',
    }),
  },
  chicken,
  poultry: chicken,
  horses: {
    dataKey: 'horses',
    icon: '🐴',
    title: 'بيانات الخيول',
    sectionLabel: '🐎 توزيع الخيول (اختياري)',
    male: animals({
      keys: ['horses.stallions'],
      saleType: 'horse_male',
      label: 'فحول',
      icon: '🐎',
      entryLabel: 'فحول',
    }),
    female: animals({
      keys: ['horses.mares'],
      saleType: 'horse_female',
      label: 'أفراس',
      icon: '🐴',
      entryLabel: 'أفراس',
    }),
    young: animals({
      keys: ['horses.foals'],
      saleType: 'horse_young',
      label: 'أمهار',
      icon: '🐴',
      entryLabel: 'مهور',
    }),
  },
  rabbit: {
    ...species('rabbit', '🐇', { key: 'kits', label: 'صغار', icon: '🐰', entryLabel: 'صغار' }),
    title: 'بيانات الأرانب',
    sectionLabel: '🐰 توزيع الأرانب (اختياري)',
  },
  ostrich: {
    ...species('ostrich', '🦩', { key: 'chicks', label: 'فراخ', icon: '🐣', entryLabel: 'أفراخ' }),
    title: 'بيانات النعام',
    sectionLabel: '🦤 توزيع النعام (اختياري)',
  },
  duck: {
    ...species('duck', '🦆', { key: 'ducklings', label: 'فراخ', icon: '🐤', entryLabel: 'فراخ' }),
    title: 'بيانات البط',
    sectionLabel: '🦆 توزيع البط (اختياري)',
  },
  quail: {
    ...species('quail', '🐦', { key: 'chicks', label: 'فراخ', icon: '🐣', entryLabel: 'فراخ' }),
    title: 'بيانات السمان',
    sectionLabel: '🐦 توزيع طيور السمان (اختياري)',
  },
  turkey: {
    ...species('turkey', '🦃', { key: 'poults', label: 'فراخ', icon: '🐣', entryLabel: 'فراخ' }),
    title: 'بيانات الديك الرومي',
    sectionLabel: '🦃 توزيع الديك الرومي (اختياري)',
  },
  ...Object.fromEntries(
    FISH.map((type) => [type, species(type, '🐟', { key: 'fry', label: 'صغار', icon: '🐟' })]),
  ),
}

/** Shown with the number of `missing` animals, because records of deaths and sales name no group. */
export const GONE_LABEL = 'نفقت أو بيعت، ولم يُحدَّد نوعها'

/** The animals that are sold under each type of sale. */
export const SALE_TYPE_LABELS: Record<string, string> = Object.fromEntries([
  ['hive', 'خلايا'],
  ...Object.values(HERDS)
    .flatMap((herd) => HERD_GROUPS.map((group) => herd![group]))
    .flatMap(({ saleType, saleLabel }) => (saleType ? [[saleType, saleLabel]] : [])),
])
