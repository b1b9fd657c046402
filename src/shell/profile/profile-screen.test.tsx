/*
 * Renders the whole profile screen with a mocked session, server and dialogs, and checks how an
 * account is deleted and what is left in support mode. The tests steer the screen through
 * `mockPerson`, which the mocked hooks read at each render. Changes to it last, so the support
 * mode test comes after the deletion test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { apiPost } from '@/lib/api'
import type { Role } from '@/lib/roles'
import { platformAlert, platformConfirm } from '@/ui/sheets/dialogs'
import { ProfileScreen } from './profile-screen'

/**
 * Jest lifts `jest.mock` above this line and lets its factories refer to outside variables only if
 * their names begin with `mock`.
 */
const mockPerson = { role: 'employee' as Role, isSupportMode: false, signOut: jest.fn() }

jest.mock('@/lib/session', () => ({
  useAuth: () => ({
    ...mockPerson,
    profile: { full_name: 'سعد', email: 'saad@tarvio.test', role: mockPerson.role },
    refreshProfile: async () => {},
  }),
}))
jest.mock('@/lib/support-mode', () => ({ useSupportMode: () => mockPerson }))
jest.mock('@/lib/api', () => ({ apiPost: jest.fn(async () => ({})), isQueued: () => false }))
// There is no `getSupabase` in this empty module, so calling it throws. For a farm manager
// `endingOf` catches that and answers 'subscription', which the first test relies on.
jest.mock('@/lib/supabase', () => ({}))
jest.mock('@/lib/uploads', () => ({}))
// The real `useWrite` is kept, so the path from a thrown error to the message on the screen is
// tested too.
jest.mock('@/lib/records', () => ({
  useWrite: jest.requireActual('@/lib/records/use-write').useWrite,
}))
jest.mock('@/ui/sheets/dialogs', () => ({ platformAlert: jest.fn(), platformConfirm: jest.fn() }))
jest.mock('@/ui/keyboard', () => ({
  KeyboardAwareScrollView: jest.requireActual('react-native').ScrollView,
}))

const confirmDeletion = async () => {
  await fireEvent.press(screen.getByRole('button', { name: /حذف الحساب/ }))
  // The mocked dialog asks nobody. Its third argument is what a press on the confirm button would
  // call.
  const [, message, confirm] = jest.mocked(platformConfirm).mock.lastCall!
  // The callback returns nothing to wait for, so the asynchronous `act` lets the request and its
  // state updates settle.
  await act(async () => confirm())
  return message
}

test('an account is deleted by the path for its role, and stays signed in when that fails', async () => {
  await render(<ProfileScreen />)
  // Only the next call fails; the second attempt below gets the normal empty answer.
  jest.mocked(apiPost).mockRejectedValueOnce(new Error('لا يوجد اتصال بالإنترنت'))
  await confirmDeletion()
  expect(platformAlert).toHaveBeenLastCalledWith('خطأ', 'لا يوجد اتصال بالإنترنت')
  expect(mockPerson.signOut).not.toHaveBeenCalled()

  await confirmDeletion()
  expect(apiPost).toHaveBeenLastCalledWith('/users/delete-self', {}, { queue: false })
  expect(mockPerson.signOut).toHaveBeenCalledWith({
    source: 'user_action',
    reason: 'account_deletion_request',
  })

  mockPerson.role = 'farm_manager'
  // Changing the object does not render anything by itself.
  await screen.rerender(<ProfileScreen />)
  // Of the three warnings, only the one for 'subscription' mentions the subscribed company.
  expect(await confirmDeletion()).toMatch(/^تنبيه:.*الشركة المشتركة.*هل تريد المتابعة؟$/)
  expect(apiPost).toHaveBeenLastCalledWith('/subscriptions/request-deletion', {}, { queue: false })
})

test('in support mode the profile is for reading', async () => {
  mockPerson.isSupportMode = true
  await render(<ProfileScreen />)
  const names = screen.getAllByRole('button').map((button) => button.props.accessibilityLabel)
  // The exact list also proves what is absent: no button for the picture, the name, the password
  // or the deletion.
  expect(names).toEqual(['رجوع', 'سياسة الخصوصية', 'تسجيل الخروج'])
})
