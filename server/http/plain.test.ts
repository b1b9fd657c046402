/*
 * Puts the same requests to the local server, once with its extras and once with `PLAIN=1`, and
 * compares the answers. `hasExtras` turns each expectation round, so an extra must show up in the
 * first case and be gone in the second. Each case starts a server of its own.
 */
import { startLocalServer } from '../../testing/server/local-server'
import { signedIn } from '../../testing/server/signed-in'
import { seedId } from '../seed/rows'

const farm = seedId('farm مزرعة الرحاب')

let server: Awaited<ReturnType<typeof startLocalServer>>
afterEach(() => server.stop())

test.each([
  ['the local server offers all extras', {}, true],
  ['a plain server offers none of them', { PLAIN: '1' }, false],
])('%s', async (_, settings, hasExtras) => {
  server = await startLocalServer(settings)
  const { ask, client } = await signedIn(server, 'admin')

  // Sent with both bookings. Where the key counts, the second is a repeat and one entry of 7
  // remains; a plain server drops the header and books two.
  const key = { 'Idempotency-Key': 'one' }
  const cost = { farm_id: farm, kind: 'cost', amount: 7, note: 'وقود', date: '2001-01-01' }
  const book = () => ask('POST', '/api/general-daily-entry', cost, key)
  await book()
  await book()
  const { body: summary } = await ask('GET', `/api/farm-history/${farm}/summary`)
  const booked = summary.general_entries.filter(({ amount }: typeof cost) => amount === 7)
  expect(booked).toHaveLength(hasExtras ? 1 : 2)
  expect(booked[0].date === cost.date).toBe(hasExtras)
  expect('omits_costs' in summary).toBe(hasExtras)

  const { body: stock } = await ask('GET', '/api/all-inventory')
  expect(stock.every((row: object) => 'currency' in row)).toBe(hasExtras)
  const { body: services } = await ask('GET', '/api/services')
  expect('farm_name' in services.data[0]).toBe(hasExtras)

  // The select names `data` behind an alias and a JSON path, and a plain server must still refuse
  // it.
  const projects = () => client.from('farm_projects')
  const named = await projects().select('name, money:data->costs, farms!farm_id(name)')
  expect(named.error?.code).toBe(hasExtras ? undefined : '42703')
  const [whole] = (await projects().select('*').limit(1)).data!
  expect('data' in whole).toBe(hasExtras)
})
