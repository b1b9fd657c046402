/*
 * Runs `useAppSections` against a fixed server answer while entered writes are still waiting, and
 * checks which sections show and in which order. The fake `own-writes` module supplies those
 * writes through `enterWrite`, which each test calls before it renders. Each test signs in a
 * different user.
 */
import { renderHook, waitFor } from '@testing-library/react-native'
import { enterWrite } from '../../../testing/phone/own-writes'
import { setCurrentUser } from '../account'
import { apiGet } from '../api'
import { RecordsProvider } from '../records'
import { useAppSections } from './use-app-sections'

jest.mock('../log', () => ({ dlog: () => {} }))
jest.mock('../api', () => ({ apiGet: jest.fn() }))
jest.mock('@/lib/offline/own-writes', () => jest.requireActual('../../../testing/phone/own-writes'))

test('changes that wait on the phone show, and the page’s own sections stay before the farm’s', async () => {
  setCurrentUser('amal')
  const section = (id: string, page_target: string, position: number) => ({
    id,
    title: id,
    page_target,
    position,
  })
  jest
    .mocked(apiGet)
    .mockResolvedValue([
      section('farm', 'farm_files_7', 0),
      section('a', 'farm_files', 1),
      section('b', 'farm_files', 2),
    ])
  enterWrite('PATCH', '/sections/a', { title: 'renamed' })
  // The reorder puts a at 3, behind b at 2. The farm's section has position 0 and still comes
  // last, because the page's key group goes before the farm's whatever the positions are.
  enterWrite('POST', '/sections/reorder', { items: [{ id: 'a', position: 3 }] })
  const { result } = await renderHook(
    () => useAppSections('farm_files', '7', { includeGlobal: true }),
    { wrapper: RecordsProvider },
  )
  await waitFor(() =>
    expect(result.current.sections.map(({ title }) => title)).toEqual(['b', 'renamed', 'farm']),
  )
})

test('a new section that waits shows only in the editor of its page', async () => {
  setCurrentUser('badr')
  jest.mocked(apiGet).mockResolvedValue([{ id: 'c', title: 'stored', page_target: 'farms' }])
  enterWrite('POST', '/sections', { title: 'new', page_target: 'farms' })
  enterWrite('POST', '/sections', { title: 'elsewhere', page_target: 'home' })
  // Its page matches but its `subscription_id` doesn't, since neither scope names a subscriber, so
  // even the editor's list leaves it out.
  enterWrite('POST', '/sections', { title: 'theirs', page_target: 'farms', subscription_id: 's' })
  const { result } = await renderHook(
    () => [useAppSections('farms'), useAppSections('farms', undefined, { withWaiting: true })],
    { wrapper: RecordsProvider },
  )
  const titles = () => result.current.map(({ sections }) => sections.map(({ title }) => title))
  await waitFor(() => expect(titles()).toEqual([['stored'], ['stored', 'new']]))
})
