/*
 * Checks how runtime errors reach the banner and the runtime's own handler, and when a returning
 * connection triggers a reload. The platform modules are mocked, so the tests play the part of the
 * phone: they call the registered handlers themselves and set the network state by hand.
 */
import { act, renderHook } from '@testing-library/react-native'
import { interceptErrors, watchUnhandledRejections } from '@/platform/runtime-errors'
import { subscribeToGlobalErrors } from '@/ui/states/global-errors'
import { setNetwork } from '../../../testing/phone/platform/network'
import { useErrorReports } from './error-reports'
import { useNetworkRecovery } from './network-recovery'

jest.mock('@/platform/network', () => jest.requireActual('../../../testing/phone/platform/network'))
jest.mock('@/platform/runtime-errors', () => ({
  interceptErrors: jest.fn(() => () => {}),
  watchUnhandledRejections: jest.fn(() => () => {}),
}))
jest.mock('@/lib/log', () => ({ dlog: () => {}, flushRemoteLogs: async () => {} }))

test('errors show in the banner; only a third fatal one in quick succession ends the app', async () => {
  jest.useFakeTimers()
  const told: string[] = []
  const runtimeHandler = jest.fn()
  subscribeToGlobalErrors((message) => told.push(message))
  await renderHook(useErrorReports)
  // The hook passed its callbacks to the mocked functions, so they can be taken from the last call
  // and used directly.
  const [report] = jest.mocked(interceptErrors).mock.lastCall!
  const [reject] = jest.mocked(watchUnhandledRejections).mock.lastCall!

  const fatal = (text: string) => report(new Error(text), true, runtimeHandler)
  fatal('first')
  fatal('second')
  // The pause ends the first series at two fatal errors. The next two make a new series of two,
  // and 'fifth' is its third, which reaches the runtime handler.
  jest.advanceTimersByTime(10_001)
  fatal('third, of a new series')
  fatal('fourth')
  expect(runtimeHandler).not.toHaveBeenCalled()
  fatal('fifth')
  expect(runtimeHandler).toHaveBeenCalledTimes(1)
  report('in passing', false, runtimeHandler)
  expect(runtimeHandler).toHaveBeenCalledTimes(2)

  // Thrown values needn't be errors: a number shows as its text, an empty object as the general
  // message.
  reject(404)
  report({}, true, runtimeHandler)
  expect(told.slice(-3)).toEqual(['in passing', '404', 'حدث خطأ غير متوقع'])
  jest.useRealTimers()
})

test('everything reloads once when a lost connection is back, and not at the start', async () => {
  const reload = jest.fn()
  setNetwork({ connected: true, reachable: true })
  await renderHook(() => useNetworkRecovery(reload))
  expect(reload).not.toHaveBeenCalled()
  await act(async () => {
    // Four changes in a row, but only one full return of the connection.
    setNetwork({ connected: true, reachable: false })
    setNetwork({ connected: false, reachable: null })
    setNetwork({ connected: true, reachable: null })
    setNetwork({ connected: true, reachable: true })
  })
  expect(reload).toHaveBeenCalledTimes(1)
})
