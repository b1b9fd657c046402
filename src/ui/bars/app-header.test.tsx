/*
 * Tests what the header shows for the product name and for a page title, and how initials are made
 * from a name. Router, session and safe area are mocked, so no real navigation or sign-in is
 * needed.
 */
import { render, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { AppHeader } from './app-header'
import { initialsOf } from '../avatar'

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
)
jest.mock('expo-router', () => ({ router: {} }))
jest.mock('@/lib/session', () => ({
  useAuth: () => ({ profile: { full_name: 'أحمد علي' }, role: 'engineer' }),
}))

test('the product name shows as the logo, any other title with the role under it', async () => {
  // A count of 100 is over what the badge spells out, so '99+' shows.
  const view = await render(<AppHeader notificationCount={100} onMenuPress={() => {}} />)
  expect(screen.getByLabelText('ترفيو')).toBeTruthy()
  expect(screen.queryByText('مدير مزرعة')).toBeNull()
  expect(screen.getByText('99+')).toBeTruthy()
  expect(screen.getByLabelText('القائمة')).toBeTruthy()
  expect(screen.getByLabelText('الملف الشخصي')).toBeTruthy()

  await view.rerender(
    <AppHeader title="المزارع" showBack onMenuPress={() => {}} rightAction={<Text>إضافة</Text>} />,
  )
  expect(screen.getByText('مدير مزرعة')).toBeTruthy()
  // The full list is compared: with `showBack`, neither the menu nor the profile button may
  // remain.
  expect(screen.getAllByRole('button').map((button) => button.props.accessibilityLabel)).toEqual([
    'رجوع',
  ])
  expect(screen.getByText('إضافة')).toBeTruthy()
})

// Two spaces leave an empty second piece, so only one initial comes out. Spaces alone count as a
// name and give an empty text, not '?'.
test.each([
  ['أحمد علي حسن', 'أع'],
  ['sami khan', 'SK'],
  ['سامي', 'س'],
  ['سامي  خان', 'س'],
  ['   ', ''],
  ['', '?'],
  [undefined, '?'],
])('the initials of %j are %j', (name, initials) => {
  expect(initialsOf(name)).toBe(initials)
})
