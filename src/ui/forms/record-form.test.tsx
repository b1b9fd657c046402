import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { AccessibilityInfo } from 'react-native'
import { z } from 'zod'
import { showAlert } from '@/platform/alert'
import { entriesOf } from './entries'
import { ReopenKept, reopenForm } from './kept-form'
import { RecordForm } from './record-form'
import { emptyValues, requiredText } from './value-kinds'

jest.mock('@/lib/offline/store', () => ({
  cacheDelete: async () => {},
  noteEntered: async () => {},
}))
jest.mock('@/lib/uploads', () => ({}))
jest.mock('@/platform/kept-photos', () => ({}))
jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }))
jest.mock('@/platform/haptics', () => ({ lightTap: () => {} }))

const schema = z.object({
  name: requiredText('اكتب الاسم'),
  kind: requiredText('اختر النوع'),
  images: z.array(z.string()),
})
const empty = emptyValues(schema)
const { SelectEntry, TextEntry } = entriesOf<typeof empty>()
const save = jest.fn()

const form = (prefill?: Partial<typeof empty>, record?: Partial<typeof empty>) => (
  <RecordForm
    visible
    title="نموذج"
    onClose={() => {}}
    schema={schema}
    empty={empty}
    prefill={prefill}
    record={record}
    save={save}
  >
    <SelectEntry name="kind" label="النوع" options={[{ value: 'a', label: 'أ' }]} />
    <TextEntry name="name" label="الاسم" />
  </RecordForm>
)

const press = () => fireEvent.press(screen.getByRole('button', { name: 'حفظ' }))
const lastAlert = () => jest.mocked(showAlert).mock.lastCall!
const answer = (text: string) =>
  act(async () => lastAlert()[2].find((button) => button.text === text)!.onPress!())

test('an invalid form names its first invalid field and focuses it', async () => {
  const focus = jest.spyOn(AccessibilityInfo, 'sendAccessibilityEvent').mockImplementation()
  await render(form())
  await press()
  expect(lastAlert()[1]).toBe('اختر النوع')
  await answer('حسناً')
  await act(() => new Promise((resolve) => setTimeout(resolve)))
  expect(
    focus.mock.calls.map(([view, event]) => [Object(view).props.accessibilityLabel, event]),
  ).toEqual([['النوع: اختر النوع', 'focus']])
})

test('photos that were not uploaded are left out only after a question, and stay if the save fails', async () => {
  save.mockResolvedValue({ error: 'لا يوجد اتصال' })
  const images = ['https://files/one.jpg', 'file:///two.jpg']
  await render(form({ name: 'ري', kind: 'a', images }))
  for (const times of [1, 2]) {
    await press()
    expect(lastAlert()[0]).toBe('صور لم تُرفع')
    expect(save).toHaveBeenCalledTimes(times - 1)
    await answer('حفظ بدونها')
    expect(save.mock.lastCall[0].images).toEqual(['https://files/one.jpg'])
    expect(lastAlert()[1]).toBe('لا يوجد اتصال')
  }
})

test('a reopened form shows what was typed, and still sends only what was changed', async () => {
  save.mockResolvedValue({ error: null })
  const stored = { name: 'ري', kind: 'a' }
  await render(<ReopenKept form="task">{() => form(undefined, stored)}</ReopenKept>)
  await act(() => reopenForm({ form: 'task', given: {}, values: { ...stored, name: 'تسميد' } }))
  expect(screen.getByLabelText('الاسم')).toHaveProp('value', 'تسميد')
  await press()
  expect(save.mock.lastCall[1]).toEqual({ name: 'تسميد' })
})
