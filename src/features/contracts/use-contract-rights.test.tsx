/*
 * Checks the rights useContractRights gives to several roles, in and out of support mode.
 */
import { renderHook } from '@testing-library/react-native'
import { useContractRights } from './use-contract-rights'

/**
 * One object answers both mocked hooks. Jest lifts mock calls above the imports and accepts
 * outside variables in them if their names start with 'mock'.
 */
const mockPerson = { role: '', isSupportMode: false }
jest.mock('@/lib/session', () => ({ useAuth: () => mockPerson }))
jest.mock('@/lib/support-mode', () => ({ useSupportMode: () => mockPerson }))

test.each([
  ['contracts_officer', false, true, ['تأكيد التوقيع', 'إلغاء'], ['draft', 'active']],
  ['investor', false, false, ['توقيع العقد'], ['active']],
  ['farm_manager', true, false, [], []],
  ['client', true, false, [], []],
])(
  'what a %s may do with a contract, in support mode: %s',
  async (role, isSupportMode, canMutate, steps, uploads) => {
    // Changes the shared object in place, because the mocks keep returning that same object.
    Object.assign(mockPerson, { role, isSupportMode })
    const rights = (await renderHook(useContractRights)).result.current
    expect(rights.canMutate).toBe(canMutate)
    expect(rights.transitionsFrom('pending_signature').map(({ label }) => label)).toEqual(steps)
    expect(['draft', 'active'].filter(rights.mayUploadTo)).toEqual(uploads)
  },
)
