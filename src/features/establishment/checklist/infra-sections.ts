/*
 * Defines the sections of the infrastructure checklist and the fields that describe each of them,
 * as plain data built by small helper functions. The checklist draws its cards from this list, and
 * infra-items.ts uses it to read stored notes and to match sections with phases. Order matters:
 * sections appear as listed, and because pumps come before filters, their shared phase takes its
 * details from the pumps.
 */
import type { IconName } from '@/ui/icon'

export type InfraField = {
  /** Unique within its section only. */
  key: string
  label: string
  type: 'number' | 'text' | 'select'
  /**
   * Only for display: infraDetails joins it to the value with a space, while the stored value
   * stays without it.
   */
  unit?: string
  /** The chosen text itself is stored. */
  options?: string[]
}

/**
 * The key is also the item_type of stored items and, except for pumps and filters, the type of the
 * matching phase. Changing one would leave existing items without their section.
 */
export type InfraSection = { key: string; label: string; icon: IconName; fields: InfraField[] }

/**
 * Takes the type first and returns a builder for fields of that type, which gives the two short
 * helpers below.
 */
const fieldOf =
  (type: InfraField['type']) =>
  (key: string, label: string, unit?: string): InfraField => ({ key, label, type, unit })
const number = fieldOf('number')
const text = fieldOf('text')
/**
 * Has no unit; the remaining arguments become the options in the order given. Since the text
 * itself is stored, rewording an option doesn't change values already saved.
 */
const select = (key: string, label: string, ...options: string[]): InfraField => ({
  key,
  label,
  type: 'select',
  options,
})

/**
 * Without further arguments the fields are an empty list, as for the handover, and syncedFrom then
 * takes no notes from the section.
 */
const section = (key: string, label: string, icon: IconName, ...fields: InfraField[]) => ({
  key,
  label,
  icon,
  fields,
})

/**
 * These fields are shared between sections, so a change to one affects each section that uses it.
 * Values are stored under the field's key, and under a new key the old ones would no longer be
 * found.
 */
const count = number('count', 'العدد')
const area = number('area', 'المساحة', 'م²')
/**
 * A text field, so a size needn't be a plain number.
 */
const size = text('size_inches', 'الحجم', 'انش')
const length = number('length_meters', 'الطول', 'م')
/**
 * The stable has a field with the same key but counts heads of livestock, which works because
 * values are read per section.
 */
const volume = number('capacity', 'السعة', 'م³')
const trees = number('trees_count', 'عدد الأشجار')
/**
 * Key and label stay the same for each kind of building, and only the choice of materials differs.
 */
const builtOf = (...options: string[]) => select('construction_type', 'نوع البناء', ...options)

/** The sections of a farm's infrastructure, with the fields that describe each. */
export const INFRA_SECTIONS: InfraSection[] = [
  section(
    'fencing',
    'سياج المزرعة',
    'shield',
    number('length', 'الطول', 'م'),
    number('gates_count', 'عدد الأبواب'),
    number('gate_length', 'طول الباب', 'م'),
  ),
  section('tanks', 'الخزانات', 'droplet', count, text('tank_type', 'النوع'), volume),
  section(
    'pumps',
    'المضخات',
    'activity',
    count,
    size,
    select('fuel_type', 'نوع الوقود', 'مازوت', 'بنزين', 'كهرباء'),
  ),
  section('filters', 'الفلاتر', 'sliders', count, size, number('stages', 'المراحل')),
  section(
    'main_irrigation',
    'شبكة الري الرئيسية',
    'share-2',
    number('line_length', 'طول الخط', 'م'),
    text('diameter', 'القطر', 'انش'),
  ),
  section(
    'drip_irrigation',
    'شبكة الري بالتنقيط',
    'git-branch',
    length,
    number('reels_count', 'عدد البكرات'),
  ),
  section(
    'roads',
    'الطرقات',
    'navigation',
    select('road_type', 'نوع الطريق', 'ترابي', 'حصى', 'مزفلت', 'خرسانة'),
    number('length_meters', 'طول الطريق', 'م'),
    number('gravel_volume', 'كمية البحص المطلوبة', 'م³'),
  ),
  section(
    'warehouses',
    'المخازن',
    'package',
    select('warehouse_type', 'نوع المخزن', 'براد', 'مخزن معدات', 'مخزن أعلاف', 'محطة فرز إنتاج'),
    builtOf('باطون', 'مسبق الصنع', 'صاج'),
    area,
  ),
  section('worker_housing', 'سكن العمال', 'home', area, builtOf('باطون', 'مسبق الصنع')),
  section('house', 'منزل', 'home', area, builtOf('باطون', 'مسبق الصنع')),
  section('tree_planting', 'زراعة الأشجار', 'wind', trees, text('species', 'النوع')),
  section(
    'project_building',
    'بناء المشروع الزراعي',
    'grid',
    text('project_name', 'اسم المشروع'),
    area,
    builtOf('باطون', 'حجر', 'مسبق الصنع'),
  ),
  section(
    'stable_building',
    'بناء الحظيرة',
    'square',
    select('stable_type', 'نوع الحظيرة', 'خيم', 'مسبق الصنع', 'حجر باطون'),
    area,
    number('capacity', 'الطاقة الاستيعابية', 'رأس'),
  ),
  section(
    'sewage',
    'الصرف الصحي',
    'layers',
    select('system_type', 'النوع', 'بيارة', 'شبكة', 'معالجة'),
    volume,
  ),
  section(
    'solar_energy',
    'تركيب الطاقة الشمسية',
    'sun',
    number('panels_count', 'عدد الألواح'),
    number('capacity_kw', 'القدرة', 'كيلوواط'),
  ),
  section('cameras', 'كاميرات المراقبة', 'camera', count, text('camera_type', 'النوع')),
  section('windbreaks', 'مصدات الرياح', 'wind', number('rows_count', 'عدد الصفوف'), trees, length),
  section('handover', 'تشطيب وتسليم المشروع', 'check-circle'),
]
