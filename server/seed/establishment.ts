import type { Transaction } from '@electric-sql/pglite'
import { sectionsOfPhase, serializeInfraFields } from '../../src/features/establishment/infra-items'
import { INFRA_SECTIONS, type InfraSection } from '../../src/features/establishment/infra-sections'
import type { FarmPhase } from '../../src/features/establishment/phases'
import { id, insert, type Row, time } from './rows'

/** The values of each section's fields, in their order. */
const details: Record<string, (string | number)[]> = {
  fencing: [1800, 3, 6],
  tanks: [2, 'خرساني', 450],
  pumps: [3, 6, 'كهرباء'],
  filters: [2, 4, 3],
  main_irrigation: [1250, 8],
  drip_irrigation: [24000, 60],
  roads: ['حصى', 2100, 640],
  warehouses: ['مخزن معدات', 'صاج', 320],
  worker_housing: [180, 'مسبق الصنع'],
  house: [240, 'باطون'],
  tree_planting: [700, 'نخيل خلاص'],
  project_building: ['محطة التعبئة', 400, 'باطون'],
  stable_building: ['مسبق الصنع', 600, 250],
  sewage: ['بيارة', 40],
  solar_energy: [120, 66],
  cameras: [12, 'ليلية'],
  windbreaks: [2, 900, 1800],
}

const itemRow = ({ key, label, fields }: InfraSection) => ({
  item_type: key,
  label,
  notes: details[key]
    ? serializeInfraFields(
        Object.fromEntries(fields.map((field, index) => [field.key, `${details[key]![index]}`])),
      )
    : null,
})

/** The checklists of farms of both kinds, and photos of the work that has begun. */
export async function seedEstablishment(db: Transaction) {
  const { rows: phases } = await db.query<FarmPhase & Row>(
    `select * from farm_phases where status <> 'pending' order by place`,
  )
  const carried = phases.flatMap(({ subscription_id, farm_id, status, completed_at, ...phase }) =>
    sectionsOfPhase(phase.phase_type).map((section, _, sharing) => ({
      ...itemRow(section),
      ...{ subscription_id, farm_id, status, completed_at },
      cost: Number(phase.phase_cost) / sharing.length,
    })),
  )

  const { rows: managed } = await db.query<Row>(
    `select id as farm_id, subscription_id from farms where flow_type = 'manage' order by farm_code`,
  )
  const states = ['completed', 'completed', 'completed', 'in_progress', 'pending', 'not_present']
  const present = managed.flatMap((farm, place) =>
    INFRA_SECTIONS.slice(0, 11).map((section, index) => {
      const status = index < 3 ? 'completed' : states[(index + place) % states.length]
      return {
        ...itemRow(section),
        ...farm,
        status,
        completed_at: status === 'completed' ? time(-300) : null,
        // What a farm had when it was taken over has cost the company nothing.
        cost: status === 'in_progress' ? 6000 + index * 1500 : null,
        ...(status === 'not_present' && { notes: null }),
      }
    }),
  )
  await insert(db, 'farm_infrastructure', [...carried, ...present])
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
    select id from farm_phases where farm_id = '${id('farm مزرعة الفجر الجديد')}' order by place limit 10)`,
  )

const addPhotos = (db: Transaction, count: string, where = 'true') =>
  db.exec(`update farm_phases set images = (
      select coalesce(jsonb_agg('/files/demo/phase-' || place || '-' || n || '.png'), '[]')
      from generate_series(1, ${count}) n)
    where ${where}`)
