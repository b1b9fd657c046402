import { act, renderHook } from '@testing-library/react-native'
import { currentAccount, setCurrentUser } from '@/lib/account'
import { SupportModeProvider, useSupportMode, type SupportSession } from './support-mode'

const mockOperator = { isAuthenticated: true, setProfileOverride: jest.fn() }
const mockApi = { token: null as string | null, posts: [] as unknown[], fail: () => {} }

jest.mock('@/lib/session', () => ({ useAuth: () => mockOperator }))
jest.mock('@/lib/api', () => ({
  setSupportToken: (token: string | null) => {
    mockApi.token = token
  },
  apiPost: (path: string, body: unknown) => {
    mockApi.posts.push({ path, body, token: mockApi.token })
    return new Promise<void>((_, reject) => {
      mockApi.fail = () => reject(new Error('no connection'))
    })
  },
}))

const companyOf = (name: string): SupportSession => ({
  subscriptionId: `company-${name}`,
  targetUser: { id: name, full_name: name, role: 'farm_manager' },
  supportToken: `token-${name}`,
})

test('support mode lasts until the operator leaves the account or signs out', async () => {
  setCurrentUser('operator')
  const { result, rerender } = await renderHook(useSupportMode, { wrapper: SupportModeProvider })
  const outside = {
    isSupportMode: false,
    targetUser: null,
    supportToken: null,
    subscriptionId: null,
  }
  expect(result.current).toMatchObject(outside)

  await act(async () => result.current.enterSupportMode(companyOf('amal')))
  expect(result.current).toMatchObject({ isSupportMode: true, ...companyOf('amal') })
  expect(mockApi.token).toBe('token-amal')
  expect(currentAccount()).toBe('operator@company-amal')
  expect(mockOperator.setProfileOverride).toHaveBeenLastCalledWith({
    role: 'farm_manager',
    subscription_id: 'company-amal',
    custom_modules: null,
  })

  // Leaving is sent under the operator's own rights. Its late answer doesn't close the next account.
  await act(async () => void result.current.exitSupportMode())
  expect(mockApi.posts).toEqual([
    {
      path: '/subscriptions/company-amal/end-support',
      body: { target_user_id: 'amal' },
      token: null,
    },
  ])
  expect(currentAccount()).toBe('operator')
  expect(result.current.isSupportMode).toBe(true)
  await act(async () => result.current.enterSupportMode(companyOf('badr')))
  await act(async () => mockApi.fail())
  expect(result.current).toMatchObject(companyOf('badr'))
  expect(mockApi.token).toBe('token-badr')

  await act(async () => void result.current.exitSupportMode())
  await act(async () => mockApi.fail())
  expect(result.current).toMatchObject(outside)

  await act(async () => result.current.enterSupportMode(companyOf('amal')))
  mockOperator.isAuthenticated = false
  await rerender(undefined)
  expect(result.current).toMatchObject(outside)
})
