/*
 * Translates between a project as it is stored and the values of its form. `storedValues` fills
 * the form, the schemas parse what was typed, and `newProject` or `projectChanges` builds what is
 * sent. Some values live inside `data`, where others may write at the same time, so an edit sends
 * only its own change or a function to run on the newest project. Head counts go through
 * `herdAfterCount`, which also gives the quantity.
 */
import { z } from 'zod'
import {
  foundingCapitalOf,
  herdAfterCount,
  type FarmProject,
  hasEnded,
  HERD_GROUPS,
  type HerdNumbers,
  isHerd,
  HERDS,
  currentQuantity,
  readHerd,
  type RecordedTotals,
} from '@/features/farm-records'
import { toServerTime } from '@/lib/api'
import { today } from '@/lib/dates'
import { typedNumber } from '@/lib/text/numbers'
import { ownChange } from '@/lib/own-changes'
import {
  amountNumber,
  amountText,
  emptyValues,
  optionalText,
  requiredText,
  wholeNumber,
} from '@/ui/forms/value-kinds'
import type { DataChange } from '../use-project-writes'
import { getProjectFieldConfig } from '../project-fields'

/** Drops a typed unit, because an example in the form has one: «500 كغ/يوم». */
const withoutUnit = z
  .string()
  .transform((text) => text.replace(/([0-9٠-٩۰-۹])\s*[A-Za-zء-ي][^0-9٠-٩۰-۹]*$/, '$1'))

/**
 * The unit is cut before the number is read: «500 كغ/يوم» becomes «500». The pattern needs a
 * digit, then a letter, and no further digit up to the end, so «5 كغ 3» is left unchanged.
 */
export const projectSchema = z.object({
  name: requiredText('اسم المشروع مطلوب'),
  fish_type: optionalText,
  livestock_code: optionalText,
  male: wholeNumber,
  female: wholeNumber,
  young: wholeNumber,
  missing: wholeNumber,
  area: amountText,
  quantity: withoutUnit.pipe(amountNumber),
  planting_date: optionalText,
  harvest_date: optionalText,
  unit: z.string(),
  status: z.string(),
  details: optionalText,
  notes: optionalText,
  founding_capital: amountNumber,
  start_date: optionalText,
})

export const newProjectSchema = projectSchema.extend({ quantity: withoutUnit.pipe(wholeNumber) })

/**
 * Its type also gives the form entries their field names, so a new field belongs in the schema
 * first.
 */
export const emptyProject = emptyValues(projectSchema)

type ProjectValues = z.output<typeof projectSchema>

/** The body that creates a project of this type. */
export function newProject(project_type: string, values: ProjectValues): Partial<FarmProject> {
  // These six are taken out because they are no columns of their own in the body: all but
  // `missing` go into `data`, and `missing` is not sent for a new project.
  const { fish_type, livestock_code, male, female, young, missing, ...fields } = values
  const { planting_date, harvest_date, founding_capital, ...common } = fields
  const { showPlantingDate, showHarvestDate } = getProjectFieldConfig(project_type)
  // Other types than sheep can share this key; goats do, and their counts are stored under
  // `data.sheep` too.
  const isFlock = HERDS[project_type]?.dataKey === 'sheep'
  const herd = HERDS[project_type]?.sectionLabel
    ? herdAfterCount(
        { project_type, data: isFlock ? { sheep: { newborns: [] } } : {} },
        { male: male ?? 0, female: female ?? 0, young: young ?? 0 },
        {},
        toServerTime(),
      )
    : null
  // Spreading null or an empty text adds no key, so only filled values get into `data`.
  const data = {
    ...herd?.data,
    ...(livestock_code && { livestock_code }),
    ...(fish_type && { fish_type }),
  }
  // The herd's quantity follows `common` to replace the typed one, and 0 animals become null. The
  // capital is compared with null, so a typed 0 is still sent.
  return {
    project_type,
    ...common,
    ...(herd && { quantity: herd.quantity || null }),
    ...(showPlantingDate && { planting_date }),
    ...(showHarvestDate && { harvest_date }),
    ...(founding_capital !== null && { founding_capital }),
    ...(Object.keys(data).length > 0 && { data }),
  }
}

