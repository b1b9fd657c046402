import type { IconName } from '@/ui/icon'
import type { Tab } from '@/ui/bars/tab-host'

type HerdType = {
  label: string
  icon: IconName
  /** The look of its overview; `species` is the plain one. */
  overview: 'sheep' | 'poultry' | 'cattle' | 'goat' | 'camel' | 'apiary' | 'species'
  /** The names of its registers of mothers and of births; null if it has none. */
  registers: [mothers: string, births: string] | null
}

const herd = (
  label: string,
  icon: IconName,
  overview: HerdType['overview'] = 'species',
  registers: HerdType['registers'] = ['الأمهات', 'المواليد'],
): HerdType => ({ label, icon, overview, registers })

const fish = (label: string) => herd(label, 'droplet', 'species', ['الإناث', 'الصغار'])

/** The types of project that the livestock tab shows. */
export const LIVESTOCK_TYPE_META: Record<string, HerdType | undefined> = {
  sheep: herd('أغنام', 'heart', 'sheep'),
  chicken: herd('دواجن', 'feather', 'poultry', null),
  poultry: herd('دواجن', 'feather', 'poultry', null),
  cows: herd('أبقار', 'activity', 'cattle'),
  cattle: herd('أبقار', 'activity', 'cattle'),
  apiary: herd('نحل', 'sun', 'apiary', null),
  goat: herd('معزة/ماعز', 'triangle', 'goat'),
  camel: herd('جمال', 'navigation', 'camel', ['النوق', 'الفصلان']),
  horses: herd('خيول', 'navigation'),
  rabbit: herd('أرانب', 'circle'),
  ostrich: herd('نعام', 'feather'),
  duck: herd('بط', 'feather'),
  quail: herd('سمان', 'feather'),
  turkey: herd('ديك رومي', 'feather'),
  fish: fish('أسماك'),
  tilapia: fish('بلطي'),
  salmon: fish('سلمون'),
  shrimp: fish('روبيان'),
  carp: fish('كارب'),
  tuna: fish('تونة'),
}

export const innerTabs = ([mothers, births]: NonNullable<HerdType['registers']>): Tab[] => [
  { id: 'overview', label: 'عامة' },
  { id: 'males', label: 'الذكور' },
  { id: 'mothers', label: mothers },
  { id: 'births', label: births },
]
