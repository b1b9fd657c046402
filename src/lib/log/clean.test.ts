/*
 * Checks what the log's cleaning removes from texts and objects, what it must leave readable, and
 * that its patterns stay fast on long input.
 */
import { cleanValue } from './clean'

/**
 * The last part has over 40 characters but no digit, so the rule for long runs would leave it;
 * only the rule for signed tokens takes the whole.
 */
const JWT = `eyJhbGciOiJIUzI1NiJ9.eyJzdWIiOiI0MiJ9.${'x'.repeat(43)}`

test.each([
  ['No account for salem@tarvio.test yet', 'No account for [removed] yet'],
  ['/users?search=salem%40tarvio.test&page=2', '/users?search=[removed]&page=2'],
  [
    '/x?access_token=abc123&refresh_token=v1.xyz',
    '/x?access_token=[removed]&refresh_token=[removed]',
  ],
  [`refused: Bearer ${JWT}, again`, 'refused: Bearer [removed], again'],
  [`bad jwt ${JWT}`, 'bad jwt [removed]'],
  [
    'body {"email":"a@b.co","password":"two words"}',
    'body {"email":"[removed]","password":"[removed]"}',
  ],
  ['password: hunter2', 'password: [removed]'],
  [`key ${'a1'.repeat(32)} refused`, 'key [removed] refused'],
])('%s', (text, cleaned) => expect(cleanValue(text)).toBe(cleaned))

// Near misses: `Token:` with a colon is no secret, the record id has 36 characters where 40 are
// needed, and no dotted domain follows the @ of the stack line.
test.each([
  'Invalid Refresh Token: Already Used',
  'Unexpected token < in JSON at position 0',
  '/farms/0b0e7f0a-1c1f-4a51-9d2e-5a3c8e6f7a10/projects?page=1&status=active',
  'load@http://localhost:4600/index.bundle:1:2345 | anonymous (index.android.bundle:1:98)',
  'فشل تحميل البيانات',
])('leaves as it is: %s', (text) => expect(cleanValue(text)).toBe(text))

// `hasToken` stays because booleans are kept under any name; a field's name is itself cleaned as
// text.
test('a value with the name of a secret is removed, at any depth', () => {
  expect(
    cleanValue({
      userId: '42',
      hasToken: true,
      session: [{ refresh_token: 'v1', expires: 12, user: { email: 'x' } }],
      'salem@tarvio.test': 1,
    }),
  ).toEqual({
    userId: '42',
    hasToken: true,
    session: [{ refresh_token: '[removed]', expires: 12, user: { email: '[removed]' } }],
    '[removed]': 1,
  })
})

test('a long text takes no long time and is cut short', () => {
  const start = Date.now()
  cleanValue('ab1.'.repeat(50_000))
  cleanValue('"a-'.repeat(50_000))
  expect(Date.now() - start).toBeLessThan(1000)
  // 800 times the five characters of 'text ' make the 4000 at which a text is cut.
  expect(cleanValue({ page: 'text '.repeat(50_000) })).toEqual({ page: 'text '.repeat(800) })
})
