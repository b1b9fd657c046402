/*
 * Checks what the list of refused writes keeps from a form, and what `actionOf` calls a write.
 * `linesOf` fills in a real `RecordForm` without a network, lets the save wait in the queue, marks
 * it as failed and reads back the entered lines. The user and the network state are set before
 * each test, because the save depends on both.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { z } from 'zod'
import { setCurrentUser } from '@/lib/account'
import { apiPatch } from '@/lib/api'
import { getPendingMutations, readRefusedWrites, updateMutationStatus } from '@/lib/offline/store'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { RowsEntry } from '@/ui/forms/rows-entry'
import { emptyValues } from '@/ui/forms/value-kinds'
import { setNetwork } from '../../../testing/phone/platform/network'
import { actionOf } from './action-of'
import * as areas from './areas'

jest.mock('@/platform/database', () =>
  jest.requireActual('../../../testing/phone/platform/database'),
)
jest.mock('@/platform/network', () => jest.requireActual('../../../testing/phone/platform/network'))

const schema = z.object({
  name: z.string(),
  area: z.string(),
  soil: z.string(),
  notes: z.string(),
  account_password: z.string(),
  treatments: z.array(z.object({ medicine: z.string() })),
})
const empty = emptyValues(schema)
/**
 * `empty` has only the top-level names, so the names of fields inside rows, such as
 * `treatments.0.medicine`, are added to the type.
 */
const { TextEntry, AmountEntry, SelectEntry } = entriesOf<
  typeof empty & Record<`treatments.${number}.medicine`, string>
>()
const soils = [
  { value: 'clay', label: 'طينية' },
  { value: 'mixed', label: 'مختلطة' },
]
/**
 * The area is a number here although the schema wants text, as in a record from the server. There
 * is no password in it.
 */
const stored = { name: 'السدر', area: 120, soil: 'clay', notes: 'سياج', treatments: [] }

/** What the list of refused writes shows of a farm that was entered without a connection. */
async function linesOf(record: object | undefined, enter: () => Promise<unknown>) {
  const onClose = jest.fn()
  // The body is empty on purpose of the check: the lines read back can then come only from what
  // the form noted, not from what was sent.
  const save = async () => ({ data: await apiPatch('/farms/1', {}), error: null })
  await render(
    <RecordForm
      visible
      title="مزرعة"
      onClose={onClose}
      schema={schema}
      empty={empty}
      record={record}
      save={save}
    >
      <TextEntry name="name" label="الاسم" />
      <AmountEntry name="area" label="المساحة (دونم)" />
      <SelectEntry name="soil" label="نوع التربة (اختياري)" options={soils} />
      <TextEntry name="notes" label="ملاحظات" />
      <TextEntry name="account_password" label="كلمة المرور" />
      <RowsEntry
        name="treatments"
        label="العلاجات"
        rowLabel="علاج"
        addLabel="إضافة علاج"
        newRow={() => ({ medicine: '' })}
      >
        {(index) => <TextEntry name={`treatments.${index}.medicine`} label="الدواء" />}
      </RowsEntry>
    </RecordForm>,
  )
  await enter()
  await fireEvent.press(screen.getByRole('button', { name: 'حفظ' }))
  // The form closes once the save has been accepted, so the queue is read only after that.
  await waitFor(() => expect(onClose).toHaveBeenCalled())
  // An earlier test leaves nothing pending, because its own write was marked as failed here.
  const [waiting] = await getPendingMutations()
  await act(() => updateMutationStatus(waiting!.id, 'failed', 'مرفوض'))
  // Nothing in these tests empties the store, so refused writes of earlier tests may still be
  // listed and the last one is taken.
  const refused = (await readRefusedWrites()).at(-1)!
  return refused.entered.map(({ label, text }) => `${label}: ${text}`)
}

const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text)
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }))

// Offline before each test, so that a save is queued instead of sent.
beforeEach(() => {
  setCurrentUser('amal')
  setNetwork({ connected: false, reachable: false })
})

test('a refused edit lists what was changed, as it was typed and chosen, and no password', async () => {
  // The name is left alone and must give no line. The area is typed in Arabic digits and must come
  // back in them, not as 130. The row has to be added before its field can be typed into.
  const lines = await linesOf(stored, async () => {
    await type('المساحة (دونم)', '١٣٠')
    await fireEvent.press(screen.getByLabelText(/^نوع التربة/))
    await fireEvent.press(screen.getByText('مختلطة'))
    await type('ملاحظات', '')
    await type('كلمة المرور', 'sesame')
    await press('إضافة علاج')
    await type('الدواء', 'مضاد حيوي')
  })
  // Both sides are sorted, so the order of the lines is not part of the check.
  expect(lines.sort()).toEqual(
    [
      'المساحة (دونم): ١٣٠',
      'نوع التربة: مختلطة',
      'ملاحظات: (فارغ)',
      'العلاجات: 1',
      'علاج 1: الدواء: مضاد حيوي',
    ].sort(),
  )
})

test('a new record lists all that was entered', async () => {
  // Without a record the form starts from `empty`, and the fields left untouched give no line.
  const lines = await linesOf(undefined, () => type('الاسم', 'النخيل'))
  expect(lines).toEqual(['الاسم: النخيل'])
})

// The transfer path also begins like a birth, so its own wording shows that the longer pattern
// wins. An unknown path still gets a verb and a general noun.
test.each([
  ['POST', '/farms', 'إضافة مزرعة'],
  ['PATCH', '/farms/7', 'تعديل مزرعة'],
  ['DELETE', '/farms/7/projects/3/births/9', 'حذف مولود'],
  ['POST', '/farms/7/projects/3/births/9/transfer', 'نقل مولود إلى سجل القطيع'],
  ['PATCH', '/care-programs/7/2026-03/tasks/9', 'تعديل مهمة رعاية'],
  ['POST', '/unknown', 'إضافة سجل'],
])('%s %s is called «%s»', (method, path, action) => {
  expect(actionOf({ method, path })).toBe(action)
})

test('no two areas claim one path', () => {
  // Records and steps of one area are merged first, so only a path shared by two areas fails.
  const paths = Object.values(areas).flatMap(({ records, steps }) =>
    Object.keys({ ...records, ...steps }),
  )
  expect(paths).toEqual([...new Set(paths)])
})
