/*
 * Checks both ways between a form's texts and the values sent: parsing what was typed, filling a
 * form from a record, and picking out what changed.
 */
import { amountText, changedValues, formValues, requiredText } from './value-kinds'

test.each([
  ['', null],
  ['0', '0'],
  ['100000', '100000'],
  ['1,500', '1500'],
  ['١٢٫٥', '12.5'],
  ['-3', 'refused'],
  ['خمسون', 'refused'],
  ['9'.repeat(22), 'refused'],
])('the typed amount «%s» is sent as %s', (typed, sent) => {
  // An empty amount is a success with null, so a failed parse needs a mark of its own.
  const { success, data } = amountText.safeParse(typed)
  expect(success ? data : 'refused').toBe(sent)
})

test('a required text needs enough letters, and blanks don’t count', () => {
  const name = requiredText('مطلوب', 2)
  expect(['بئر', 'م', '   ', ''].map((text) => name.safeParse(text).success)).toEqual([
    true,
    false,
    false,
    false,
  ])
})

test('a form shows a stored 0, keeps its own value if the record has none, and sends what changed', () => {
  const empty = { price: '', area: '', currency: 'USD', has_roads: false }
  expect(formValues(empty, { price: 0, area: null, has_roads: true })).toEqual({
    price: '0',
    area: '',
    currency: 'USD',
    has_roads: true,
  })
  const filled = { price: '0', area: '5', images: ['a'] }
  const typed = { price: '', area: '5', images: ['a'] }
  // The price is compared as typed, '0' against '', but the null from the output is sent.
  expect(changedValues({ ...typed, price: null }, filled, typed)).toEqual({ price: null })
})
