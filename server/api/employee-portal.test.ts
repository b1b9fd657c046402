/*
 * Checks what employees see and send in their own portal, with four accounts on one shared local
 * server. The seed already gives them work, assets and records, so the tests compare with a
 * reading taken beforehand or look for the id they have just created. Several roles here could
 * read more elsewhere, and the tests make sure that the portal still shows them just their own.
 */
import { today } from '../../src/lib/dates'
import { startLocalServer } from '../../testing/server/local-server'
import { signedIn } from '../../testing/server/signed-in'
import { seedId } from '../seed/rows'

type Person = Awaited<ReturnType<typeof signedIn>>

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Person, supervisor: Person, engineer: Person, employee: Person
beforeAll(async () => {
  server = await startLocalServer()
  admin = await signedIn(server, 'admin')
  supervisor = await signedIn(server, 'field_supervisor')
  engineer = await signedIn(server, 'engineer')
  employee = await signedIn(server, 'employee')
})
afterAll(() => server.stop())

const read = async (who: Person, path: string) => (await who.ask('GET', `/api${path}`)).body
const dashboardOf = (who: Person) => read(who, '/employee/dashboard')
const ids = (rows: { id: string }[]) => rows.map(({ id }) => id)
const note = { type: 'request', title: 'سلفة', body: 'أحتاج إلى سلفة' }

test('a dashboard shows the open work of its owner, not what they assigned to others', async () => {
  // The seeded tasks are counted first, so the test holds whatever their number.
  const before = await dashboardOf(engineer)
  // This seeded employee is the engineer's own record, so the task lands on the engineer's
  // dashboard.
  const { body: task } = await supervisor.ask('POST', '/api/general-tasks', {
    title: 'قياس الملوحة',
    assigned_to: seedId('employee layla'),
  })
  const withTask = await dashboardOf(engineer)
  expect(ids(withTask.tasks)).toContain(task.id)
  expect(withTask.stats.pending_tasks).toBe(before.stats.pending_tasks + 1)
  // The supervisor created the task, but that doesn't make it the supervisor's own work.
  expect(ids((await dashboardOf(supervisor)).tasks)).not.toContain(task.id)

  await engineer.ask('PATCH', `/api/general-tasks/${task.id}`, { status: 'completed' })
  // A completed task leaves the list, and the others keep their order.
  expect(ids((await dashboardOf(engineer)).tasks)).toEqual(ids(before.tasks))
})

test('each field role has farms of both kinds and an asset; an administrator gets nobody else’s', async () => {
  for (const who of [supervisor, engineer, employee]) {
    const { farms, assets, account_linked } = await dashboardOf(who)
    const kinds = new Set(farms.map((farm: { flow_type: string }) => farm.flow_type))
    const holders = new Set(assets.map((asset: { assigned_to: string }) => asset.assigned_to))
    // Two kinds means farms of both flows. One holder means that there is an asset and that all of
    // them are held by the same person; an empty list would give 0.
    expect([kinds.size, holders.size, account_linked]).toEqual([2, 1, true])
  }
  // The administrator has no employee record, hence account_linked is false and the lists are
  // empty, although this role may read other people's assets.
  expect(await dashboardOf(admin)).toMatchObject({ assets: [], tasks: [], account_linked: false })
})

test('a dashboard counts the day’s records of its owner alone', async () => {
  const counts = async (who: Person) => (await dashboardOf(who)).stats.today_records
  const [own, others] = [await counts(employee), await counts(supervisor)]
  const entry = { farm_id: seedId('farm مزرعة الوفاء'), record_date: today(), kind: 'cost' }
  await employee.ask('POST', '/api/general-daily-entry', { ...entry, amount: 5, note: 'وقود' })
  // The employee's count grows by one, while the supervisor's stays as it was.
  expect([await counts(employee), await counts(supervisor)]).toEqual([own + 1, others])
})

test('a new note is pending, whatever it claims, and its sender alone sees and deletes it here', async () => {
  // The sender tries to answer the note and to pass it off as the engineer's; the list below shows
  // that it still belongs to the employee.
  const claims = { status: 'resolved', response: 'موافق', user_id: seedId('account engineer') }
  const { body: sent } = await employee.ask('POST', '/api/employee/notes', { ...note, ...claims })
  expect(sent).toMatchObject({ status: 'pending', response: null })
  const listed = async (who: Person, query = '') =>
    ids((await read(who, `/employee/notes${query}`)).data).includes(sent.id)

  // The note is of type request, so the filter for the other type must leave it out.
  expect(await listed(employee, '?type=note')).toBe(false)
  expect([await listed(supervisor), await listed(engineer)]).toEqual([false, false])
  // For anyone but the sender the note doesn't exist here, so the answer is 404 and not 403, and
  // nothing is deleted.
  expect((await supervisor.ask('DELETE', `/api/employee/notes/${sent.id}`)).status).toBe(404)
  expect(await listed(employee)).toBe(true)
  await employee.ask('DELETE', `/api/employee/notes/${sent.id}`)
  expect(await listed(employee)).toBe(false)
})

test('a note needs a title and a text, and links only to a file that its sender uploaded', async () => {
  const upload = (filename: string) =>
    employee.ask('POST', '/api/upload/request-attachment', { base64: 'YWJj', filename })
  const { url } = (await upload('__.pdf')).body
  // A name that contains a path is refused, while the odd but plain name above is accepted.
  expect((await upload('../../other/file.pdf')).status).toBe(400)

  const send = async (who: Person, more: object) =>
    (await who.ask('POST', '/api/employee/notes', { ...note, ...more })).status
  expect(await send(employee, { title: ' ' })).toBe(400)
  expect(await send(employee, { attachment_url: 'https://elsewhere.test/a.pdf' })).toBe(400)
  // The file exists, but the employee uploaded it, so the engineer can't attach it.
  expect(await send(engineer, { attachment_url: url })).toBe(400)
  expect(await send(employee, { attachment_url: url })).toBe(201)
  // The refused notes were not stored: the newest in the managers' list is the one accepted.
  expect((await read(admin, '/employees/notes')).data[0].attachment_url).toBe(url)
})
