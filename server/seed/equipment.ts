/*
 * Fills farm_equipment first and equipment_maintenance_logs second, because the log rows refer to
 * the equipment ids. Both inserts run the same maintenance entries through logOf, so the dates on
 * a machine and its log come from one source. The machine's name ties everything together: it
 * seeds the id and is the key into the maintenance table.
 */
import type { Transaction } from '@electric-sql/pglite'
import { maintenanceDates } from '../api/maintenance'
import { day, seedId, insert, time } from './rows'

/** Days are counted from today. */
export type Maintenance = [
  day: number,
  type: string,
  description: string,
  cost?: number,
  next?: number,
]

/**
 * A machine without entries passes undefined and gets an empty list. Both day numbers count from
 * today, not from each other: -170 with next -80 means done 170 days ago and due again 80 days
 * ago. The test against undefined keeps a next of 0, which means today.
 */
export const logOf = (maintenance: Maintenance[] = []) =>
  maintenance.map(([date, type, description, cost = null, next]) => ({
    date: day(date),
    type,
    description,
    cost,
    next_maintenance: next === undefined ? null : day(next),
  }))

type Equipment = [
  farm: string,
  name: string,
  type: string,
  model: string,
  price: number | null,
  status: string,
  employee?: keyof typeof names,
]

const names = {
  hassan: 'حسن المالكي',
  khaled: 'خالد الدوسري',
  saad: 'سعد المطيري',
  ibrahim: 'إبراهيم الرويلي',
}

/**
 * Position matters: the index sets the serial number and the age, from EQ48210 and 200 days for
 * the first row to EQ49306 and 208 days for the ninth. Names must stay unique, since the id is
 * seeded from them.
 */
const equipment: Equipment[] = [
  ['مزرعة الوفاء', 'جرار الحراثة', 'tractor', '75 حصان', 98000, 'in_use', 'hassan'],
  ['مزرعة الوفاء', 'مضخة البئر الأولى', 'pump', 'غاطسة 30 حصان', 14500, 'available', 'khaled'],
  ['مزرعة الوفاء', 'محراث قرصي', 'plow', '12 قرصاً', null, 'retired'],
  ['مزرعة الأمل', 'حصادة القمح', 'harvester', 'عرض 6 م', 310000, 'under_maintenance', 'saad'],
  ['مزرعة الأمل', 'محور الري الشمالي', 'irrigation', '7 أبراج', 165000, 'in_use'],
  ['بستان الزيتون', 'مرش المبيدات', 'sprayer', '600 لتر', 9800, 'available', 'ibrahim'],
  ['بستان الزيتون', 'مولد المعصرة', 'generator', '40 ك.ف.أ', 27500, 'in_use', 'hassan'],
  ['مزرعة الينابيع', 'خزان التسميد', 'tank', '2000 لتر', 3200, 'damaged', 'khaled'],
  ['مزرعة الريان', 'رافعة الأعلاف', 'loader', '2.5 طن', 72000, 'available'],
]

/**
 * A key has to match an equipment name exactly; one that matches none is dropped without an error.
 */
const maintenance: Record<string, Maintenance[]> = {
  'جرار الحراثة': [
    [-170, 'periodic', 'تغيير الزيت والفلاتر', 420, -80],
    [-78, 'periodic', 'تغيير الزيت وتشحيم المفاصل', 380, 12],
    [-21, 'issue_report', 'تسرب زيت من ذراع الرفع الخلفي'],
    [-19, 'part_replacement', 'استبدال خرطوم الهيدروليك', 650],
  ],
  'مضخة البئر الأولى': [[-50, 'inspection', 'قياس التدفق وعزل المحرك', 200, 40]],
  'حصادة القمح': [
    [-60, 'periodic', 'صيانة ما بعد الموسم', 2400, 3],
    [-4, 'issue_report', 'اهتزاز شديد في أسطوانة الدراس'],
  ],
  'مرش المبيدات': [[-65, 'part_replacement', 'استبدال البخاخات', 310, 25]],
  'مولد المعصرة': [[-35, 'repair', 'إصلاح منظم الجهد', 900, 55]],
  'خزان التسميد': [[-2, 'issue_report', 'شرخ في قاعدة الخزان']],
}

export async function seedEquipment(db: Transaction) {
  await insert(
    db,
    'farm_equipment',
    equipment.map(([farm, name, type, model, price, status, employee], index) => ({
      id: seedId(`equipment ${name}`),
      farm_id: seedId(`farm ${farm}`),
      name,
      type,
      model,
      price,
      status,
      serial_number: `EQ${48210 + index * 137}`,
      assigned_employee_id: employee ? seedId(`employee ${employee}`) : null,
      operator: employee ? names[employee] : null,
      ...maintenanceDates(logOf(maintenance[name])),
      created_at: time(-200 - index),
    })),
  )
  // Only an issue report on a machine with an assigned employee is signed by that employee; other
  // entries get the fixed name. Of the tractor's four entries, just the one from 21 days ago is
  // signed by its operator.
  await insert(
    db,
    'equipment_maintenance_logs',
    equipment.flatMap(([farm, name, , , , , employee]) =>
      logOf(maintenance[name]).map((entry) => ({
        ...entry,
        farm_id: seedId(`farm ${farm}`),
        equipment_id: seedId(`equipment ${name}`),
        reported_by_name:
          employee && entry.type === 'issue_report' ? names[employee] : 'يوسف الحربي',
      })),
    ),
  )
}
