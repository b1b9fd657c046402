/*
 * Drives `DateField` through a small form that holds the date in state and shows the field's
 * validity as text. Each typed text goes through the field, comes back through `onChange` into
 * `reported` and the state, and returns to the field as `value`. The tests then compare the calls,
 * the texts left in the three boxes and the messages on screen.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { Text } from 'react-native'
import { DateField } from './date-field'
import { useValidity } from './use-validity'

/**
 * One spy serves all tests, so it is cleared before each; otherwise the exact call lists below
 * would include calls of earlier tests.
 */
const reported = jest.fn()
beforeEach(() => reported.mockClear())

/**
 * The outside press sets the date without going through `onChange`, so the field meets a value
 * that it did not report itself.
 */
function Form({ start }: { start: string }) {
  const [date, setDate] = useState(start)
  const validity = useValidity()
  return (
    <>
      <DateField
        label="البدء"
        value={date}
        onChange={(value) => {
          reported(value)
          setDate(value)
        }}
        onValidity={validity.report('start')}
      />
      <Text onPress={() => setDate('2030-12-31')}>من الخارج</Text>
      <Text>{validity.ok ? 'يُحفظ' : 'لا يُحفظ'}</Text>
    </>
  )
}

/**
 * Has to match the accessibility label that the field composes from its own label, the Arabic
 * comma and the box's name.
 */
const box = (name: string) => screen.getByLabelText(`البدء، ${name}`)
const type = (name: string, text: string) => fireEvent.changeText(box(name), text)
const texts = () => ['السنة', 'الشهر', 'اليوم'].map((name) => box(name).props.value)

test('a date typed year first is reported once it is complete, and typing never rewrites its boxes', async () => {
  await render(<Form start="" />)
  await type('السنة', '٢٠٢٥')
  await type('الشهر', '3')
  expect(reported).not.toHaveBeenCalled()
  expect(screen.getByText('لا يُحفظ')).toBeTruthy()
  expect(screen.getByText('أكمل التاريخ: السنة والشهر واليوم')).toBeTruthy()

  // The day "2" already makes a complete date, padded to 2025-03-02, so it is reported before "25"
  // is typed. The boxes keep "3" and "2" until the blur pads them.
  await type('اليوم', '2')
  expect(texts()).toEqual(['2025', '3', '2'])
  await type('اليوم', '25')
  expect(reported.mock.calls).toEqual([['2025-03-02'], ['2025-03-25']])
  expect(screen.getByText('يُحفظ')).toBeTruthy()

  await fireEvent(box('اليوم'), 'blur')
  expect(texts()).toEqual(['2025', '03', '25'])
})

test('a box that loses the focus with its last digit keeps that digit', async () => {
  await render(<Form start="2025-03-02" />)
  // Both handlers come from the same render, so `onBlur` runs while its `parts` still hold the old
  // day. The digit survives because the blur handler updates the state from its queued value.
  const { onChangeText, onBlur } = box('اليوم').props
  await act(async () => {
    onChangeText('25')
    onBlur()
  })
  expect(texts()).toEqual(['2025', '03', '25'])
  expect(reported).toHaveBeenLastCalledWith('2025-03-25')
})

test('a day that does not exist, or of a Hijri year, is refused until it is corrected', async () => {
  await render(<Form start="2025-02-28" />)
  await type('السنة', '1448')
  expect(screen.getByText('اكتب السنة الميلادية')).toBeTruthy()
  expect(screen.getByText('لا يُحفظ')).toBeTruthy()
  await type('السنة', '2025')
  await type('اليوم', '30')
  expect(screen.getByText('هذا التاريخ غير موجود')).toBeTruthy()
  expect(screen.getByText('لا يُحفظ')).toBeTruthy()
  await type('اليوم', '0')
  // The single call comes from retyping 2025, which completes 2025-02-28 again. 1448, day 30 and
  // day 0 were each held back.
  expect(reported.mock.calls).toEqual([['2025-02-28']])
  await fireEvent.press(screen.getByLabelText('مسح البدء'))
  expect(reported).toHaveBeenLastCalledWith('')
  expect(screen.getByText('يُحفظ')).toBeTruthy()
  expect(screen.queryByLabelText('مسح البدء')).toBeNull()
})

test('a change from outside fills the boxes anew', async () => {
  await render(<Form start="2025-02-28" />)
  // Leaves an unfinished year in the box, which the outside value has to replace although nothing
  // was reported.
  await type('السنة', '20')
  await fireEvent.press(screen.getByText('من الخارج'))
  expect(texts()).toEqual(['2030', '12', '31'])
  expect(screen.getByText('يُحفظ')).toBeTruthy()
})
