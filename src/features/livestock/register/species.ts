/**
 * Finds the Arabic word for a female, male or young animal by project type, falling back to
 * general words. The tables are built once from `wording`, which takes its words by position, so
 * their order matters. `named` puts general words for the sexes before a species name. Without
 * words for the young it passes only four, so `young` stays undefined: `fish` has its own word for
 * a female but takes the young one from `PLAIN_WORDING`. An unknown or empty type takes all its
 * words from there. `cattle` and `poultry` share the entries of `cows` and `chicken`.
 */
type Wording = Record<'female' | 'femaleP' | 'male' | 'maleP' | 'young' | 'youngP', string>

const wording = (...[female, femaleP, male, maleP, young, youngP]: string[]) => ({
  female,
  femaleP,
  male,
  maleP,
  young,
  youngP,
})

/** For a species without words of its own for the female and the male. */
const named = (one: string, many: string, young?: string, youngP?: string) =>
  wording(
    `أنثى ${one}`,
    `إناث ${many}`.trim(),
    `ذكر ${one}`,
    `ذكور ${many}`.trim(),
    ...(young ? [`${young} ${one}`, `${youngP} ${many}`] : []),
  )

const cows = wording('بقرة', 'أبقار', 'ثور', 'ثيران', 'عجل', 'عجول')
const chicken = wording('دجاجة', 'دجاجات', 'ديك', 'ديوك', 'صوص', 'كتاكيت')

const SPECIES_WORDING: Record<string, Partial<Wording> | undefined> = {
  sheep: wording('نعجة', 'نعاج', 'كبش', 'كباش', 'حمل', 'حملان'),
  goat: wording('ماعز', 'ماعز', 'تيس', 'تيوس', 'جدي', 'جداء'),
  cows,
  cattle: cows,
  camel: wording('ناقة', 'نوق', 'جمل', 'جمال', 'فصيل', 'فصلان'),
  chicken,
  poultry: chicken,
  horses: wording('فرس', 'فرسان', 'فحل', 'فحول', 'مهر', 'مهور'),
  rabbit: named('أرنب', 'أرانب', 'صغير', 'صغار'),
  ostrich: named('نعام', 'نعام', 'فرخ', 'فراخ'),
  duck: wording('بطة', 'بط', 'ذكر بط', 'ذكور بط', 'فرخ بط', 'فراخ بط'),
  quail: named('سمان', 'سمان', 'فرخ', 'فراخ'),
  turkey: named('رومي', 'رومي', 'فرخ', 'فراخ'),
  fish: named('سمكة', ''),
  tilapia: named('بلطي', 'بلطي'),
  salmon: named('سلمون', 'سلمون'),
  shrimp: named('روبيان', 'روبيان'),
  carp: named('كارب', 'كارب'),
  tuna: named('تونة', 'تونة'),
}

const PLAIN_WORDING: Wording = {
  female: 'الأم',
  femaleP: 'أمهات',
  male: 'الذكر',
  maleP: 'ذكور',
  young: 'ولادة',
  youngP: 'ولادات',
}

/** The word for a female, male or young animal in this type of project; keys with `P` are plurals. */
export const getLivestockLabel = (projectType: string, key: keyof Wording) =>
  SPECIES_WORDING[projectType]?.[key] ?? PLAIN_WORDING[key]
