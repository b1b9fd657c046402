/*
 * Tests sheets by way of the fields and pickers inside them: what stays while a sheet closes, what
 * `canClose` blocks, and how an option is searched for and chosen. The clock is fake, so timed
 * steps finish only when a test advances it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { BottomSheet } from './bottom-sheet'
import { FormField } from '../fields/form-field'
import { ChipPicker } from '../forms/chip-picker'
import { SelectField } from '../fields/select-field'

// Jest hoists these mocks above the imports, so they are in place before the sheet loads either
// library.
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
)
jest.mock('react-native-keyboard-controller', () =>
  jest.requireActual('react-native-keyboard-controller/jest'),
)

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('a sheet keeps its content while it slides away, and starts fresh when it opens again', async () => {
  // `null` closes the sheet and removes its data in the same render, as when a screen clears its
  // chosen record.
  const sheet = (farm: string | null) => (
    <BottomSheet visible={!!farm} onClose={() => {}} title="تعديل">
      <Text>{farm ?? 'لا شيء'}</Text>
      <FormField label="الاسم" defaultValue={farm ?? ''} />
    </BottomSheet>
  )
  const view = await render(sheet('الوادي'))
  const input = screen.getByLabelText('الاسم')
  // The clock hasn't moved, so the sheet is still closing and must show the old name, not the text
  // for `null`.
  await view.rerender(sheet(null))
  expect(screen.getByText('الوادي')).toBeTruthy()
  await view.rerender(sheet('النخيل'))
  // A different input proves a new mount. React Native reads `defaultValue` only then, so a reused
  // field could keep the previous farm's text.
  expect(screen.getByLabelText('الاسم')).not.toBe(input)

  await view.rerender(sheet(null))
  await act(async () => jest.advanceTimersByTime(1000))
  expect(screen.queryByText('النخيل')).toBeNull()
})

test('a sheet that can’t be closed now can’t be changed either', async () => {
  const [close, choose] = [jest.fn(), jest.fn()]
  const sheet = (canClose: boolean) => (
    <BottomSheet visible onClose={close} canClose={canClose} title="حفظ" scrolls={false}>
      <ChipPicker
        label="الوحدة"
        options={[{ value: 'kg', label: 'كجم' }]}
        value=""
        onSelect={choose}
      />
    </BottomSheet>
  )
  const view = await render(sheet(false))
  // Tries a change inside the sheet as well as its close button, to show that `canClose` governs
  // both.
  const changeAndClose = async () => {
    await fireEvent.press(screen.getByText('كجم'))
    await fireEvent.press(screen.getByRole('button', { name: 'إغلاق' }))
  }
  await changeAndClose()
  expect([close, choose].map(({ mock }) => mock.calls.length)).toEqual([0, 0])
  await view.rerender(sheet(true))
  await changeAndClose()
  // The mocks aren't cleared in between, so one call each also confirms that the blocked presses
  // weren't delivered late.
  expect([close, choose].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})

test('a long list of choices can be searched; choosing reports and closes', async () => {
  // Twelve options are enough for the search field to appear. The labels end in 0 to 11, so `11`
  // matches one, while `1` would match three.
  const options = Array.from({ length: 12 }, (_, n) => ({ value: `${n}`, label: `حقل ${n}` }))
  const choose = jest.fn()
  const view = await render(
    <SelectField label="الحقل" value="3" options={options} onChange={choose} />,
  )
  const trigger = () => screen.getByRole('combobox', { name: 'الحقل: حقل 3' })
  await fireEvent.press(trigger())
  expect(screen.getByRole('radio', { name: 'حقل 3' })).toBeChecked()
  await fireEvent.changeText(screen.getByLabelText('بحث...'), '11')
  expect(screen.getAllByRole('radio')).toHaveLength(1)
  await fireEvent.press(screen.getByRole('radio', { name: 'حقل 11' }))
  await act(async () => jest.advanceTimersByTime(1000))
  // `onChange` gets the whole option as a second argument.
  expect(choose.mock.calls).toEqual([['11', { value: '11', label: 'حقل 11' }]])
  expect(screen.queryByRole('radio')).toBeNull()

  await view.rerender(
    <SelectField label="الحقل" value="" options={options} onChange={choose} loading />,
  )
  // A field that is loading must not open its list, although the options are already there.
  await fireEvent.press(screen.getByText('جاري التحميل...'))
  expect(screen.queryByRole('radio')).toBeNull()
})

test('an option that only the server finds can be chosen, and its name stays', async () => {
  const options = Array.from({ length: 12 }, (_, n) => ({ value: `${n}`, label: `حقل ${n}` }))
  // `far` isn't among `options`, so its label can come only from this answer.
  const find = jest.fn().mockResolvedValue([{ value: 'far', label: 'حقل بعيد' }])
  const field = (value: string) => (
    <SelectField label="الحقل" value={value} options={options} find={find} onChange={() => {}} />
  )
  await render(field(''))
  await fireEvent.press(screen.getByRole('combobox'))
  await fireEvent.changeText(screen.getByPlaceholderText(/بحث/), 'بعيد')
  // The server hasn't answered yet, so it is too early to say that there are no results.
  expect(screen.queryByText('لا توجد نتائج')).toBeNull()
  await act(async () => jest.advanceTimersByTime(1000))
  await fireEvent.press(screen.getByRole('radio', { name: 'حقل بعيد' }))
  // `options` still lacks `far`, so the field has to remember the label of what was chosen.
  await screen.rerender(field('far'))
  expect(screen.getByRole('combobox', { name: 'الحقل: حقل بعيد' })).toBeTruthy()
  // One typed text leads to one request; choosing and drawing again add none.
  expect(find.mock.calls).toEqual([['بعيد']])
})
