/*
 * Checks how `describeWrite` words a write, against a test database. The store is filled once with
 * four copied records, which supply names and the kind of farm. `described` then builds a write
 * from a short request string and flattens its lines to "label: text", so that a case can be
 * compared as plain strings.
 */
import { setCurrentUser } from '@/lib/account'
import type { DescribedWrite } from '@/lib/offline/refused-writes'
import { cacheSet } from '@/lib/offline/store'
import * as areas from './areas'
import { describeWrite } from './describe-write'

jest.mock('@/platform/database', () => jest.requireActual('../../../testing/platform/database'))

/**
 * All five have the shape that `describeWrite` recognises as an id. `UNKNOWN` is never put into
 * the store, so it stands for a record without a copy.
 */
const [MANAGED, ESTABLISHED, INVESTOR, TANKS, UNKNOWN] = [1, 2, 3, 4, 5].map(
  (number) => `0a1b2c3d-0000-7000-8000-00000000000${number}`,
)

beforeAll(async () => {
  setCurrentUser('amal')
  // `MANAGED` also occurs inside the investor's copy, without its `flow_type`, ahead of its own
  // full copy.
  await cacheSet('copies', [
    { id: INVESTOR, full_name: 'سالم', farm: { id: MANAGED } },
    { id: MANAGED, flow_type: 'manage' },
    { id: ESTABLISHED, flow_type: 'establish' },
    { id: TANKS, item_type: 'tanks' },
  ])
})

/**
 * The request is split at spaces, so the path must not contain one. `more` is spread last and
 * replaces the defaults before it.
 */
async function described(request: string, body?: object, more?: Partial<DescribedWrite>) {
  const [method, path] = request.split(' ')
  const write = { method, path, body, recordName: null, replacedFields: [], ...more }
  const { entered, ...rest } = await describeWrite(write as DescribedWrite)
  return { ...rest, entered, lines: entered.map(({ label, text }) => `${label}: ${text}`) }
}

test('an edit of all 17 fields of a farm lists 17 values', async () => {
  const changes = {
    name: 'السدر',
    investor_id: INVESTOR,
    owner_name: 'omar',
    city: 'إربد',
    region: 'الشمال',
    address: null,
    land_price: '90000',
    area_total: '120',
    area_cultivated: '0',
    soil_type: 'mixed',
    water_source: 'well',
    currency: 'USD',
    status: 'suspended',
    notes: 'سياج جديد',
    establishment_date: '2020-01-02',
    management_start_date: '2026-03-09',
    management_end_date: '2027-03-08',
  }
  // The stored name differs from the one in the changes, to show that an edit is titled by the
  // name the record already had.
  const more = { recordName: 'النخيل', replacedFields: ['city'] }
  const { action, name, lines, entered } = await described(`PATCH /farms/${MANAGED}`, changes, more)
  expect([action, name]).toEqual(['تعديل مزرعة', 'النخيل'])
  // In an edit, a null address still gets a line, marked as empty, and the text "0" counts as a
  // value.
  expect(lines).toEqual([
    'الاسم: السدر',
    'العميل / المستثمر: سالم',
    'المالك: omar',
    'المدينة: إربد',
    'المنطقة: الشمال',
    'العنوان: (فارغ)',
    'سعر المزرعة / الأرض: 90000',
    'المساحة الإجمالية (دونم): 120',
    'المساحة المزروعة (دونم): 0',
    'نوع التربة: مختلطة',
    'مصدر المياه: بئر',
    'العملة: $',
    'الحالة: موقوفة',
    'ملاحظات: سياج جديد',
    'تاريخ التأسيس: 02/01/2020',
    'تاريخ بدء الإدارة: 09/03/2026',
    'تاريخ انتهاء العقد: 08/03/2027',
  ])
  // Only `city` was listed as replaced, so exactly one line may carry the mark.
  expect(entered.filter(({ isReplaced }) => isReplaced)).toMatchObject([{ text: 'إربد' }])
})

// The same status reads differently by the `flow_type` of the copied farm. Without a copy of the
// farm, both readings are shown.
test.each([
  [`/farms/${MANAGED}/infrastructure/${TANKS}`, 'يحتاج صيانة'],
  [`/farms/${ESTABLISHED}/infrastructure/${TANKS}`, 'غير مكتمل'],
  [`/farms/${UNKNOWN}/infrastructure/${TANKS}`, 'غير مكتمل / يحتاج صيانة'],
  [`/general-tasks/${UNKNOWN}`, 'معلق'],
])('"pending" at %s reads %s', async (path, word) => {
  expect((await described(`PATCH ${path}`, { status: 'pending' })).lines).toEqual([
    `الحالة: ${word}`,
  ])
})

// The cases cover what is left out as well as what is said. A null in a new record gives no line,
// an id without a copy is only marked as set, and an image address is only counted. On an unknown
// path, free text, numbers and dates still show, while the key, the id and the switch vanish.
test.each<[string, object | undefined, string, string[]]>([
  [
    'POST /farms',
    {
      farm: { name: 'السدر', branch_id: UNKNOWN, created_by: INVESTOR, notes: null },
      projects: [],
    },
    'إضافة مزرعة',
    ['الاسم: السدر', 'الفرع: (محدَّد)'],
  ],
  [
    `PATCH /farms/${MANAGED}/infrastructure/${TANKS}`,
    { notes: '{"__structured":true,"fields":{"count":"3","capacity":""}}' },
    'تعديل بنية تحتية',
    ['العدد: 3'],
  ],
  [
    'POST /daily-records',
    { operations_performed: ['feeding', 'cleaning'], extra_data: { egg_count: '30' } },
    'إضافة سجل يومي',
    ['العمليات المنفذة: تغذية، تنظيف', 'عدد البيض: 30'],
  ],
  [
    `PATCH /farms/${MANAGED}/projects/${UNKNOWN}/mothers/${UNKNOWN}`,
    { treatments: [{ date: '2026-03-09', medicine: 'oxy', reason: '' }], images: ['https://a/b'] },
    'تعديل حيوان',
    ['العلاج 1: التاريخ: 09/03/2026، الدواء: oxy', 'الصور: 1'],
  ],
  [
    'POST /unknown',
    { one: 0, two: '2026-03-09', three: 'نص حر', key: 'x1', id: UNKNOWN, on: true },
    'إضافة سجل',
    ['قيمة: 0', 'تاريخ: 09/03/2026', 'تفاصيل: نص حر'],
  ],
  [`DELETE /employees/notes/${UNKNOWN}`, undefined, 'حذف طلب موظف', []],
])('says in words, without key or id: %s', async (request, body, action, lines) => {
  expect(await described(request, body)).toMatchObject({ action, lines })
})

// The areas end up in one list where the first fit wins, so a path claimed twice would hide the
// words of one area. The Set drops repeats, and the comparison then fails.
test('no two areas claim one path', () => {
  const paths = Object.values(areas).flatMap(({ writes }) => Object.keys(writes))
  expect(paths).toEqual([...new Set(paths)])
})
