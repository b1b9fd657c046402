export const HERD_GROUPS = ['male', 'female', 'young'] as const
export type HerdGroup = (typeof HERD_GROUPS)[number]

/** The males, the females or the young of one kind of herd. */
export type Animals = {
  /**
   * Where a project's `data` holds their number, `record.key` for one inside a record. The first
   * place that is filled is read; all are written.
   */
  keys: string[]
  /** Where the number of young is read instead: the first of these that is not 0. */
  keysOfYoung?: string[]
  /** Where the sold are counted whom this number and the project's quantity still hold. */
  soldKey?: string
  label: string
  icon: string
  /** Missing where the project's forms don't ask for the number. */
  entryLabel?: string
  /** Missing where they are not sold by the head. */
  saleType?: string
  saleLabel: string
}

type Herd = Record<HerdGroup, Animals> & {
  /** The record of `data` whose `total_count` follows the project's quantity. */
  record?: string
  icon: string
  /** The titles in the project's basic data and in its forms; fish have neither. */
  title?: string
  sectionLabel?: string
}

type Words = [label: string, icon: string, entryLabel?: string, saleLabel?: string]

const animals = (
  keys: string[],
  saleType: string | undefined,
  [label, icon, entryLabel, saleLabel = label]: Words,
  soldKey?: string,
): Animals => ({
  keys,
  saleType,
  label,
  icon,
  entryLabel,
  saleLabel,
  soldKey,
})

/** A herd whose three numbers stand in one record, named after it. */
const species = (record: string, youngKey: string, icon: string, young: Words): Herd => ({
  record,
  icon,
  male: animals([`${record}.males`], `${record}_male`, ['ذكور', icon, young[2] && 'ذكور']),
  female: animals([`${record}.females`], `${record}_female`, ['إناث', icon, young[2] && 'إناث']),
  young: animals([`${record}.${youngKey}`], `${record}_young`, young),
})

const cows: Herd = {
  record: 'cows',
  icon: '🐄',
  title: 'بيانات الأبقار',
  sectionLabel: '🐄 توزيع القطيع (اختياري)',
  male: animals(['bulls', 'cows.bulls'], 'bull', ['ثيران', '🐂', 'ثيران']),
  female: animals(['dairy_cows', 'cows.cows'], 'cow', ['أبقار', '🐄', 'أبقار']),
  young: {
    ...animals(['cows.calves', 'calves'], 'calf', ['عجول', '🐃', 'عجول']),
    keysOfYoung: ['cow_calves', 'calves', 'cows.calves'],
  },
}

const chicken: Herd = {
  record: 'chicken',
  icon: '🐔',
  title: 'بيانات الدواجن',
  sectionLabel: '🐔 توزيع الدواجن (اختياري)',
  male: animals(['roosters', 'chicken.cockerels'], 'rooster', ['ديوك', '🐓', 'ديوك']),
  female: animals(['hens', 'chicken.hens'], 'hen', ['دجاجات', '🐔', 'دجاجات', 'دجاج']),
  young: {
    ...animals(['chicken.chicks', 'chicks'], 'chick', ['صيصان', '🐣', 'كتاكيت'], 'chick_sold'),
    keysOfYoung: ['chicks', 'chicken.chicks'],
  },
}

const FISH = ['fish', 'tilapia', 'salmon', 'shrimp', 'carp', 'tuna']

/** The herds by project type. Bees and `livestock` have none: they only have a quantity. */
export const HERDS: Record<string, Herd | undefined> = {
  sheep: {
    record: 'sheep',
    icon: '🐑',
    title: 'بيانات القطيع',
    sectionLabel: '🐑 توزيع القطيع (اختياري)',
    male: animals(['sheep.rams'], 'ram', ['كباش', '🐏', 'كباش (ذكور)'], 'sheep.rams_sold'),
    female: animals(['sheep.ewes'], 'ewe', ['نعاج', '🐑', 'نعاج (إناث)'], 'sheep.ewes_sold'),
    young: animals(
      ['sheep.lambs'],
      'lamb',
      ['خراف', '🐑', 'خراف (صغار)', 'حملان'],
      'sheep.lambs_sold',
    ),
  },
  goat: {
    record: 'sheep',
    icon: '🐐',
    title: 'بيانات الماعز',
    sectionLabel: '🐐 توزيع القطيع (اختياري)',
    male: animals(['bucks', 'sheep.rams'], undefined, ['تيوس', '🐐', 'تيوس (ذكور)']),
    female: animals(['does', 'sheep.ewes'], 'goat', ['ماعز', '🐐', 'ماعز (إناث)']),
    young: animals(['goat_kids', 'sheep.lambs'], 'kid', ['جداء', '🐐', 'جداء (صغار)']),
  },
  cows,
  cattle: cows,
  camel: {
    icon: '🐪',
    title: 'بيانات الإبل',
    sectionLabel: '🐪 توزيع الإبل (اختياري)',
    male: animals(['camel_males'], 'camel_male', ['ذكور', '🐪', 'ذكور', 'جمال ذكور']),
    female: animals(['camel_females'], 'camel_female', ['إناث', '🐪', 'إناث', 'جمال إناث']),
    young: animals(['camel_calves'], 'camel_calf', ['فصلان', '🐫']),
  },
  chicken,
  poultry: chicken,
  horses: {
    record: 'horses',
    icon: '🐴',
    title: 'بيانات الخيول',
    sectionLabel: '🐎 توزيع الخيول (اختياري)',
    male: animals(['horses.stallions'], 'horse_male', ['فحول', '🐎', 'فحول']),
    female: animals(['horses.mares'], 'horse_female', ['أفراس', '🐴', 'أفراس']),
    young: animals(['horses.foals'], 'horse_young', ['أمهار', '🐴', 'مهور']),
  },
  rabbit: {
    ...species('rabbit', 'kits', '🐇', ['صغار', '🐰', 'صغار']),
    title: 'بيانات الأرانب',
    sectionLabel: '🐰 توزيع الأرانب (اختياري)',
  },
  ostrich: {
    ...species('ostrich', 'chicks', '🦩', ['فراخ', '🐣', 'أفراخ']),
    title: 'بيانات النعام',
    sectionLabel: '🦤 توزيع النعام (اختياري)',
  },
  duck: {
    ...species('duck', 'ducklings', '🦆', ['فراخ', '🐤', 'فراخ']),
    title: 'بيانات البط',
    sectionLabel: '🦆 توزيع البط (اختياري)',
  },
  quail: {
    ...species('quail', 'chicks', '🐦', ['فراخ', '🐣', 'فراخ']),
    title: 'بيانات السمان',
    sectionLabel: '🐦 توزيع طيور السمان (اختياري)',
  },
  turkey: {
    ...species('turkey', 'poults', '🦃', ['فراخ', '🐣', 'فراخ']),
    title: 'بيانات الديك الرومي',
    sectionLabel: '🦃 توزيع الديك الرومي (اختياري)',
  },
  ...Object.fromEntries(FISH.map((type) => [type, species(type, 'fry', '🐟', ['صغار', '🐟'])])),
}

/** Stands beside how many have gone: a record of them names no group. */
export const GONE_LABEL = 'نفقت أو بيعت، ولم يُحدَّد نوعها'

/** What is sold under each type of sale. */
export const SALE_TYPE_LABELS: Record<string, string> = Object.fromEntries([
  ['hive', 'خلايا'],
  ...Object.values(HERDS)
    .flatMap((herd) => HERD_GROUPS.map((group) => herd![group]))
    .flatMap(({ saleType, saleLabel }) => (saleType ? [[saleType, saleLabel]] : [])),
])
