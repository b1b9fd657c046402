/*
 * Opens a multi-select with 1200 options, drops one tick by closing the sheet, then finds, ticks
 * and confirms another.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { MultiSelectField } from './multi-select-field'

/**
 * Far above the length from which a search bar appears, and long enough to show whether the list
 * draws all its rows.
 */
const options = Array.from({ length: 1200 }, (_, index) => ({
  value: `u${index}`,
  label: `مستخدم ${index}`,
  detail: `user${index}@farm.test`,
}))

const press = (role: 'button' | 'checkbox' | 'combobox', name: string | RegExp) =>
  fireEvent.press(screen.getByRole(role, { name }))

test('a search finds an option by its second line, and ticks count only when confirmed', async () => {
  const onChange = jest.fn()
  await render(
    <MultiSelectField
      options={options}
      onChange={onChange}
      label="المستلمون"
      value={['u5']}
      summary={String}
      searchPlaceholder="ابحث"
      needsConfirming
    />,
  )
  await press('combobox', 'المستلمون: 1')
  // The list is virtualised, so just the first rows exist and not 1200.
  expect(screen.getAllByRole('checkbox').length).toBeLessThan(60)
  await press('checkbox', 'مستخدم 1')
  await fireEvent.press(screen.getAllByRole('button', { name: 'إغلاق' })[0]!)
  expect(onChange).not.toHaveBeenCalled()

  // Reopening starts again from the value, so the dropped "u1" is missing from the count of 2
  // below.
  await press('combobox', 'المستلمون: 1')
  await fireEvent.changeText(screen.getByPlaceholderText('ابحث'), 'USER1199@')
  await press('checkbox', 'مستخدم 1199')
  await press('button', 'تأكيد (2)')
  expect(onChange.mock.calls).toEqual([[['u5', 'u1199']]])
})
