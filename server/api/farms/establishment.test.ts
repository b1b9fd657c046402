/*
 * Checks how the phases and the infrastructure sections of a farm under establishment work
 * together: who may change them, how completion times last, and how costs add up without being
 * counted twice. Most of it turns on the sync request, which creates or updates a phase from a
 * section. Each test makes its own farm, so the lists and totals it reads contain nothing from the
 * others. The server and the three signed-in accounts are shared.
 */
import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'
import { seedId } from '../../seed/rows'

type Ask = Awaited<ReturnType<typeof signedIn>>['ask']

let server: Awaited<ReturnType<typeof startLocalServer>>
let admin: Ask, employee: Ask, investor: Ask
beforeAll(async () => {
  server = await startLocalServer()
  admin = (await signedIn(server, 'admin')).ask
  employee = (await signedIn(server, 'employee')).ask
  investor = (await signedIn(server, 'investor')).ask
})
afterAll(() => server.stop())

/** A farm of the investor's, without phases. */
async function newFarm() {
  // The code is asked for each time, so that farms made by different tests don't clash.
  const { code } = (await admin('GET', '/api/farms/next-code')).body
  const farm = {
    farm_code: code,
    name: 'مزرعة',
    flow_type: 'establish',
    investor_id: seedId('customer rashed'),
  }
  // Returns the farm's address, not its id; the tests append the list they want to it.
  return `/api/farms/${(await admin('POST', '/api/farms', { farm })).body.id}`
}

test('an employee updates phases, photos and the checklist of their own farms, and nothing else', async () => {
  const farm = await newFarm()
  const phase = `${farm}/phases/${(await admin('POST', `${farm}/phases`, { title: 'بئر' })).body.id}`
  // Sends the requests one after another and keeps their order, so the statuses can be compared by
  // position.
  const answers = async (...asked: Parameters<Ask>[]) => {
    const statuses = []
    for (const request of asked) statuses.push((await employee(...request)).status)
    return statuses
  }
  const siteWork: Parameters<Ask>[] = [
    ['PATCH', phase, { completion_pct: 10 }],
    ['PATCH', phase, { images: ['https://example.com/a.png'] }],
    ['POST', `${farm}/infrastructure`, { item_type: 'roads', cost: 5 }],
    ['POST', `${farm}/phases/sync`, { phase_type: 'roads', show_cost_to_investor: true }],
  ]
  // Before the assignment the farm is hidden from the employee, hence 404 and not 403.
  expect(await answers(...siteWork)).toEqual([404, 404, 404, 404])
  await admin('POST', `${farm}/employees`, {
    employee_id: seedId('employee hassan'),
    role: 'task_executor',
  })
  // The same requests now pass: 200 for the two changes, 201 for the section and the phase that
  // are created.
  expect(await answers(...siteWork)).toEqual([200, 200, 201, 201])
  // The farm is visible now, so what the role may not do gives 403. The first request mixes an
  // allowed field with a forbidden one and is refused as a whole.
  expect(
    await answers(
      ['PATCH', phase, { completion_pct: 20, phase_cost: 1 }],
      ['DELETE', phase],
      ['POST', `${farm}/phases`, { title: 'سور' }],
    ),
  ).toEqual([403, 403, 403])
  // The percentage is still 10, not 20. That 10 percent alone put the phase in progress, and the
  // synced phase got its title from its type. The employee's wish to show its cost to the investor
  // was ignored.
  expect((await admin('GET', `${farm}/phases`)).body).toMatchObject([
    { status: 'in_progress', completion_pct: 10, phase_cost: null },
    { title: 'الطرقات', show_cost_to_investor: false },
  ])
})

test('what is completed keeps its time when it is saved or synced again', async () => {
  const farm = await newFarm()
  // A fixed time in the past, so a time set anew by the server would show.
  const completed_at = '2026-01-05T08:00:00.000Z'
  const item = { item_type: 'roads', status: 'completed' }
  await admin('POST', `${farm}/infrastructure`, { ...item, completed_at })
  // The second request has no completed_at. It updates the section of the same type instead of
  // adding one, as the single row below shows.
  const { body: again } = await admin('POST', `${farm}/infrastructure`, { ...item, cost: 9 })
  const path = `${farm}/infrastructure/${again.id}`
  // Even an explicit new time doesn't replace the first while the section stays completed.
  await admin('PATCH', path, { status: 'completed', completed_at: new Date().toISOString() })
  expect((await admin('GET', `${farm}/infrastructure`)).body).toMatchObject([
    { cost: 9, completed_at },
  ])
  // Reopening the section clears its time.
  expect((await admin('PATCH', path, { status: 'pending' })).body.completed_at).toBeNull()

  const phase = { phase_type: 'roads', status: 'completed' }
  await admin('POST', `${farm}/phases`, { ...phase, title: 'الطرقات', completed_at })
  // The first sync repeats the status and the second leaves it out; neither may reopen the phase
  // or change its time.
  for (const sync of [phase, { phase_type: 'roads', phase_cost: 9 }]) {
    const { body } = await admin('POST', `${farm}/phases/sync`, sync)
    expect(body).toMatchObject({ status: 'completed', completion_pct: 100, completed_at })
  }
})

