/*
 * Drives the real card and its hook by pressing buttons, with the update service mocked and time
 * faked. Each test prepares the service's next answer, presses a button, lets the promises settle
 * and reads the texts on the screen. Stored flags outlive a card, so they are removed before each
 * test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { keyValue } from '@/platform/key-value'
import { checkForUpdate, downloadUpdate } from '@/platform/updates'
import { OtaContext } from './ota-context'
import { UpdateChecker } from './update-checker'

// The running id must differ from the one downloaded below, or the reopened card would take that
// update as applied and drop its flags.
jest.mock('@/platform/updates', () => ({
  runningUpdate: { id: 'running-update', runtimeVersion: null, channel: null },
  checkForUpdate: jest.fn(),
  downloadUpdate: jest.fn(),
}))
jest.mock('@/platform/haptics', () => ({ lightTap: () => {} }))
jest.mock('@/lib/log', () => ({ dlog: () => {} }))

const check = jest.mocked(checkForUpdate)
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }))
/**
 * The async form also lets promise callbacks run, so `pass(0)` brings an answer to the screen
 * without moving the clock.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

const card = (state: Partial<{ appReady: boolean; backgroundUpdateReady: boolean }> = {}) => (
  <OtaContext
    value={{ bootDecision: 'normal', appReady: true, backgroundUpdateReady: false, ...state }}
  >
    <UpdateChecker />
  </OtaContext>
)
const open = async () => {
  const { rerender } = await render(card())
  await pass(0)
  return rerender
}

beforeEach(async () => {
  jest.useFakeTimers()
  check.mockReset()
  await keyValue.removeItem('update_ready_for_next_launch')
  await keyValue.removeItem('pending_update_id')
})
afterEach(() => jest.useRealTimers())

test('a downloaded update waits for the next start, and a card that is opened again still says so', async () => {
  await open()
  check.mockResolvedValueOnce(true)
  await press('البحث عن تحديث')
  await pass(0)
  jest.mocked(downloadUpdate).mockResolvedValueOnce('12345678-9abc')
  await press('تنزيل التحديث')
  await pass(0)
  expect(screen.getByText('تم تحميل التحديث بنجاح!')).toBeVisible()
  expect(screen.getByText('12345678')).toBeVisible()
  await press('حسناً')
  expect(screen.getByText('سيتم تطبيق التحديث عند إعادة فتح التطبيق')).toBeVisible()

  // Unmounting loses the hook's state, so the second card can know of the update only from the
  // store. The acknowledgement isn't stored, so its button is back.
  await screen.unmount()
  await open()
  expect(screen.getByText('12345678')).toBeVisible()
  expect(screen.getByRole('button', { name: 'حسناً' })).toBeVisible()
})

test('each failure says what can be done, and its button only leads back to the search', async () => {
  await open()
  const search = async () => {
    await press('البحث عن تحديث')
    await pass(0)
  }
  // The first two texts match the pattern for another build, whatever their case; '500' doesn't
  // and gets the general message.
  const cases: [string, string][] = [
    ['No compatible update', /متجر التطبيقات/.source],
    ['RuntimeVersion mismatch', /متجر التطبيقات/.source],
    ['500', 'تعذّر البحث عن تحديث، حاول لاحقاً'],
  ]
  for (const [failure, shown] of cases) {
    check.mockRejectedValueOnce(new Error(failure))
    await search()
    expect(screen.getByText(new RegExp(shown))).toBeVisible()
    await press('إعادة المحاولة')
  }

  // This promise never settles, so only the limit of 30,000 ms can end the search: 29,900 is still
  // too early, 100 more is enough.
  check.mockReturnValueOnce(new Promise(() => {}))
  await search()
  await pass(29_900)
  expect(screen.getByText('جاري البحث عن تحديث...')).toBeVisible()
  await pass(100)
  expect(screen.getByText(/استغرق وقتاً طويلاً/)).toBeVisible()
  // Three failed searches and the one that took too long.
  expect(check).toHaveBeenCalledTimes(4)
})

test('an update fetched in the background shows once the card has nothing else to say', async () => {
  const rerender = await open()
  check.mockResolvedValueOnce(false)
  await press('البحث عن تحديث')
  await pass(0)
  // The flag arrives while the "no update" line shows. That line keeps its 4000 ms, then the card
  // turns idle and the waiting update appears.
  await rerender(card({ backgroundUpdateReady: true }))
  expect(screen.getByText('أنت تستخدم آخر إصدار')).toBeVisible()
  await pass(4000)
  expect(screen.getByText('تم تحميل التحديث بنجاح!')).toBeVisible()
})

test('no update can be searched for before the app is ready', async () => {
  await render(card({ appReady: false }))
  await pass(0)
  expect(screen.getByRole('button', { name: 'البحث عن تحديث' })).toBeDisabled()
})
