/*
 * Checks the farm cards as a person meets them: phase progress, contract dates, and the buttons on
 * offer. Each test renders a card through `show`, which also moves the fake clock so that mocked
 * answers can arrive, and unmounts it before rendering the next one.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native'
import type { ReactElement } from 'react'
import type { ListedFarm } from '@/features/farm-records'
import { setCurrentUser } from '@/lib/account'
import { apiGet } from '@/lib/api'
import { RecordsProvider } from '@/lib/records'
import { FarmCard, MyFarmCard } from './farm-cards'

jest.mock('@/lib/api')
jest.useFakeTimers()

/**
 * The cast lets a test name only the fields it is about; the rest are undefined, including
 * `flow_type`, which makes the farm a managed one.
 */
const farm = (changes: Partial<ListedFarm>) =>
  ({
    id: 'f1',
    name: 'مزرعة الوفاء',
    farm_code: 'FM-009',
    status: 'active',
    project_count: 2,
    ...changes,
  }) as ListedFarm

/**
 * One mock serves for opening and archiving alike. No test before the last presses anything, so
 * its count there starts from zero.
 */
const press = jest.fn()
const staffCard = (changes: Partial<ListedFarm>, canManage = true) => (
  <FarmCard farm={farm(changes)} canManage={canManage} onPress={press} archive={press} />
)

async function show(card: ReactElement) {
  await render(<RecordsProvider>{card}</RecordsProvider>)
  // Long enough for an answer, or for its failure.
  await act(() => jest.advanceTimersByTimeAsync(20))
}
beforeAll(() => setCurrentUser('u1'))

/**
 * The body of a card has no label of its own and is listed as 'مزرعة', after the header's buttons.
 */
const buttons = () =>
  screen.queryAllByRole('button').map(({ props }) => props.accessibilityLabel ?? 'مزرعة')

test('progress is the average of the phases, and is unknown when they could not be read', async () => {
  const established = staffCard({ flow_type: 'establish' })
  jest.mocked(apiGet).mockRejectedValueOnce(new Error('لا يوجد اتصال بالإنترنت'))
  await show(established)
  // The farm has 2 projects, so this dash cannot come from the footer; it stands for the unknown
  // progress.
  expect(screen.getByText('—')).toBeTruthy()
  expect(screen.queryByText(/%/)).toBeNull()
  await screen.unmount()

  // The average is (100 + 51 + 0) / 3 = 50.3, shown as 50%. A percentage may arrive as a string, a
  // missing one counts as 0, and the first phase counts as complete by its 100 although its status
  // is 'pending'.
  jest
    .mocked(apiGet)
    .mockResolvedValueOnce([
      { title: 'سياج المزرعة', completion_pct: 100, status: 'pending' },
      { title: 'الطرقات', completion_pct: '51', status: 'in_progress' },
      { title: 'منزل' },
    ])
  await show(established)
  expect(await screen.findByText('1 من 3 مرحلة مكتملة')).toBeTruthy()
  expect(screen.getAllByText(/%/).map(({ props }) => props.children)).toEqual([
    '50%',
    '100%',
    '51%',
    '0%',
  ])
})

test('staff see the end of a contract even if its beginning is missing', async () => {
  const ending = { management_end_date: '2026-12-31' }
  await show(staffCard(ending))
  expect(screen.getByText('نهاية العقد: 31/12/2026')).toBeTruthy()
  await screen.unmount()
  // The person's own card hangs its dates on the start, which is missing here, so the same farm
  // shows no end.
  await show(<MyFarmCard farm={farm(ending)} onPress={press} archive={press} />)
  expect(screen.queryByText(/نهاية العقد/)).toBeNull()
})

test('a card offers what the person may do with its farm, and opens it wherever it is pressed', async () => {
  await show(staffCard({}))
  expect(buttons()).toEqual(['تعديل مزرعة الوفاء', 'أرشفة مزرعة الوفاء', 'مزرعة'])
  // One text lies in the badges and the other in the body; both must open the farm.
  for (const place of ['نشطة', 'مزرعة الوفاء']) await userEvent.press(screen.getByText(place))
  expect(press).toHaveBeenCalledTimes(2)
  await screen.unmount()
  await show(staffCard({}, false))
  expect(buttons()).toEqual(['مزرعة'])
  await screen.unmount()
  // `canManage` is true here by default, so it is the waiting alone that takes away every button.
  await show(staffCard({ waiting: 'creation' }))
  expect(buttons()).toEqual([])
})
