import { bornIn, recordedTotalsOf } from '../../../src/features/farm-records/herd/recorded-totals'
import { toDailyRecord } from '../../../src/features/farm-records/daily/daily-record'
import { withLateRecords } from '../../../src/features/farm-records/herd/herd'
import { type BirthRecord, BIRTH_TYPE_LABELS } from '../../../src/features/livestock/births/birth'
import { isCalendarDate } from '../../../src/lib/dates'
import type { Db } from '../request/context'
import {
  type Fields,
  changeRecord,
  createRecord,
  type Kind,
  removeRecord,
} from '../records/records'
import { changeHerd, updateHerdFromBirth, entryTimeOf } from './herd'

/** Updates a herd after a daily record of its project was entered, changed or deleted. */
export async function updateHerdFromRecord(db: Db, before?: Fields, after?: Fields) {
  const { project_id } = (after ?? before)!
  if (!project_id) return
  await updateLastCount(db, before, -1)
  await updateLastCount(db, after, 1)
  await updateRegister(db, before, after)
}

/**
 * Keeps a herd as it was last counted if an older record is entered, changed or deleted. Newborn are left
 * to `updateRegister`.
 */
async function updateLastCount(db: Db, entered: Fields | undefined, sign: 1 | -1) {
  if (!entered) return
  const record = toDailyRecord(entered)
  const { total_births, total_deaths, total_sold } = recordedTotalsOf(record)
  const hatched = total_births - bornIn(record.extra_data)
  if (hatched || total_deaths || total_sold)
    await changeHerd(db, entered.project_id, (project) =>
      withLateRecords(project, entryTimeOf(entered), {
        total_births: sign * hatched,
        total_deaths: sign * total_deaths,
        total_sold: sign * total_sold,
      }),
    )
}

const newbornIn = (record?: Fields) => (record ? bornIn(toDailyRecord(record).extra_data) : 0)

/** The newborn of a daily record as a birth of the register, of whom some may have `died_since`. */
async function newbornOf(db: Db, record: Fields, { died_since }: Partial<BirthRecord> = {}) {
  const { extra_data } = toDailyRecord(record)
  const { birth_id, birth_date, birth_gender, birth_status, mother_id } = extra_data
  const mother = await db.row<{ id: string }>(
    `select id from breeding_animals where project_id = $1 and id::text = $2`,
    [record.project_id, mother_id],
  )
  const born = bornIn(extra_data)
  return {
    birth_number: `dr_${birth_id || String(record.id).slice(0, 8)}`,
    birth_date: isCalendarDate(String(birth_date)) ? birth_date : record.record_date,
    mother_id: mother?.id ?? null,
    gender: birth_gender === 'male' || birth_gender === 'female' ? birth_gender : 'unknown',
    health_status: birth_status === 'sick' ? 'sick' : 'healthy',
    notes: birth_status === 'weak' ? 'ضعيف عند الولادة' : null,
    birth_type: Object.keys(BIRTH_TYPE_LABELS)[born - 1] ?? 'quad',
    live_count: Math.max(0, born - (died_since ?? 0)),
  }
}

type Newborn = Awaited<ReturnType<typeof newbornOf>>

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

/** The newborn of a record are also in the register, where they are changed and deleted with it. */
async function updateRegister(db: Db, before?: Fields, after?: Fields) {
  const [bornBefore, bornAfter] = [newbornIn(before), newbornIn(after)]
  if (bornBefore === 0 && bornAfter === 0) return
  const { id, farm_id, project_id, created_at } = (after ?? before)!
  if (bornBefore === 0) {
    const own = { farm_id, project_id, created_at, daily_record_id: id }
    await updateHerdFromBirth(
      db,
      undefined,
      await createRecord(db, birthKind, await newbornOf(db, after!), own),
    )
    return
  }
  const birth = await db.row<BirthRecord>(`select * from births where daily_record_id = $1`, [id])
  // Somebody deleted these newborn from the register, and they stay deleted.
  if (!birth) return
  if (bornAfter === 0) {
    await removeRecord(db, birthKind, { id: birth.id })
    await updateHerdFromBirth(db, birth)
    return
  }
  const [old, now] = [await newbornOf(db, before!, birth), await newbornOf(db, after!, birth)]
  const corrected = Object.entries(now).filter(
    ([name, value]) => value !== old[name as keyof Newborn],
  )
  if (corrected.length === 0) return
  const changes = Object.fromEntries(corrected)
  await updateHerdFromBirth(db, birth, await changeRecord(db, birthKind, { id: birth.id }, changes))
}