/** A project's values for its form; older projects have some of them in `data`. */
export function storedValues(project: FarmProject, recorded?: RecordedTotals) {
  const { data, project_type } = project
  const { counts, missing } = readHerd(project, recorded)
  const text = (value: unknown) => (typeof value === 'string' ? value : null)
  // The project is spread first so that the lines after it win. A count of 0 becomes null.
  return {
    ...project,
    ...Object.fromEntries(HERD_GROUPS.map((group) => [group, counts[group] || null])),
    missing: missing || null,
    status: project.status || 'active',
    unit: project.unit ?? getProjectFieldConfig(project_type).defaultUnit,
    quantity: currentQuantity(project, recorded),
    harvest_date: project.harvest_date ?? text(data?.harvest_date),
    founding_capital: foundingCapitalOf(project),
    livestock_code: text(data?.livestock_code),
    fish_type: text(data?.fish_type),
  }
}

/**
 * A function, because the end date must be the day of the call and not the day on which the module
 * was loaded.
 */
export const completion = () => ({ status: 'completed', is_completed: true, end_date: today() })
export const REACTIVATION = { status: 'active', is_completed: false, end_date: null }

/**
 * `status` is the changed one, or undefined if it was left alone. Passing 'completed' sets today's
 * end date again, even for a project that has already ended.
 */
function withStatus(project: FarmProject, status: string | undefined) {
  if (status === 'completed') return completion()
  // The new status comes after `REACTIVATION` to replace its 'active': a completed project set to
  // 'paused' loses its end date but stays 'paused'.
  return status && hasEnded(project) ? { ...REACTIVATION, status } : {}
}

type Changes = Partial<Record<keyof ProjectValues, unknown>>

/** The head counts among these changes, which may be typed texts or parsed values. */
export function headCountsIn(project: FarmProject, changes: Changes) {
  // A count is recognised by its key being present, not by its value, so an emptied entry is a
  // change as well.
  const counted: HerdNumbers = {}
  const countOf = (name: keyof Changes) => typedNumber(String(changes[name] ?? ''))
  for (const name of [...HERD_GROUPS, 'missing'] as const)
    if (name in changes) counted[name] = countOf(name)
  // Only a herd's quantity is a head count; for other projects it remains an ordinary field.
  if (isHerd(project) && 'quantity' in changes) counted.total = countOf('quantity')
  // Undefined, not an empty object, tells `projectChanges` that nothing was counted.
  return Object.keys(counted).length > 0 ? counted : undefined
}

/** How many animals a project has according to what is typed in its form. */
export function typedTotal(project: FarmProject, typed: Changes, recorded?: RecordedTotals) {
  // Uses the same calculation as saving does, so the total shown while typing agrees with it.
  const counted = herdAfterCount(project, headCountsIn(project, typed) ?? {}, recorded)
  return readHerd({ ...project, ...counted }, recorded).total
}

/**
 * Turns the form's changes into `fields` to send. If animals were counted, it returns `recount`
 * instead, which works the fields out from the newest stored project and the `recorded` totals.
 */
export function projectChanges(
  project: FarmProject,
  changes: Partial<ProjectValues>,
  recorded?: RecordedTotals,
) {
  // An edit never sends `fish_type`. The head counts are left out of `own` because they are read
  // from `changes` below.
  const { fish_type: _, livestock_code, male, female, young, missing, ...own } = changes
  const fields = { ...own, ...withStatus(project, own.status) }

  const counted = headCountsIn(project, changes)
  // A cleared harvest date must also go from `data`, or `storedValues` would fall back to the old
  // one and show it again. An emptied `livestock_code` changes nothing.
  const dataChanges = {
    ...(livestock_code && { livestock_code }),
    // An undefined key is not sent, which deletes it.
    ...('founding_capital' in own && { founding_capital: own.founding_capital ?? undefined }),
    ...(own.harvest_date === null && project.data?.harvest_date ? { harvest_date: undefined } : {}),
  }
  const withDataChanges = (data: FarmProject['data']): Record<string, unknown> => ({
    ...data,
    ...dataChanges,
    // Nothing updates these two counts, so they are removed.
    head_count: undefined,
    total_count: undefined,
  })
  if (counted) {
    // The herd's result is spread last, so its quantity and `data` replace those in `fields`.
    const recount: DataChange = (stored) => ({
      ...fields,
      ...herdAfterCount(
        { ...stored, data: withDataChanges(stored.data) },
        counted,
        recorded,
        toServerTime(),
      ),
    })
    return { recount }
  }
  // Without a change in `data` the key is left out, so what others stored there stays.
  if (Object.keys(dataChanges).length === 0) return { fields }
  // Sends the difference from the loaded `data`, not the whole of it, so that keys added meanwhile
  // survive.
  return {
    fields: { ...fields, data: ownChange(project.data ?? {}, withDataChanges(project.data)) },
  }
}
