/*
 * Fills the assets table with twelve hand-written assets, then adds their custody and maintenance
 * logs. The data is joined by the asset's name: a key in holders or maintenance must be spelled
 * exactly as in assets, since the ids in the logs are derived from it. Assets go in before the
 * logs that point to them. fillWithAssets multiplies rows already in the table: with twelve of
 * them and a count of 30 it adds numbers 13 to 30, where 13 copies the second asset, and on an
 * empty table it adds nothing.
 */
import type { Transaction } from '@electric-sql/pglite'
import { maintenanceDates } from '../api/maintenance'
import { logOf, type Maintenance } from './equipment'
import { day, seedId, insert, time } from './rows'

/**
 * The farm stands last so that it can be left out. Such an asset gets a null farm_id and the
 * branch's store as its location.
 */
type Asset = [
  name: string,
  type: string,
  status: string,
  price: number,
  branch: string,
  farm?: string,
]

/**
 * The position gives the code and the serial number: the second asset is AST-002 with SN730325.
 * Inserting a row in the middle renumbers all those after it.
 */
const assets: Asset[] = [
  ['شاحنة نقل', 'car', 'in_use', 38500, 'qassim', 'مزرعة الأمل'],
  ['مولد كهرباء 60 ك.ف.أ', 'generator', 'available', 9200, 'jouf', 'بستان الزيتون'],
  ['خزان متنقل', 'tank', 'available', 1450.5, 'riyadh'],
  ['مرش محمول', 'sprayer', 'under_maintenance', 320, 'riyadh', 'مزرعة الوفاء'],
  ['طقم أدوات تقليم', 'pruning_tools', 'in_use', 480, 'riyadh', 'مزرعة الوفاء'],
  ['سيارة الإشراف الميداني', 'car', 'in_use', 24000, 'riyadh'],
  ['جهاز معالجة النخيل', 'treatment_machine', 'in_use', 2750, 'riyadh', 'مزرعة الريان'],
  ['مضخة نزح', 'pump', 'damaged', 890, 'qassim'],
  ['جرار قديم', 'tractor', 'retired', 6500, 'qassim'],
  ['فراز عسل', 'apiary_equipment', 'transferred', 1100, 'jouf'],
  ['شدّاد أسلاك السياج', 'fence_tools', 'lost', 140, 'jouf'],
  ['ميزان مواشٍ', 'livestock_equipment', 'reserved', 1980, 'qassim', 'مزرعة الأمل'],
]

/** Who received an asset and on which day, the earliest first. */
const holders: Record<string, [employee: string, day: number][]> = {
  'شاحنة نقل': [
    ['saad', -300],
    ['nasser', -120],
  ],
  'مولد كهرباء 60 ك.ف.أ': [['ibrahim', -200]],
  'مرش محمول': [
    ['amal', -150],
    ['hassan', -45],
  ],
  'طقم أدوات تقليم': [['hassan', -12]],
  'سيارة الإشراف الميداني': [['khaled', -260]],
  'جهاز معالجة النخيل': [['layla', -70]],
}

/**
 * Keyed by asset name. The undefined in the tank's inspection keeps the fifth value in its place.
 */
const maintenance: Record<string, Maintenance[]> = {
  'شاحنة نقل': [
    [-85, 'oil_change', 'زيت المحرك والفلتر', 95, 5],
    [-30, 'tire', 'إطاران أماميان', 410],
  ],
  'مولد كهرباء 60 ك.ف.أ': [[-60, 'periodic', 'صيانة 500 ساعة', 180, 30]],
  'خزان متنقل': [[-80, 'inspection', 'فحص الصمامات', undefined, 90]],
  'مرش محمول': [
    [-94, 'repair', 'إصلاح مضخة الضغط', 35, -4],
    [-3, 'issue_report', 'الضغط ضعيف والخرطوم يسرّب'],
  ],
  'سيارة الإشراف الميداني': [[-90, 'periodic', 'صيانة 40 ألف كم', 260, 0]],
  'مضخة نزح': [[-15, 'issue_report', 'احترق المحرك بعد انقطاع الماء']],
}

export async function seedAssets(db: Transaction) {
  // A missing key gives null, which serves both an asset without a holder and the first handover
  // in a chain.
  const employee = (key?: string) => (key ? seedId(`employee ${key}`) : null)
  // The creation days start at 320 days ago and go back from there, so that each asset is older
  // than the earliest handover, 300 days ago.
  await insert(
    db,
    'assets',
    assets.map(([name, asset_type, status, price, branch, farm], index) => {
      // The last entry is the current holder: for the truck it is nasser, since 120 days. Without
      // entries both assignment columns become null.
      const holder = holders[name]?.at(-1)
      return {
        id: seedId(`asset ${name}`),
        asset_code: `AST-${String(index + 1).padStart(3, '0')}`,
        name,
        asset_type,
        status,
        price,
        serial_number: `SN${730114 + index * 211}`,
        branch_id: seedId(`branch ${branch}`),
        farm_id: farm ? seedId(`farm ${farm}`) : null,
        current_location: farm ?? 'مستودع الفرع',
        assigned_to: employee(holder?.[0]),
        assigned_date: holder ? day(holder[1]) : null,
        ...maintenanceDates(logOf(maintenance[name])),
        created_at: time(-320 - index),
      }
    }),
  )
  // Each receiver takes over from the one before in the chain. The truck gives two rows, null to
  // saad and saad to nasser; the first has no predecessor and no note.
  await insert(
    db,
    'asset_custody_logs',
    Object.entries(holders).flatMap(([name, chain]) =>
      chain.map(([receiver, date], index) => ({
        asset_id: seedId(`asset ${name}`),
        from_employee: employee(chain[index - 1]?.[0]),
        to_employee: employee(receiver),
        transfer_date: day(date),
        location: 'مستودع الفرع',
        notes: index > 0 ? 'سُلّم بحالة جيدة مع ملحقاته' : null,
      })),
    ),
  )
  // The log passes through logOf here as it did for the asset's own maintenance dates, so both
  // come from the same entries. Only date and type are renamed to their columns; the other fields
  // keep their names.
  await insert(
    db,
    'asset_maintenance_logs',
    Object.entries(maintenance).flatMap(([name, log]) =>
      logOf(log).map(({ date, type, ...entry }) => ({
        ...entry,
        asset_id: seedId(`asset ${name}`),
        maintenance_date: date,
        maintenance_type: type,
      })),
    ),
  )
}

/** Copies the company's assets until it has `count`. */
export const fillWithAssets = (db: Transaction, count: number) =>
  db.query(
    `with models as (
       select *, row_number() over (order by asset_code) - 1 as place, count(*) over () as total
       from assets where subscription_id is null and archived_at is null)
     insert into assets
       (asset_code, name, asset_type, status, price, branch_id, current_location, created_at)
     select 'LOT-' || number, name || ' ' || number, asset_type, status, price, branch_id,
       current_location, created_at - number * interval '1 hour'
     from models join generate_series(1, $1::int) number
       on number % total = place and number > total`,
    [count],
  )
