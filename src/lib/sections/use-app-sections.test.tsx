import { act, renderHook } from '@testing-library/react-native'
import { setCurrentUser } from '../account'
import { apiGet, apiPatch } from '../api'
import { invalidateAllSections } from './invalidation'
import { useAppSections } from './use-app-sections'

jest.mock('expo-router', () => ({
  useFocusEffect: (run: () => void) => jest.requireActual('react').useEffect(run, [run]),
}))
jest.mock('../log', () => ({ dlog: () => {} }))
jest.mock('../api', () => ({
  apiGet: jest.fn(),
  apiPatch: jest.fn(),
  isQueued: (answer: object) => '_offlineQueued' in answer,
}))

type Answer = { resolve: (value: unknown) => void; reject: (failure: Error) => void }

/** The loads under way, which the test answers one by one. */
const loads: (Answer & { path: string })[] = []

beforeEach(() => {
  setCurrentUser('amal')
  loads.length = 0
  jest.mocked(apiGet).mockImplementation(
    (path) =>
      new Promise((resolve, reject) => {
        loads.push({ path, resolve: resolve as Answer['resolve'], reject })
      }),
  )
})

const section = (id: string, title = id) => ({ id, title, is_visible: true, position: 1 })
const answer = (...sections: object[]) => act(async () => loads.shift()!.resolve(sections))
const fail = () => act(async () => loads.shift()!.reject(new Error('API error 500')))

const open = async (initialProps = 'farms') => {
  const { result, rerender } = await renderHook((page: string) => useAppSections(page), {
    initialProps,
  })
  const titles = () => result.current.sections.map(({ title }) => title)
  return { result, rerender, titles }
}

test('another page empties the list at once, and an answer for the former page is dropped', async () => {
  const { result, rerender, titles } = await open()
  await answer(section('old'))
  expect(titles()).toEqual(['old'])

  await act(async () => invalidateAllSections())
  await rerender('settings')
  expect(titles()).toEqual([])
  expect(result.current.loading).toBe(true)
  expect(loads.map(({ path }) => path)).toEqual(['/sections?page=farms', '/sections?page=settings'])

  await answer(section('late'))
  expect(titles()).toEqual([])
  await answer(section('new'))
  expect(titles()).toEqual(['new'])
})

test('only a first load that fails is an error; a failed reload keeps the list', async () => {
  const { result, titles } = await open()
  await fail()
  expect(result.current).toMatchObject({ sections: [], loading: false, error: 'API error 500' })

  await act(async () => void result.current.refresh())
  await answer(section('a'))
  await act(async () => void result.current.refresh())
  expect(result.current.loading).toBe(false)
  await fail()
  expect(titles()).toEqual(['a'])
  expect(result.current.error).toBeNull()
})

test('a change shows at once, and a load that began before it is followed by another', async () => {
  const { result, titles } = await open()
  await answer(section('a'), section('b'))
  await act(async () => void result.current.refresh())

  jest.mocked(apiPatch).mockResolvedValueOnce(section('a', 'renamed'))
  await act(async () => void (await result.current.updateSection('a', { title: 'renamed' })))
  expect(titles()).toEqual(['renamed', 'b'])

  await answer(section('a'), section('b'))
  await answer(section('a', 'renamed'), section('b'))
  expect(titles()).toEqual(['renamed', 'b'])
  expect(loads).toEqual([])

  jest.mocked(apiPatch).mockResolvedValueOnce({ _offlineQueued: true })
  await act(async () => void (await result.current.toggleVisibility('b', false)))
  expect(result.current.sections[1]).toMatchObject({ title: 'b', is_visible: false })
  await fail()
  expect(result.current.sections[1]).toMatchObject({ is_visible: false })
})
