import type { Transaction } from '@electric-sql/pglite'
import { day, id, insert, month, time } from './rows'

const farmId = (name: string | null) => (name ? id(`farm ${name}`) : null)

const tasks = [
  ['إعداد تقرير الإنتاج الشهري', 'report', 'high', 'pending', -2, 'employee layla', 'مزرعة الوفاء'],
  [
    'متابعة توريد الأسمدة',
    'supplier_followup',
    'medium',
    'in_progress',
    3,
    'employee yousef',
    null,
  ],
  [
    'زيارة ميدانية لمزرعة الينابيع',
    'field_visit',
    'medium',
    'pending',
    0,
    'account field_supervisor',
    'مزرعة الينابيع',
  ],
  [
    'تصوير مراحل التأسيس',
    'photography',
    'low',
    'pending',
    5,
    'employee hassan',
    'مزرعة الفجر الجديد',
  ],
  [
    'شراء وصلات ري بالتنقيط',
    'material_purchase',
    'critical',
    'pending',
    -1,
    'employee hassan',
    'مزرعة الوفاء',
  ],
  ['تجديد رخصة البئر', 'admin_task', 'high', 'completed', -9, 'employee fahd', 'مزرعة الأمل'],
  ['تنسيق شاحنات الحصاد', 'coordination', 'medium', 'pending', 8, 'employee nasser', 'مزرعة الأمل'],
] as const

const care = [
  ['ري النخيل', 'irrigation', 'high', 'pending', 0, 'مزرعة الوفاء', 'account employee'],
  ['تسميد عضوي للنخيل', 'fertilization', 'medium', 'pending', 4, 'مزرعة الوفاء', 'employee hassan'],
  [
    'رش وقائي ضد سوسة النخيل',
    'spraying',
    'high',
    'pending',
    -3,
    'مزرعة الوفاء',
    'account field_supervisor',
  ],
  ['تقليم الزيتون', 'pruning', 'medium', 'in_progress', 2, 'بستان الزيتون', 'employee ibrahim'],
  ['فحص شبكة التنقيط', 'inspection', 'low', 'completed', -6, 'مزرعة الينابيع', 'account employee'],
  ['حصاد الخس', 'harvesting', 'high', 'pending', 1, 'مزرعة الينابيع', 'employee hassan'],
  ['حراثة أرض القمح', 'plowing', 'medium', 'completed', -15, 'مزرعة الأمل', 'employee nasser'],
] as const

const services = [
  ['تحليل تربة', 'soil_analysis', 'completed', -20, 850, 'مشروع وادي الخير', 'employee turki'],
  ['رش مبيدات', 'spraying', 'in_progress', -1, 1200, 'مزرعة الأمل', 'employee amal'],
  [
    'صيانة السياج',
    'fence_maintenance',
    'pending',
    6,
    2300,
    'مزرعة النخيل الذهبي',
    'employee nasser',
  ],
  ['دراسة جدوى بيوت محمية', 'feasibility_study', 'scheduled', 12, 5000, null, 'employee layla'],
] as const

export async function seedWork(db: Transaction) {
  await insert(
    db,
    'general_tasks',
    tasks.map(([title, task_type, priority, status, due, assigned, farm], index) => ({
      title,
      task_type,
      priority,
      status,
      due_date: day(due),
      assigned_to: id(assigned),
      farm_id: farmId(farm),
      branch_id: id('branch riyadh'),
      created_by: id('account admin'),
      completed_at: status === 'completed' ? time(due) : null,
      created_at: time(-20 + index),
    })),
  )
  await insert(
    db,
    'monthly_care_tasks',
    care.map(([title, task_type, priority, status, due, farm, assigned], index) => ({
      title,
      task_type,
      priority,
      status,
      scheduled_date: day(due),
      farm_id: farmId(farm),
      assigned_to: id(assigned),
      is_recurring: index % 2 === 0,
      recurrence_type: index % 2 === 0 ? 'monthly' : 'none',
      created_by: id('account engineer'),
      completed_at: status === 'completed' ? time(due) : null,
    })),
  )
  await insert(
    db,
    'care_programs',
    ['مزرعة الوفاء', 'بستان الزيتون', 'مزرعة الأمل'].map((farm) => ({
      farm_id: farmId(farm),
      year_month: month(0),
      title: `برنامج ${month(0)}`,
    })),
  )
  await insert(
    db,
    'agricultural_services',
    services.map(([title, service_type, status, date, cost, farm, assigned]) => ({
      title,
      service_type,
      status,
      scheduled_date: day(date),
      completion_date: status === 'completed' ? day(date + 2) : null,
      cost,
      farm_id: farmId(farm),
      assigned_to: id(assigned),
      branch_id: id('branch riyadh'),
    })),
  )
}
