import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { setCurrentUser } from '@/lib/account'
import {
  deleteMutation,
  enqueueMutation,
  getPendingMutations,
  updateMutationStatus,
} from '@/lib/offline/store'
import { announceSync } from '@/lib/offline/sync-state'
import { SyncStatusProvider } from '@/lib/offline/sync-status'
import { platformAlert } from '@/ui/dialogs'
import { setNetwork } from '../../../testing/platform/network'
import { OfflineBanner } from './offline-banner'
import { SyncStatusBar } from './sync-status-bar'

jest.mock('@/platform/database', () => jest.requireActual('../../../testing/platform/database'))
jest.mock('@/platform/network', () => jest.requireActual('../../../testing/platform/network'))
jest.mock('@/lib/log', () => ({ dlog: () => {} }))
jest.mock('@/ui/dialogs', () => ({ platformAlert: jest.fn() }))

const online = { connected: true, reachable: true }
const unreachable = { connected: true, reachable: false }
const offline = { connected: false, reachable: false }

const shows = (text: string | RegExp) => waitFor(() => expect(screen.getByText(text)).toBeTruthy())
const hides = (text: string | RegExp) => waitFor(() => expect(screen.queryByText(text)).toBeNull())

const queue = (id: string) => act(() => enqueueMutation('farms', 'update', id, { name: id }))
const replay = async (work: () => Promise<unknown>) => {
  await act(async () => announceSync({ isSyncing: true }))
  await shows('جارٍ مزامنة البيانات المحفوظة…')
  await act(async () => {
    await work()
    announceSync({ isSyncing: false, lastSyncAt: Date.now() })
  })
}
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

test('the banners say what is lost, what waits, and "done" only when all has arrived', async () => {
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

  await replay(async () => deleteMutation(await first()))
  await hides('جارٍ مزامنة البيانات المحفوظة…')
  expect(screen.queryByText('تمت المزامنة بنجاح')).toBeNull()

  await replay(async () => deleteMutation(await first()))
  await shows('تمت المزامنة بنجاح')
})

test('a refused change tells why, and can be sent again or dropped', async () => {
  await queue('3')
  await act(async () => updateMutationStatus(await first(), 'failed', 'المزرعة مؤرشفة'))
  await shows('⚠ فشل مزامنة 1 عنصر')

  await fireEvent.press(screen.getByRole('button'))
  await waitFor(() => expect(platformAlert).toHaveBeenCalled())
  const [, reason, buttons] = jest.mocked(platformAlert).mock.lastCall!
  expect(reason).toBe('المزرعة مؤرشفة')
  await act(async () => buttons!.find(({ text }) => text === 'إعادة الإرسال')!.onPress!())
  await shows('1 تغيير في الانتظار')
})
