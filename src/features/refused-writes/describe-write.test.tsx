import type { ListedWrite } from '@/lib/offline/refused-writes'
import { describeWrite } from './describe-write'

const ID = '0a1b2c3d-0000-7000-8000-000000000001'

test.each<[Partial<ListedWrite>, string, string, string[]]>([
  [
    {
      method: 'POST',
      path: '/farms',
      body: {
        farm: { name: 'السدر', flow_type: 'manage', status: 'odd_key', branch_id: ID, notes: null },
        projects: [{ name: 'نخيل' }, { name: 'زيتون' }],
      },
    },
    'إضافة مزرعة',
    'السدر',
    ['الاسم: السدر', 'النوع: إدارة', 'المشاريع: نخيل، زيتون'],
  ],
  [
    {
      method: 'PATCH',
      path: `/farms/${ID}/phases/${ID}`,
      recordName: 'السدر — السياج',
      body: { end_date: '2026-03-09', notes: null, phase_cost: 0, odd: 'نص حر', other: 'x1' },
    },
    'تعديل مرحلة',
    'السدر — السياج',
    ['تاريخ الانتهاء: 09/03/2026', 'ملاحظات: (فارغ)', 'تكلفة المرحلة: 0', 'تفاصيل: نص حر'],
  ],
  [
    {
      method: 'PATCH',
      path: `/farms/${ID}/infrastructure/${ID}`,
      body: { notes: '{"__structured":true,"fields":{"count":"3","size":"","fuel":"بنزين"}}' },
    },
    'تعديل بنية تحتية',
    '',
    ['ملاحظات: 3، بنزين'],
  ],
  [
    {
      method: 'POST',
      path: '/daily-records',
      body: { operations_performed: ['feeding', 'cleaning'], extra_data: { egg_count: '30' } },
    },
    'إضافة سجل يومي',
    '',
    ['العمليات المنفذة: تغذية، تنظيف', 'عدد البيض: 30'],
  ],
  [{ method: 'DELETE', path: `/unknown/${ID}`, body: undefined }, 'حذف سجل', '', []],
])('says in words, without key or id: %j', (write, action, name, entered) => {
  const described = describeWrite({ recordName: null, replacedFields: [], ...write } as ListedWrite)
  expect(described).toMatchObject({ action, name })
  expect(described.entered.map(({ label, text }) => `${label}: ${text}`)).toEqual(entered)
})
