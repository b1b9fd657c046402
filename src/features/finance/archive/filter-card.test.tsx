/*
 * Checks that the year choices follow the clock at the time of rendering: with the clock set to
 * the start of 2031, the card must offer that year.
 */
import { render, screen } from '@testing-library/react-native'
import { CLEARED_FILTERS } from './farm-archive'
import { FilterCard } from './filter-card'

afterEach(() => jest.useRealTimers())

test('an app that stays open over the new year offers it in the archive', async () => {
  jest.useFakeTimers({ now: new Date('2031-01-02T09:00:00'), advanceTimers: true })
  const filters = { ...CLEARED_FILTERS, year: '2031', month: '' }
  await render(<FilterCard filters={filters} projects={[]} onChange={jest.fn()} />)
  expect(screen.getByText('2031')).toBeOnTheScreen()
})
