/*
 * Serves the registers of breeding animals and births, each with monthly weights nested under its
 * records. Each kind object describes a table, its fields and its computed columns, and
 * recordRoutes builds the ordinary routes from it. Two paths are written by hand: entering a
 * weight, which may change an existing month, and the transfer of a young from a birth. A transfer
 * updates the birth, then the herd, then creates the animal, all from the birth as it was first
 * read.
 */
import { Hono } from 'hono'
import { FARM_WORK_ROLES } from '../../../src/features/farm-records/farm/farm-rights'
import { herdAfterMoves } from '../../../src/features/farm-records/herd/herd'
import {
  afterTransfer,
  grownGender,
  transferMoves,
  withDiedSince,
  remainingYoung,
} from '../../../src/features/farm-records/herd/births-register'
import { FROM_BIRTHS } from '../../../src/features/livestock/animals/animal'
import type { BirthRecord } from '../../../src/features/livestock/births/birth'
import { enteredAt } from '../request/entered-at'
import { requireRole, type Env, refuse } from '../request/context'
import { hidingCosts } from '../finance/shown-money'
import { liveParents, recordRoutes, type RoutedKind } from '../records/record-routes'
import { type Fields, bodyOf, changeRecord, createRecord, liveRecord } from '../records/records'
import { changeHerd, updateHerdFromBirth } from './herd'

/**
 * Spread into the three kinds below. weightRoutes also extends parentTables, so a weight has the
 * animal or the birth as a further parent.
 */
export const ofProject = {
  parentTables: { farm: 'farms', project: 'farm_projects' },
  writers: FARM_WORK_ROLES,
  list: 'array',
} as const satisfies Partial<RoutedKind>

/**
 * The figure is pasted into the SQL as it stands, so pass only fixed text written in the code,
 * never a value from a request.
 */
const ofHerBirths = (figure: string) =>
  `(select ${figure} from births where mother_id = breeding_animals.id)`

const purchasePrice = hidingCosts('purchase_price')

/**
 * The birth totals are worked out on each read and are missing from fields, because they belong to
 * the births table. A female without births gets 0, 0 and a null last date.
 */
const animalKind: RoutedKind = {
  ...ofProject,
  table: 'breeding_animals',
  filters: ['gender', 'status'],
  select: `breeding_animals.*,
    ${ofHerBirths('count(*)::int')} as total_births_count,
    ${ofHerBirths('coalesce(sum(live_count), 0)::int')} as total_live_births,
    ${ofHerBirths('max(birth_date)')} as last_birth_date,
    ${purchasePrice.select}`,
  redact: purchasePrice.redact,
  fields: [
    'tag',
    'name',
    'gender',
    'breed',
    'birth_year',
    'age_years',
    'status',
    'purchase_date',
    'purchase_price',
    'weight_kg',
    'health_status',
    'treatments',
    'vaccines',
    'pregnancy_date',
    'notes',
  ],
}

/**
 * The birth number is also answered as tag, the name animals use. Births on the same day are
 * ordered by the later entry first.
 */
const birthKind: RoutedKind = {
  ...ofProject,
  table: 'births',
  filters: ['mother_id'],
  order: 'birth_date desc, births.created_at desc',
  select: `births.*, birth_number as tag,
    (select jsonb_build_object('tag', tag, 'name', name) from breeding_animals
      where id = mother_id) as mother`,
  fields: [
    'birth_number',
    'birth_date',
    'mother_id',
    'gender',
    'breed',
    'live_count',
    'dead_count',
    'died_since',
    'birth_type',
    'birth_weight_kg',
    'health_status',
    'treatments',
    'vaccines',
    'transferred_to_mothers',
    'status',
    'notes',
  ],
  // Without a stored record there is nothing to compare with, so the body passes unchanged.
  prepare: (body, _, stored) => (stored ? withDiedSince(body, stored) : body),
  afterWrite: ({ var: { db } }, before, after) => updateHerdFromBirth(db, before, after),
}

/**
 * The key of owner is the same word as the path parameter where the routes are mounted, and it
 * gives the parent column: animal leads to animal_id, birth to birth_id.
 */
function weightRoutes(owner: Record<string, string>) {
  const kind: RoutedKind = {
    ...ofProject,
    table: 'monthly_weights',
    parentTables: { ...ofProject.parentTables, ...owner },
    order: 'month_num',
    fields: ['month_num', 'weight_kg', 'weighed_at'],
  }
  // Hono runs handlers in the order they were added, so this POST must come before recordRoutes to
  // be the one that answers.
  return new Hono<Env>()
    .post('/', async (context) => {
      requireRole(context, FARM_WORK_ROLES)
      const { db } = context.var
      const parents = await liveParents(context, kind)
      const body = await bodyOf(context)
      // A month has one weight, even if two people enter it.
      const stored = await db.row(
        `select id from monthly_weights where $1 in (animal_id, birth_id) and month_num = $2`,
        [parents.animal_id ?? parents.birth_id, body.month_num],
      )
      // Entering month 3 as 40 and then as 42 leaves one row with 42: the first call answers 201,
      // the second 200.
      return stored
        ? context.json(await changeRecord(db, kind, stored, body))
        : context.json(await createRecord(db, kind, body, parents), 201)
    })
    .route('/', recordRoutes(kind))
}

export const breedingAnimals = new Hono<Env>()
  .route('/:animal/weights', weightRoutes({ animal: 'breeding_animals' }))
  .route('/', recordRoutes(animalKind))

export const births = new Hono<Env>()
  .post('/:id/transfer', async (context) => {
    requireRole(context, FARM_WORK_ROLES)
    const { db } = context.var
    const parents = await liveParents(context, birthKind)
    // The parents' ids are part of the condition, so a birth of another project isn't found by its
    // id alone.
    const where = { ...parents, id: context.req.param('id') }
    const birth = await liveRecord<BirthRecord>(db, 'births', where)
    if (birth.status !== 'alive' || remainingYoung(birth) === 0)
      refuse(409, 'لم يبقَ في هذه الولادة مولود حي يمكن نقله')
    // The steps below need the birth as it was read: grownAnimal adds one to the transferred count
    // itself, so a changed record would skip a number.
    await changeRecord(db, birthKind, where, afterTransfer(birth))
    const entryTime = { at: enteredAt(context) }
    await changeHerd(db, parents.project_id, (herd) =>
      herdAfterMoves(herd, transferMoves(birth), entryTime),
    )
    return context.json(await createRecord(db, animalKind, grownAnimal(birth), parents), 201)
  })
  .route('/:birth/weights', weightRoutes({ birth: 'births' }))
  .route('/', recordRoutes(birthKind))

/** The next young of a birth as a breeding animal. In a litter each tag ends with a number. */
function grownAnimal(birth: BirthRecord): Fields {
  const { birth_number, birth_date, live_count, breed, health_status, treatments, vaccines } = birth
  // With birth number 7, three live young and one already transferred, the tag is 7/2. A missing
  // count is taken as 0, so the first gets 7/1, and a single young gets plain 7.
  const place = live_count === 1 ? '' : `/${(birth.transferred_to_mothers ?? 0) + 1}`
  // Without a birth number the date takes its place in the tag. The year is the first four
  // characters, so the date must start with it: 2024-03-15 gives 2024.
  return {
    tag: `${birth_number ?? birth_date}${place}`,
    gender: grownGender(birth),
    birth_year: Number(birth_date.slice(0, 4)),
    notes: `منقول ${FROM_BIRTHS}`,
    breed,
    health_status,
    treatments,
    vaccines,
  }
}
