/*
 * Sends real requests to one local server, signed in under several accounts, and checks the rules
 * for documents, templates and company settings. The tests share that server and its seeded rows,
 * so whatever one test stores stays there for the next. Expected numbers such as INV-002 depend on
 * the seed and on how many documents were created before them. The subscriber's account stands for
 * a second company, whose numbers, templates and settings must stay apart from those of the other
 * accounts.
 */
import {
  DEFAULT_LAYOUT_FIELDS,
  SHARED_TEXTS,
} from '../../../src/features/documents/company-settings'
import { startLocalServer } from '../../../testing/server/local-server'
import { keyEnteredAt, signedIn } from '../../../testing/server/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

const as = async (account: string) => (await signedIn(server, account)).ask

const items = [{ description: 'سياج', unit: 'وحدة', quantity: 2, unit_price: 50, total: 100 }]
/**
 * The amounts agree with each other: 100 plus 15 percent is 115, the total that a later status
 * change must leave alone.
 */
const entered = (type: string) => ({ type, items, subtotal: 100, vat_percent: 15, total: 115 })

test('each kind of document has its own numbers in each company, and begins as a draft', async () => {
  const subscriber = await as('subscriber')
  const create = async (type: string) => {
    // A client may send these fields, but the server sets all three itself when it creates a
    // document.
    const claimed = { offer_number: 'X', status: 'paid', paid_at: '2020-01-01T00:00:00Z' }
    return (await subscriber('POST', '/api/offers', { ...entered(type), ...claimed })).body
  }
  const first = await create('invoice')
  // The number is 002 because the subscriber's company already has INV-001 from the seed.
  expect(first).toMatchObject({ offer_number: 'INV-002', status: 'draft', paid_at: null, items })
  // Deleting INV-002 does not free its number: the next invoice below becomes INV-003.
  await subscriber('DELETE', `/api/offers/${first.id}`)
  for (const type of ['offer', 'invoice', 'receipt']) await create(type)
  const { data } = (await subscriber('GET', '/api/offers')).body
  // The newest comes first, so the three just created appear in reverse order. Receipts start at
  // 001 because this company had none, while the invoice and the offer continue their own series.
  expect(data.map((offer: { offer_number: string }) => offer.offer_number)).toEqual([
    'RCP-001',
    'INV-003',
    'OFR-002',
    'INV-001',
    'OFR-001',
  ])
  // An unknown type and an empty list of items are both refused.
  for (const body of [entered('letter'), { ...entered('offer'), items: [] }])
    expect((await subscriber('POST', '/api/offers', body)).status).toBe(400)
})

test('a document changes its status step by step, and never its amounts', async () => {
  const agent = await as('sales_agent')
  const enteredAt = '2024-01-01T12:00:00.000Z'
  // The key carries the time of entry, and the server takes created_at from it instead of from its
  // own clock.
  const key = keyEnteredAt(enteredAt)
  const { id, created_at } = (await agent('POST', '/api/offers', entered('invoice'), key)).body
  expect(created_at).toBe(enteredAt)
  const change = (body: object) => agent('PATCH', `/api/offers/${id}`, body)
  // A fresh invoice can't go straight to accepted, and the conflict leaves it a draft for the next
  // step.
  expect((await change({ status: 'accepted' })).status).toBe(409)
  const paid_at = '2026-03-01T08:00:00.000Z'
  // The total of 1 is sent along to show that a status change ignores it: 115 remains.
  const { body: paid } = await change({ status: 'paid', paid_at, total: 1 })
  expect([paid.status, paid.paid_at, Number(paid.total)]).toEqual(['paid', paid_at, 115])
  // Repeating a step succeeds, but the first payment time stays, although the second request names
  // a later day.
  const { body: again } = await change({ status: 'paid', paid_at: '2026-03-02T08:00:00.000Z' })
  expect([again.status, again.paid_at]).toEqual(['paid', paid_at])
  expect((await change({ status: 'cancelled' })).body.error).toContain('مدفوع')
})

test('the office writes documents and templates, and nobody else', async () => {
  const officer = await as('contracts_officer')
  const template = { name: 'قالب', template_data: { type: 'offer', items } }
  const { id } = (await officer('POST', '/api/templates', template)).body
  // Others are refused when they write, yet reading gives them an empty list instead of an error.
  for (const account of ['engineer', 'client']) {
    const other = await as(account)
    expect((await other('POST', '/api/offers', entered('offer'))).status).toBe(403)
    expect((await other('DELETE', `/api/templates/${id}`)).status).toBe(403)
    expect((await other('GET', '/api/templates')).body).toEqual({ data: [] })
  }
  // The subscriber may write documents, so this is no refusal of the role: the template belongs to
  // another company and isn't found. The use_count of 1 below confirms that this attempt counted
  // nothing.
  expect((await (await as('subscriber'))('PATCH', `/api/templates/${id}/use`, {})).status).toBe(404)
  await officer('PATCH', `/api/templates/${id}/use`, {})
  const [newest] = (await officer('GET', '/api/templates')).body.data
  expect(newest).toMatchObject({ ...template, use_count: 1, last_used_at: expect.any(String) })
})

test('settings are merged, read by the whole company, and changed by its managers alone', async () => {
  const path = '/api/company-settings'
  const [admin, agent] = [await as('admin'), await as('sales_agent')]
  const [client, subscriber] = [await as('client'), await as('subscriber')]
  const before = (await client('GET', path)).body
  // Comparing arrays also fixes the order of the keys: shared texts first, then the layout fields.
  expect(Object.keys(before)).toEqual([...SHARED_TEXTS, ...Object.keys(DEFAULT_LAYOUT_FIELDS)])
  expect((await subscriber('GET', path)).body).toBeNull()

  await admin('PUT', path, { inv_bank_details: 'حساب جديد', off_show_items: false })
  // PATCH merges just as PUT does: the bank details and the layout choice from the line before
  // must survive it.
  await admin('PATCH', path, { phone: null })
  // This goes to the subscriber's own company, so the name that the client reads below is still
  // the one in `before`.
  await subscriber('PUT', path, { company_name_ar: 'مزارع الواحة' })
  expect((await agent('PUT', path, { inv_bank_details: 'حسابي' })).status).toBe(403)
  expect((await admin('PUT', path, { primary_color: 'red}' })).status).toBe(400)
  expect((await client('GET', path)).body).toEqual({
    ...before,
    inv_bank_details: 'حساب جديد',
    off_show_items: false,
    phone: null,
  })
  expect((await subscriber('GET', path)).body.inv_bank_details).toBeNull()

  // The extension tries to climb out of the folder. The upload still succeeds, and its address
  // must serve the picture.
  const logo = { base64: btoa('picture'), mimeType: 'image/png', ext: '../x' }
  expect((await agent('POST', `${path}/logo`, logo)).status).toBe(403)
  expect((await admin('POST', `${path}/logo`, { ...logo, mimeType: 'text/html' })).status).toBe(400)
  const { url } = (await admin('POST', `${path}/logo`, logo)).body
  expect(await (await fetch(url)).text()).toBe('picture')
})
