/*
 * Checks how log rows and waiting e-mails are grouped into campaigns, and which texts pass as
 * addresses. `buildCampaigns` gets its rows directly. `readCampaigns` goes through a real Supabase
 * client whose fetch is replaced by `mockFetch`, so its filters, order and paging take effect on
 * the rows in `mockTables`. A test must fill those tables before it reads.
 */
import { createClient } from '@supabase/supabase-js'
import { buildCampaigns, type LogRow, readCampaigns } from './campaigns'
import { isValidEmail } from './recipients'

const mockTables: Record<string, object[]> = {}

/** Answers as a table does, for rows that are stored newest first. */
async function mockFetch(address: unknown) {
  const { pathname, searchParams: asked } = new URL(String(address))
  let rows = mockTables[pathname.split('/').at(-1)!] as LogRow[]
  // Every bound that is not `gte.` is cut as if it were `lt.`, so other operators need a branch
  // here. Plain string comparison is enough, because all times share one ISO format.
  for (const bound of asked.getAll('sent_at'))
    rows = rows.filter(({ sent_at }) =>
      bound.startsWith('gte.') ? sent_at! >= bound.slice(4) : sent_at! < bound.slice(3),
    )
  // Reverses a copy, since reversing in place would turn the stored table round for the next
  // request.
  if (asked.get('order')?.startsWith('sent_at.asc')) rows = [...rows].reverse()
  const offset = Number(asked.get('offset'))
  // A request without a limit gets no rows, because `Number(null)` is 0.
  return Response.json(rows.slice(offset, offset + Number(asked.get('limit'))))
}
const mockClient = createClient('http://project.test', 'key', {
  accessToken: async () => 'token',
  global: { fetch: mockFetch },
  realtime: { transport: class {} as never },
})
// Jest lifts this call above the imports and lets the factory use outer names only if they begin
// with `mock`. The client is read inside `getSupabase`, so it exists by the time of the call.
jest.mock('@/lib/supabase', () => ({ getSupabase: () => mockClient }))

let lastId = 0
/**
 * Leaving out `error` makes a sent row. An empty string makes a bounced row whose `error_message`
 * is null, which is how a failure without a reason is tested.
 */
const log = (subject: string, time: string | null, error?: string): LogRow => ({
  id: String(++lastId),
  subject,
  status: error === undefined ? 'sent' : 'bounced',
  error_message: error || null,
  sent_at: time && `2026-03-01T${time}:00.000Z`,
})
const waiting = (subject: string, time: string) => ({
  id: String(++lastId),
  subject,
  created_at: `2026-03-01T${time}:00.000Z`,
})

test('a campaign is one subject within one hour, with its newest error', () => {
  const campaigns = buildCampaigns(
    [
      log('أ', '10:30', ''),
      log('أ', '10:20', 'newer'),
      log('ب', '10:15'),
      log('أ', '10:10', 'older'),
      log('أ', '09:59'),
      log('بلا وقت', null),
    ],
    [waiting('ج', '11:00'), waiting('أ', '10:45')],
  )
  // The subject of 10:30 has three bounces and one waiting e-mail, hence a total of 4. Its newest
  // bounce has no message, so the one from 10:20 is expected. The row at 09:59 falls in another
  // hour and stands alone.
  expect(campaigns).toMatchObject([
    { subject: 'بلا وقت', sent: 1 },
    { subject: 'ج', pending: 1, total: 1 },
    { refAt: '2026-03-01T10:30:00.000Z', failed: 3, pending: 1, total: 4, lastError: 'newer' },
    { subject: 'ب', sent: 1, lastError: null },
    { subject: 'أ', sent: 1, total: 1 },
  ])
})

test('the history counts all e-mails of a large campaign', async () => {
  const many = <Row>(count: number, row: () => Row) => Array.from({ length: count }, row)
  mockTables.pending_emails = many(1100, () => waiting('جارية', '12:00'))
  // The large campaign has 1160 + 1 + 39 = 1200 rows, of which 40 failed. The array match also
  // checks length, so the campaign of 09:00 must be absent from the result.
  mockTables.email_logs = [
    log('جارية', '12:01'),
    ...many(1160, () => log('كبيرة', '10:30')),
    log('كبيرة', '10:02', 'newest'),
    ...many(39, () => log('كبيرة', '10:01', 'full')),
    log('قديمة', '09:00'),
  ]
  expect(await readCampaigns()).toMatchObject([
    { subject: 'جارية', sent: 1, pending: 1100 },
    { subject: 'كبيرة', total: 1200, failed: 40, lastError: 'newest' },
  ])
})

// The last two cases fail because the first and last characters of the domain are cut off before
// the search for a dot: `.test` leaves `tes`, and `farm.` leaves `arm`.
test.each([
  [' name@farm.test ', true],
  ['a@b.c', true],
  ['na me@farm.test', false],
  ['farm.test', false],
  ['@farm.test', false],
  ['a@b@farm.test', false],
  ['name@.test', false],
  ['name@farm.', false],
])('"%s" is an address: %s', (text, isValid) => {
  expect(isValidEmail(text)).toBe(isValid)
})
