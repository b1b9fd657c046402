/*
 * Builds the infrastructure checklist of farms from what is already in the database, so farms,
 * projects and phases must be inserted beforehand. Sections of a farm under establishment take
 * status and cost from their phase, while those of a managed farm get a state from stateOf. Both
 * kinds go through itemRow and into one insert. Photos are then written onto the phases by
 * addPhotos, which replaces the whole list, so fillPhasePhotos has to run after seedEstablishment
 * to keep its result.
 */
import type { Transaction } from '@electric-sql/pglite'
import {
  sectionsOfPhase,
  serializeInfraFields,
} from '../../src/features/establishment/checklist/infra-items'
import {
  INFRA_SECTIONS,
  type InfraSection,
} from '../../src/features/establishment/checklist/infra-sections'
import type { FarmPhase } from '../../src/features/establishment/phases/phases'
import { seedId, insert, type Row, time } from './rows'

type Land = { farm_id: string; area: number; trees: number | null; species: string }

/** The values of each section's fields, in their order. */
const detailsOf = ({ area, trees, species }: Land): Record<string, (string | number)[]> => ({
  // The length of a fence round a square of this area, in metres.
  fencing: [4 * Math.round(Math.sqrt(area * 1000)), 3, 6],
  tanks: [2, 'خرساني', 450],
  pumps: [3, 6, 'كهرباء'],
  filters: [2, 4, 3],
  main_irrigation: [area * 12, 8],
  drip_irrigation: [area * 200, area],
  roads: ['حصى', 2100, 640],
  warehouses: ['مخزن معدات', 'صاج', 320],
  worker_housing: [180, 'مسبق الصنع'],
  house: [240, 'باطون'],
  ...(trees && { tree_planting: [trees, species] }),
  project_building: ['محطة التعبئة', 400, 'باطون'],
  stable_building: ['مسبق الصنع', 600, 250],
  sewage: ['بيارة', 40],
  solar_energy: [120, 66],
  cameras: [12, 'ليلية'],
  windbreaks: [2, 900, 1800],
})

/**
 * Pairs values with fields by position, so detailsOf needs at least as many values as the section
 * has fields; a missing one would be stored as the text "undefined". For an area of 120 the fence
 * length is 4 * 346 = 1384.
 */
function itemRow({ key, label, fields }: InfraSection, land: Land) {
  const values = detailsOf(land)[key]
  return {
    item_type: key,
    label,
    notes: values
      ? serializeInfraFields(
          Object.fromEntries(fields.map((field, index) => [field.key, `${values[index]}`])),
        )
      : null,
  }
}

/** How far a section is on a managed farm. */
function stateOf({ key }: InfraSection, { trees }: Land, place: number) {
  // Null and 0 trees both count as none, which matches detailsOf leaving out the planting values
  // in that case.
  if (key === 'tree_planting') return trees ? 'completed' : 'not_present'
  if (key === 'house') return place % 2 ? 'not_present' : 'completed'
  if (key === 'worker_housing') return place % 4 === 2 ? 'pending' : 'completed'
  if (key === 'warehouses') return place % 3 ? 'completed' : 'in_progress'
  return 'completed'
}

/** The checklists of farms of both kinds, and photos of the work that has begun. */
export async function seedEstablishment(db: Transaction) {
  // The unit test sits in the join, not in a where clause, so that farms without trees stay in the
  // result with null trees. A farm with 1100 and 900 trees and 8000 seedlings gets 2000.
  const { rows: lands } = await db.query<Land & Row>(
    `select farms.id as farm_id, farms.subscription_id, flow_type, area_total::float as area,
       sum(quantity)::float as trees, string_agg(farm_projects.name, '، ') as species
     from farms left join farm_projects on farm_id = farms.id and unit = 'trees'
     group by farms.id order by farm_code`,
  )
  const landOf = new Map(lands.map((land) => [land.farm_id, land]))
  const { rows: phases } = await db.query<FarmPhase & Row & { farm_id: string }>(
    'select * from farm_phases order by place',
  )
  // A phase's cost is split evenly over its sections: 8000 over two gives 4000 each. An unknown
  // cost stays null instead of becoming 0. The null notes come after itemRow's fields so that they
  // override them while the phase is pending.
  const ofPhases = phases.flatMap(({ subscription_id, farm_id, status, completed_at, ...phase }) =>
    sectionsOfPhase(phase.phase_type).map((section, _, sharing) => ({
      ...itemRow(section, landOf.get(farm_id)!),
      subscription_id,
      farm_id,
      status,
      completed_at,
      ...(status === 'pending' && { notes: null }),
      cost: phase.phase_cost === null ? null : Number(phase.phase_cost) / sharing.length,
    })),
  )

  // Farms seeded with a progress have phases and the others are managed, so no seeded farm gets
  // rows from both lists.
  const managed = lands.filter(({ flow_type }) => flow_type === 'manage')
  const present = managed.flatMap((land, place) =>
    INFRA_SECTIONS.slice(0, 11).map((section, index) => {
      const status = stateOf(section, land, place)
      return {
        ...itemRow(section, land),
        farm_id: land.farm_id,
        subscription_id: land.subscription_id,
        status,
        completed_at: status === 'completed' ? time(-300) : null,
        // What a farm had when it was taken over has cost the company nothing.
        cost: status === 'in_progress' ? 6000 + index * 1500 : null,
        ...(status === 'not_present' && { notes: null }),
      }
    }),
  )
  await insert(db, 'farm_infrastructure', [...ofPhases, ...present])
  // A completed phase at place 4 gets 1 + 4 % 3 = 2 photos, one in progress gets one, and a
  // pending one none.
  await addPhotos(
    db,
    `case status when 'completed' then 1 + place % 3 when 'in_progress' then 1 else 0 end`,
  )
}

/** Two hundred photos on the phases of one farm. */
export const fillPhasePhotos = (db: Transaction) =>
  addPhotos(
    db,
    '20',
    `id in (
    select id from farm_phases where farm_id = '${seedId('farm مزرعة الفجر الجديد')}' order by place limit 10)`,
  )

/**
 * Both count and where are pasted in as SQL, so count may use the columns of the phase being
 * updated. A count of 0 makes the series empty and the aggregate null, which coalesce turns into
 * an empty list.
 */
const addPhotos = (db: Transaction, count: string, where = 'true') =>
  db.exec(`update farm_phases set images = (
      select coalesce(jsonb_agg('/files/demo/phase-' || place || '-' || n || '.png'), '[]')
      from generate_series(1, ${count}) n)
    where ${where}`)
