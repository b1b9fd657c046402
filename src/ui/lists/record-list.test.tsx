/*
 * Checks which cards `RecordList` shows after its props change, and that a late size report does
 * no harm. Each test renders the rows a and b, renders again with other props, and compares the
 * cards as one text.
 */
import { render, screen } from '@testing-library/react-native'
import { InView } from '@/lib/records'
import { RecordList } from './record-list'
import { Text } from '../text'

type Shown = { ids: string; filterKey?: string; loading?: boolean; seen?: boolean; columns?: 2 }

/**
 * Each letter of `ids` becomes a row with that id: 'ab' gives two rows.
 */
const list = ({ ids, loading, seen = true, ...props }: Shown) => (
  <InView value={seen}>
    <RecordList
      {...props}
      list={{ rows: [...ids].map((id) => ({ id })), loading }}
      empty={null}
      card={({ id }) => <Text testID="card">{id}</Text>}
    />
  </InView>
)

/**
 * Sorted, so the result tells which cards exist but not their order on the screen.
 */
const cards = () =>
  screen
    .queryAllByTestId('card')
    .map((card) => card.props.children)
    .sort()
    .join('')

test.each<[string, Shown, string]>([
  ['another filter waits for its answer', { ids: '', filterKey: 'b', loading: true }, 'ab'],
  ['its answer is there', { ids: 'b', filterKey: 'b' }, 'b'],
  ['its read has failed', { ids: '', filterKey: 'b' }, ''],
  ['the same filter is read for another record', { ids: '', loading: true }, ''],
  ['the screen is hidden', { ids: 'abc', seen: false }, 'ab'],
  ['two columns end with a single card', { ids: 'abc', columns: 2 }, 'abc'],
])('the cards when %s', async (_, next, expected) => {
  await render(list({ ids: 'ab' }))
  await screen.rerender(list(next))
  expect(cards()).toBe(expected)
})

test('a card that reports its size after it has left the list causes no error', async () => {
  await render(list({ ids: 'ab' }))
  const cells = screen.getAllByTestId('card').map((card) => card.parent!.parent!)
  // Taken before the second render, because the cell of row b can't be found afterwards.
  const tell = cells.find(({ props }) => props.index === 1)!.props.onLayout
  await screen.rerender(list({ ids: 'a' }))
  tell({ nativeEvent: { layout: { x: 0, y: 0, width: 100, height: 50 } } })
  expect(cards()).toBe('a')
})
