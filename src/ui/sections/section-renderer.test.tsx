/*
 * Draws sections through `SectionRenderer` with broken and with ordinary stored content, then
 * checks what appears and which links open. The router, haptics and log are mocked, while the
 * reading of stored fields runs for real.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Linking } from 'react-native'
import { ALL_SECTION_TYPES, type ContentSection } from '@/lib/sections'
import { SectionRenderer } from './section-renderer'

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }))
jest.mock('@/platform/haptics', () => ({ lightTap: () => {} }))
jest.mock('@/lib/log', () => ({ dlog: () => {} }))

const draw = (type: string, content?: unknown, rest: object = {}) =>
  render(
    <SectionRenderer
      section={{ type, title: '', is_visible: true, content, ...rest } as ContentSection}
    />,
  )

test('a section is drawn without an error, whatever is stored in it', async () => {
  // Turning this into text throws, as its `toString` can't be called, so a block that used stored
  // values unchecked would fail here.
  const odd = { toString: 1 }
  const contents = [
    undefined,
    null,
    'text',
    { items: 'none' },
    { items: [null, odd, { value: odd }] },
  ]
  for (const type of ALL_SECTION_TYPES) {
    for (const content of contents) {
      await draw(type, content)
      expect(screen.toJSON()).not.toBeNull()
    }
  }
  // Plain objects inherit `constructor`, so a lookup that accepted inherited names would find
  // something to draw.
  await draw('constructor')
  expect(screen.toJSON()).toBeNull()
  await draw('rich_text', { text: 'hidden' }, { is_visible: false })
  expect(screen.toJSON()).toBeNull()
})

test('a telephone number in a title or a text keeps its groups in order', async () => {
  await draw('notice', { message: 'اتصلوا على 055 123 4567' }, { title: 'الطوارئ: 055 123 4567' })
  expect(screen.getAllByText(/\u202d055 123 4567\u202c/)).toHaveLength(2)
})

test('answers open and close one by one', async () => {
  const items = ['a', 'b', 'c'].map((name) => ({ question: `${name}?`, answer: `${name}!` }))
  await draw('faq', { items })
  expect(screen.queryByText(/!/)).toBeNull()
  // Opens b, then a, then closes b: a must stay open, so the answers can't share one open state.
  await fireEvent.press(screen.getByRole('button', { name: /b/ }))
  await fireEvent.press(screen.getByRole('button', { name: /a/ }))
  expect(screen.getAllByText(/!/)).toHaveLength(2)
  await fireEvent.press(screen.getByRole('button', { name: /b/ }))
  expect(screen.getByText('a!')).toBeVisible()
  expect(screen.queryByText('b!')).toBeNull()
})

test('contacts open with links that the app builds, and a stored route never leaves the app', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true)
  await draw('contact_info', {
    phone: '+966 55-123',
    whatsapp: '+٩٦٦ ۵۵',
    email: 'a@b.test?cc=all@b.test',
    website: 'https://b.test',
    address: 'here',
  })
  for (const link of screen.getAllByRole('link')) await fireEvent.press(link)
  // The telephone links keep only digits and a leading plus, with Arabic digits turned into Latin
  // ones. In the e-mail, `?` and `=` are escaped, so stored text can't add a copy address. The
  // postal address opens nothing.
  expect(open.mock.calls.flat()).toEqual([
    'tel:+96655123',
    'https://wa.me/96655',
    'mailto:a@b.test%3Fcc%3Dall@b.test',
    'https://b.test',
  ])

  await draw('quick_actions', {
    items: [{ route: '(app)/farms' }, { route: 'https://b.test' }, {}],
  })
  // The item without a route pushes nothing, and the web address becomes a path within the app.
  for (const link of screen.getAllByRole('link')) await fireEvent.press(link)
  expect(jest.mocked(router.push).mock.calls.flat()).toEqual(['/(app)/farms', '/https://b.test'])
})
