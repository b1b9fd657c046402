/*
 * Turns a project into what the info tab displays: the rows of basic data and the harvest notice.
 * The functions work from the project and today's date and load nothing, so they can be tested
 * directly. Planting and harvest dates come from the project's own fields first and from its loose
 * `data` second. A missing value doesn't remove its row here but is passed on as an empty value
 * such as null or false.
 */
import {
  type FarmProject,
  foundingCapitalOf,
  hasEnded,
  currentQuantity,
  PROJECT_STATUS_EXTENDED_LABELS,
  projectTypeLabel,
} from '@/features/farm-records'
import type { Amount } from '@/lib/amount'
import { daysBetween, today } from '@/lib/dates'
import { labelOf } from '@/lib/labels'
import type { Detail } from '@/ui/detail-row'
import { formatDate, formatQuantity } from '@/ui/format'
import { areaText, quantityUnit } from '../size-texts'
import { computeAgeFromDate } from '../project-duration'
import { getProjectFieldConfig } from '../project-fields'

/**
 * Anything but a non-empty string becomes null, so that a `??` after it moves on to the next
 * source.
 */
const textOf = (value: unknown) => (typeof value === 'string' && value ? value : null)

export const dateText = (date: string | null | undefined) => date && formatDate(date)

/**
 * A project with just a planting year counts as planted on its first day: 2020 gives `2020-01-01`.
 */
const plantingDateOf = ({ planting_date, data }: FarmProject) =>
  planting_date ??
  textOf(data?.planting_date) ??
  (data?.planting_year ? `${data.planting_year}-01-01` : null)

function sizeWords({ project_type: type, unit }: FarmProject) {
  const { isTree, isLivestock, isNursery, quantityLabel } = getProjectFieldConfig(type)
  if (isTree) return { area: 'المساحة (دونم)', quantity: quantityLabel, noun: 'عدد أشجار' }
  if (isLivestock) return { area: 'مساحة المرعى (دونم)', quantity: quantityLabel, noun: 'رأس' }
  if (isNursery) {
    return { area: 'مساحة المشتل (دونم)', quantity: 'المخزون الحالي من الشتلات', noun: 'شتلة' }
  }
  const quantityWord = type === 'hydroponic' ? 'عدد الأحواض / الوحدات' : 'الكمية'
  // The unit `plastic_houses` outranks the type, so even a hydroponic project is then counted in
  // houses. `noun` is empty for types other than the two listed.
  return {
    area: 'المساحة',
    quantity: unit === 'plastic_houses' ? 'عدد البيوت البلاستيكية' : quantityWord,
    noun: { greenhouse: 'بيت', hydroponic: 'حوض' }[type] ?? '',
  }
}

/** The rows of a project's basic data. `counted` plants or animals replace its stored quantity. */
export function projectFacts(project: FarmProject, symbol: string, counted?: Amount): Detail[] {
  const { project_type, unit, start_date, end_date } = project
  const { isTree, isNursery, showPlantingDate } = getProjectFieldConfig(project_type)
  const words = sizeWords(project)
  const ended = hasEnded(project)
  const planted = showPlantingDate ? plantingDateOf(project) : null
  const capital = foundingCapitalOf(project)
  // `??` keeps a counted 0, so a herd or stock that has run out shows 0 and not its older stored
  // quantity.
  const quantity = counted ?? currentQuantity(project)
  // The project's own unit goes before the type's noun: 50 hives with the unit `count` read `50
  // عدد`.
  const noun = unit ? quantityUnit(project) : words.noun
  // Zero is a real value in these rows: a founding capital of 0 shows as `0 $`, and a quantity is
  // empty only when null or undefined. The age of trees stops at `end_date` only once the project
  // has ended.
  return [
    { icon: 'tag', label: 'نوع المشروع', value: projectTypeLabel(project_type) },
    { icon: 'maximize', label: words.area, value: areaText(project.area, project) },
    {
      icon: 'hash',
      label: words.quantity,
      value: quantity == null ? isNursery && '—' : formatQuantity(quantity, noun),
    },
    {
      icon: 'activity',
      label: 'الحالة',
      value: labelOf(PROJECT_STATUS_EXTENDED_LABELS, project.status),
    },
    {
      icon: 'dollar-sign',
      label: 'رأس المال التأسيسي',
      value: capital != null && formatQuantity(capital, symbol),
    },
    {
      icon: 'sunrise',
      label: isTree ? 'تاريخ الزراعة' : 'تاريخ بدء الزراعة',
      value: dateText(planted),
    },
    {
      icon: 'clock',
      label: 'عمر الأشجار',
      value: isTree && computeAgeFromDate(planted, ended ? end_date : null),
    },
    { icon: 'calendar', label: 'تاريخ بدء المشروع', value: dateText(start_date) },
    {
      icon: 'clock',
      label: ended ? 'مدة المشروع' : 'عمر المشروع',
      value: computeAgeFromDate(start_date, end_date),
    },
    { icon: 'plus-circle', label: 'تاريخ الإنشاء', value: dateText(project.created_at) },
    { icon: 'edit-3', label: 'آخر تعديل', value: dateText(project.updated_at) },
  ]
}

type HarvestState = { tone: 'success' | 'warning' | 'danger'; lines: string[] }

/** The state of the harvest, in one or two lines. */
export function harvestState(project: FarmProject): HarvestState {
  // The cases below go in order of precedence: an ended project counts as harvested even without a
  // date, and a missing date is settled before any days are counted.
  const date = project.harvest_date ?? textOf(project.data?.harvest_date)
  if (hasEnded(project)) {
    return {
      tone: 'success',
      lines: ['تم الحصاد', ...(date ? [`تاريخ الحصاد: ${formatDate(date)}`] : [])],
    }
  }
  if (!date) {
    return {
      tone: 'warning',
      lines: ['لم يُحدَّد تاريخ حصاد — يمكنك تسجيل الحصاد الآن أو تحديد تاريخ عبر التعديل'],
    }
  }
  const expected = `التاريخ المتوقع للحصاد: ${formatDate(date)}`
  // Cutting to ten characters drops a time of day, leaving the plain date to compare with today.
  const days = daysBetween(today(), date.slice(0, 10))
  // No countdown after a harvest, or to a date that can't be read.
  if (project.status === 'harvested' || Number.isNaN(days))
    return { tone: 'warning', lines: [expected] }
  // With -3 days the notice says 3 days overdue, the sign being turned. With 4 it counts 4 days
  // left, and 0, being falsy, reads `اليوم!`.
  return days < 0
    ? { tone: 'danger', lines: [`تجاوز موعد الحصاد بـ ${-days} يوم`, expected] }
    : { tone: 'warning', lines: [`متبقي ${days ? `${days} يوم` : 'اليوم!'} للحصاد`, expected] }
}

/** Nothing is harvested in a greenhouse in which nothing was planted. */
export const canBeHarvested = (project: FarmProject) =>
  project.project_type !== 'greenhouse' || plantingDateOf(project) !== null
