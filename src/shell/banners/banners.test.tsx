/*
 * Mounts the offline banner and the status bar together under the sync provider and checks what a
 * user reads in them. The tests change the network, the queue and the announced sync state from
 * outside, then wait for the texts to follow. The phone's database and network modules are
 * replaced by test versions, while the queue's own code runs as it is. The sheet of refused writes
 * is reached by pressing the bar, as on the phone.
 */
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react-native'
import { setCurrentUser } from '@/lib/account'
import {
  cacheSet,
  deleteMutation,
  enqueueMutation,
  getPendingMutations,
  updateMutationStatus,
} from '@/lib/offline/store'
import { registerReopen } from '@/lib/offline/reopeners'
import { ownStep } from '@/lib/own-changes'
import { announceSync } from '@/lib/offline/sync-state'
import { SyncStatusProvider } from '@/lib/offline/sync-status'
import { setNetwork } from '../../../testing/phone/platform/network'
import { OfflineBanner } from './offline-banner'
import { SyncStatusBar } from './sync-status-bar'

jest.mock('@/platform/database', () =>
  jest.requireActual('../../../testing/phone/platform/database'),
)
jest.mock('@/platform/network', () => jest.requireActual('../../../testing/phone/platform/network'))
jest.mock('@/lib/log', () => ({ dlog: () => {} }))
jest.mock('@/lib/session', () => ({ useAuth: () => ({}) }))

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`. The object is read at each call of the hook, so a test can change the
 * field later.
 */
const mockSupport = { isSupportMode: false }
jest.mock('@/lib/support-mode', () => ({ useSupportMode: () => mockSupport }))

const online = { connected: true, reachable: true }
/**
 * A network without internet behind it: the banner counts this as a lost connection, while the bar
 * stays quiet.
 */
const unreachable = { connected: true, reachable: false }
const offline = { connected: false, reachable: false }

const shows = (text: string | RegExp) => waitFor(() => expect(screen.getByText(text)).toBeTruthy())
const hides = (text: string | RegExp) => waitFor(() => expect(screen.queryByText(text)).toBeNull())

const archiving = ownStep(['active'], 'archived', { archived: 'مؤرشفة' })
const queue = (id: string) =>
  act(() => enqueueMutation('farms', 'update', id, { name: id, status: archiving }))
/**
 * Waits for the syncing text before the work starts, so that the banners really pass through that
 * state. The work and the end of the sync share one `act`, and so the queue has changed when the
 * end is announced.
 */
const replay = async (work: () => Promise<unknown>) => {
  await act(async () => announceSync({ isSyncing: true }))
  await shows('جارٍ مزامنة البيانات المحفوظة…')
  await act(async () => {
    await work()
    announceSync({ isSyncing: false, lastSyncAt: Date.now() })
  })
}
/**
 * Failed writes aren't among the pending ones, so after each earlier write was refused this is the
 * one just queued.
 */
const first = async () => (await getPendingMutations())[0]!.id

beforeEach(async () => {
  setCurrentUser('amal')
  setNetwork(online)
  await render(
    <SyncStatusProvider>
      <OfflineBanner />
      <SyncStatusBar />
    </SyncStatusProvider>,
  )
})

test('the banners show a lost connection, what waits, and "done" only when everything was sent', async () => {
  await act(async () => setNetwork(unreachable))
  await shows(/^لا يوجد اتصال بالإنترنت/)
  expect(screen.queryByText('غير متصل')).toBeNull()

  await act(async () => setNetwork(offline))
  await shows('غير متصل')
  await queue('1')
  await queue('2')
  await shows('وضع بلا إنترنت — تم حفظ 2 عملية وستُزامَن عند الاتصال')
  await shows('غير متصل — 2 تغيير في الانتظار')

  await act(async () => setNetwork(online))
  await shows('2 تغيير في الانتظار')
  await hides(/^وضع بلا إنترنت/)

  // One of two changes is sent, so the sync ends with one still waiting and must not be called
  // done.
  await replay(async () => deleteMutation(await first()))
  await hides('جارٍ مزامنة البيانات المحفوظة…')
  expect(screen.queryByText('تمت المزامنة بنجاح')).toBeNull()

  await replay(async () => deleteMutation(await first()))
  await shows('تمت المزامنة بنجاح')
})

test('every refused change is listed with its record and reason, and can be sent again', async () => {
  // The name is in the cache only while the writes are queued. The card is found by it after the
  // list was emptied, so it has to be kept with the write.
  await cacheSet('farms', [{ id: '3', name: 'السدر' }])
  for (const [id, reason] of [
    ['3', 'المزرعة مؤرشفة'],
    ['4', 'الاسم مستخدم'],
  ] as const) {
    await queue(id)
    await act(async () => updateMutationStatus(await first(), 'failed', reason))
  }
  // Now no list contains the record.
  await cacheSet('farms', [])
  await fireEvent.press(await screen.findByText('⚠ فشل مزامنة 2 عنصر'))
  await shows('الاسم مستخدم')

  const archived = within(screen.getByLabelText('السدر'))
  expect(archived.getByText('المزرعة مؤرشفة')).toBeTruthy()
  expect(archived.getByText(/^تغيير: مؤرشفة/)).toBeTruthy()
  // No form has noted what was typed.
  expect(archived.getByText('3')).toBeTruthy()
  // Sending again makes the write pending, and the open sheet reads the queue anew and drops its
  // card. The other write stays refused.
  await fireEvent.press(archived.getByRole('button', { name: 'إعادة الإرسال' }))
  await hides('المزرعة مؤرشفة')
  expect(await getPendingMutations()).toMatchObject([{ record_id: '3' }])
})

test.each([false, true])(
  'a refused write opens in its form again, but not in support mode (now: %s)',
  async (viewing) => {
    // Changing this object renders nothing by itself; it has to be set before the cards of the
    // sheet are mounted.
    mockSupport.isSupportMode = viewing
    const open = jest.fn()
    const remove = registerReopen(() => true, open)
    await queue('5')
    await act(async () => updateMutationStatus(await first(), 'failed', 'الاسم مستخدم'))
    await fireEvent.press(await screen.findByText(/^⚠ فشل مزامنة/))
    const forms = () => screen.queryAllByText('تعديل وإعادة الإرسال')
    await waitFor(() => expect(forms()).not.toEqual([]))
    await fireEvent.press(forms()[0]!)
    // Outside support mode the press closes the sheet and takes the buttons with it. In support
    // mode the button is disabled, so the sheet stays.
    await waitFor(() => expect(forms().length > 0).toBe(viewing))
    await act(async () => remove())
    expect(open).toHaveBeenCalledTimes(viewing ? 0 : 1)
  },
)