test('a section’s cost counts once, even if its phase is synced before the section arrives', async () => {
  const farm = await newFarm()
  // The phase arrives first with 400, then the section with 450. The result must be 450, not 850,
  // which would count both.
  const sync = { infra_key: 'tanks', phase_type: 'tanks', status: 'in_progress', phase_cost: 400 }
  await admin('POST', `${farm}/phases/sync`, sync)
  await admin('POST', `${farm}/infrastructure`, { item_type: 'tanks', cost: 450 })
  const { body } = await admin('POST', `${farm}/phases/sync`, { ...sync, phase_cost: 450 })
  expect(body.phase_cost).toBe(450)
})

test('while a farm is being established, a phase costs what its sections add up to', async () => {
  const farm = await newFarm()
  // The last part of the farm's address is its id, which the summary needs.
  const costs = async () =>
    (await admin('GET', `/api/farm-history/${farm.split('/').at(-1)}/summary`)).body
      .establishment_costs
  const idOf = async (list: string, field: string, value: string) =>
    (await admin('GET', `${farm}/${list}`)).body.find((row: never) => row[field] === value).id
  const enter = (item_type: string, cost: number) =>
    admin('POST', `${farm}/infrastructure`, { item_type, cost })
  // A section usually has a phase of its own name, but pumps and filters share pumps_filters, so
  // the phase can be given separately.
  const sync = (infra_key: string, phase_type = infra_key) =>
    admin('POST', `${farm}/phases/sync`, { infra_key, phase_type })
  const remove = async (key: string) =>
    admin('DELETE', `${farm}/infrastructure/${await idOf('infrastructure', 'item_type', key)}`)
  // Enters a cost by hand on the phase, without touching its sections.
  const type = async (phase_type: string, phase_cost: number) =>
    admin('PATCH', `${farm}/phases/${await idOf('phases', 'phase_type', phase_type)}`, {
      phase_cost,
    })

  // Begins with a cost typed on a phase that has no section yet.
  await admin('POST', `${farm}/phases`, { phase_type: 'tanks', title: 'خزان', phase_cost: 4000 })
  // Each step is paired with the total expected after it. Entering tanks repeats the phase's 4000,
  // so nothing is added, and removing the section leaves the typed cost. Pumps and filters add 600
  // and 200, which makes 4800; without pumps, 4200 remains. Typing 5000 on the tanks gives 5200,
  // and syncing brings the phase back to its section's 4000, so 4200 again.
  const steps: [() => Promise<unknown>, number][] = [
    [() => enter('tanks', 4000), 4000],
    [() => sync('tanks'), 4000],
    [() => remove('tanks'), 4000],
    [() => enter('tanks', 4000), 4000],
    [() => enter('pumps', 600), 4600],
    [() => sync('pumps', 'pumps_filters'), 4600],
    [() => enter('filters', 200), 4800],
    [() => remove('pumps'), 4200],
    [() => type('tanks', 5000), 5200],
    [() => sync('tanks'), 4200],
  ]
  for (const [step, total] of steps) {
    await step()
    // The step's source text is on both sides, so a failure shows which step gave the wrong total.
    expect([String(step), await costs()]).toEqual([String(step), total])
  }
})

test('a section that is entered twice has what both entries filled in, and stays completed', async () => {
  const farm = await newFarm()
  const enter = async (item: object) =>
    (await admin('POST', `${farm}/infrastructure`, { item_type: 'tanks', ...item })).body
  const notes = (fields: object) => JSON.stringify({ __structured: true, fields })
  await enter({ status: 'completed', notes: notes({ count: '3' }), cost: 12_500 })
  // This entry has a lower status, no cost and a different note field. None of these may erase
  // what the first entry filled in.
  const both = await enter({ status: 'in_progress', notes: notes({ capacity: '40' }), cost: null })
  expect(both).toMatchObject({ status: 'completed', cost: 12_500 })
  // The structured notes are merged field by field, not replaced as one text.
  expect(JSON.parse(both.notes).fields).toEqual({ count: '3', capacity: '40' })
})

test('investors get a section’s cost only if its phase shows its own', async () => {
  const farm = await newFarm()
  await admin('POST', `${farm}/infrastructure`, { item_type: 'filters', cost: 70 })
  // The filters belong to the shared phase pumps_filters, so that phase decides whether their cost
  // is shown.
  const sync = { phase_type: 'pumps_filters', phase_cost: 70 }
  const { body: phase } = await admin('POST', `${farm}/phases/sync`, sync)
  // The farm has one phase and one section, so the first row of each list is the one meant.
  const seen = async () => [
    (await investor('GET', `${farm}/phases`)).body[0].phase_cost,
    (await investor('GET', `${farm}/infrastructure`)).body[0].cost,
  ]
  // Undefined means that the cost is missing from the answer altogether; null would tell the
  // investor that there is such a field.
  expect(await seen()).toEqual([undefined, undefined])
  await admin('PATCH', `${farm}/phases/${phase.id}`, { show_cost_to_investor: true })
  // One switch on the phase reveals both costs.
  expect(await seen()).toEqual([70, 70])
})
