/*
 * Decides which labels, units and fields the form shows for a type of project. The wording of a
 * crop is the base; the first entry of DIFFERENCES whose set holds the type is laid over it, and
 * the wording for hives comes last. Finding no entry is also what makes a project harvestable, so
 * adding a type to one of these sets takes its harvest date away.
 */
import {
  isFish,
  LIVESTOCK_TYPE_SET,
  NURSERY_TYPE_SET,
  PROCESSING_TYPE_SET,
  PROJECT_UNIT_LABELS,
  TREE_TYPE_SET,
} from '@/features/farm-records'
import type { Option } from '@/lib/labels'

/**
 * A label given here wins over the shared one. Each key needs a label in one of the two, as the
 * `!` only silences the compiler.
 */
const units = (keys: string[], ownLabels: Record<string, string> = {}): Option[] =>
  keys.map((value) => ({ value, label: ownLabels[value] ?? PROJECT_UNIT_LABELS[value]! }))

/**
 * The order matters in these lists: the first unit becomes the default for a new project.
 */
const TREE_UNIT_OPTIONS = units(['trees', 'sapling', 'seedling', 'count', 'other'])
const LIVESTOCK_UNIT_OPTIONS = units(['heads', 'count', 'other'])
const CROP_UNIT_OPTIONS = units([
  'dunum',
  'sqm',
  'seedling',
  'tanks',
  'plastic_houses',
  'count',
  'other',
])
const PROCESSING_UNIT_OPTIONS = units(['count', 'tanks', 'sqm', 'other'], {
  tanks: 'عدد خزانات / أحواض',
})
const NURSERY_UNIT_OPTIONS = units(['seedling', 'piece', 'other'])

/**
 * Must hold each label, because the entries below name only what differs. Livestock, for one,
 * gives no placeholder and keeps this one.
 */
const CROP = {
  plantingDateLabel: 'تاريخ الزراعة',
  quantityLabel: 'الكمية / العدد',
  quantityPlaceholder: 'مثال: 100',
  areaLabel: 'مساحة المشروع',
  unitOptions: CROP_UNIT_OPTIONS,
}

/** How the forms of other kinds of project differ from that of a crop. */
const DIFFERENCES: [ReadonlySet<string>, Partial<typeof CROP>][] = [
  [
    TREE_TYPE_SET,
    {
      plantingDateLabel: 'تاريخ الزراعة (لحساب عمر الأشجار)',
      quantityLabel: 'عدد الأشجار',
      quantityPlaceholder: 'مثال: 200',
      areaLabel: 'مساحة المشروع (بالدونم)',
      unitOptions: TREE_UNIT_OPTIONS,
    },
  ],
  [
    LIVESTOCK_TYPE_SET,
    {
      quantityLabel: 'عدد الرؤوس',
      areaLabel: 'مساحة المرعى بالدونم (اختياري)',
      unitOptions: LIVESTOCK_UNIT_OPTIONS,
    },
  ],
  [
    NURSERY_TYPE_SET,
    {
      quantityLabel: 'العدد الإجمالي للشتلات',
      quantityPlaceholder: 'مثال: 500',
      areaLabel: 'مساحة المشتل (اختياري)',
      unitOptions: NURSERY_UNIT_OPTIONS,
    },
  ],
  [
    PROCESSING_TYPE_SET,
    {
      quantityLabel: 'الطاقة الإنتاجية (اختياري)',
      quantityPlaceholder: 'مثال: 500 كغ/يوم',
      areaLabel: 'مساحة المنشأة / المصنع (اختياري)',
      unitOptions: PROCESSING_UNIT_OPTIONS,
    },
  ],
]

const HIVES = { quantityLabel: 'عدد الخلايا', quantityPlaceholder: 'مثال: 50' }

export type ProjectFieldConfig = ReturnType<typeof getProjectFieldConfig>

/** The form's fields and labels. Only crops, fish and custom projects have a harvest. */
export function getProjectFieldConfig(projectType: string | null | undefined) {
  const type = projectType ?? ''
  // Without a match, `?? []` leaves `differences` undefined, and spreading that changes nothing,
  // so the crop's wording stays.
  const [, differences] = DIFFERENCES.find(([types]) => types.has(type)) ?? []
  const isHarvestable = !differences
  const isTree = TREE_TYPE_SET.has(type)
  const isLivestock = LIVESTOCK_TYPE_SET.has(type)
  const isApiary = type === 'apiary'
  const words = { ...CROP, ...differences, ...(isApiary && HIVES) }
  // Olive trees start with the unit `trees` and show a planting date but no harvest date. Sheep
  // start with `heads` and show a livestock code instead of a quantity. An apiary is counted by
  // `count`, keeps its quantity, and shows neither area nor code.
  return {
    ...words,
    defaultUnit: isApiary || isFish(type) ? 'count' : words.unitOptions[0]!.value,
    isTree,
    isLivestock,
    isNursery: NURSERY_TYPE_SET.has(type),
    isHarvestable,
    showPlantingDate: isTree || isHarvestable,
    showHarvestDate: isHarvestable,
    showArea: !isApiary,
    showQuantity: !isLivestock || isApiary,
    showLivestockCode: isLivestock && !isApiary,
  }
}
