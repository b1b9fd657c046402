import { bornIn, recordedIn } from '../../../src/features/farm-records/births'
import type { HerdMoves } from '../../../src/features/farm-records/herd-books'
import { type BirthRecord, BIRTH_TYPE_LABELS } from '../../../src/features/livestock/births/birth'
import { isCalendarDate } from '../../../src/lib/dates'
import type { Db } from '../context'
import { type Body, changeRecord, createRecord, isBody, type Kind, removeRecord } from '../records'
import { tellHerd } from './herd-moves'

const extraOf = (record?: Body) => (isBody(record?.extra_data) ? record.extra_data : {})

/**
 * What follows for a herd from a daily record that is entered, changed or deleted. Its births and
 * deaths move no stored number; but whoever has counted the herd since the record's day or entry saw
 * them already. Its newborn stand in the register too.
 */
export async function followRecord(db: Db, before?: Body, after?: Body) {
  const { project_id, created_at, record_date } = (after ?? before)!
  if (!project_id) return
  const [was, is] = [recordedIn(extraOf(before)), recordedIn(extraOf(after))]
  const births = is.total_births - was.total_births
  const deaths = is.total_deaths - was.total_deaths
  const told = { at: Date.parse(String(created_at)), day: String(record_date) }
  const moves = await enterNewborns(db, before, after)
  if (births || deaths || moves)
    await tellHerd(db, project_id, [{ ...told, births, deaths, moves }])
}

/** So begins the number of a birth that came from a daily record. */
const MARK = 'dr_'

/** A daily record's newborn as the register has them. */
async function newbornOf(db: Db, record: Body) {
  const { birth_id, birth_date, birth_gender, birth_status, mother_id } = extraOf(record)
  const mother = await db.row<{ id: string }>(
    `select id from breeding_animals where project_id = $1 and id::text = $2`,
    [record.project_id, mother_id],
  )
  const live_count = bornIn(extraOf(record))
  return {
    birth_number: MARK + String(birth_id || String(record.id).slice(0, 8)),
    birth_date: isCalendarDate(String(birth_date)) ? birth_date : record.record_date,
    mother_id: mother?.id ?? null,
    gender: birth_gender === 'male' || birth_gender === 'female' ? birth_gender : 'unknown',
    health_status: birth_status === 'sick' ? 'sick' : 'healthy',
    notes: birth_status === 'weak' ? 'ضعيف عند الولادة' : null,
    birth_type: Object.keys(BIRTH_TYPE_LABELS)[live_count - 1] ?? 'quad',
    live_count,
  }
}

type Newborn = Awaited<ReturnType<typeof newbornOf>>
type Birth = BirthRecord & { daily_record_id: string | null }

const birthKind: Kind = {
  table: 'births',
  fields: [
    'birth_number',
    'birth_date',
    'mother_id',
    'gender',
    'health_status',
    'notes',
    'birth_type',
    'live_count',
  ] satisfies (keyof Newborn)[],
}

/** The young who are in the herd twice, or no more, once the register and the record agree. */
async function enterNewborns(db: Db, before?: Body, after?: Body): Promise<HerdMoves | undefined> {
  const [was, is] = [bornIn(extraOf(before)), bornIn(extraOf(after))]
  if (was === 0 && is === 0) return undefined
  const { id, farm_id, project_id } = (after ?? before)!
  if (was === 0) {
    const newborn = await newbornOf(db, after!)
    const known = { ...newborn, birth_number: extraOf(after).birth_id }
    const entered = await findBirth(db, project_id, known, { isFromRecord: false })
    if (!entered) {
      await createRecord(db, birthKind, newborn, { farm_id, project_id, daily_record_id: id })
      return undefined
    }
    await db.rows(`update births set daily_record_id = $2 where id = $1`, [entered.id, id])
    return { young: -Math.min(is, entered.live_count ?? 1) }
  }

  const birth = await db.row<Birth>(`select * from births where daily_record_id = $1`, [id])
  if (!birth) return undefined
  const isUntouched =
    birth.birth_number?.startsWith(MARK) &&
    birth.status === 'alive' &&
    !birth.transferred_to_mothers
  // What became of the young since has told the herd that they are gone.
  if (!isUntouched) return is < was ? { young: was - is } : undefined
  const live_count = (birth.live_count ?? 1) + is - was
  if (live_count <= 0) await removeRecord(db, birthKind, { id: birth.id })
  else if (before && after) {
    const [old, now] = [await newbornOf(db, before), await newbornOf(db, after)]
    const corrected = Object.entries(now).filter(
      ([name, value]) => value !== old[name as keyof Newborn],
    )
    const changes = { ...Object.fromEntries(corrected), live_count }
    await changeRecord(db, birthKind, { id: birth.id }, changes)
  }
  return undefined
}

const textOf = (value: unknown) => (value ? String(value) : null)

/**
 * The birth of the register that is the same as another: by its number or, where one has none, by
 * its mother and day.
 */
export const findBirth = (
  db: Db,
  projectId: unknown,
  { birth_date, birth_number, mother_id }: Body,
  { isFromRecord }: { isFromRecord: boolean },
) =>
  db.row<Birth>(
    `select * from births, lateral (
       select nullif(replace(birth_number, '${MARK}', ''), left(daily_record_id::text, 8)) as number
     ) own
     where project_id = $1 and birth_date::text = $2 and status = 'alive'
       and case when $3 then daily_record_id is not null and starts_with(birth_number, '${MARK}')
         else daily_record_id is null end
       and coalesce(own.number = $4, mother_id::text = $5)
     order by created_at limit 1`,
    [projectId, textOf(birth_date), isFromRecord, textOf(birth_number), textOf(mother_id)],
  )
