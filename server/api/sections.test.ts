/*
 * Checks which accounts read which content sections: by role label, by draft state, by farm and by
 * company. The tests create sections through the API, mostly with the shared admin `ask`, and then
 * read them back as other accounts. They share one server, so each test uses other page targets or
 * filters the answer down to its own titles.
 */
import { startLocalServer } from '../../testing/server/local-server'
import { signedIn } from '../../testing/server/signed-in'
import { seedId } from '../seed/rows'

let server: Awaited<ReturnType<typeof startLocalServer>>
let ask: Awaited<ReturnType<typeof signedIn>>['ask']
beforeAll(async () => {
  server = await startLocalServer()
  ask = await as('admin')
})
afterAll(() => server.stop())

const as = async (account: string) => (await signedIn(server, account)).ask

test('a section for one role reaches all roles of the same label, and those who edit sections', async () => {
  const audiences = {
    all: null,
    clients: ['client'],
    managers: ['farm_manager'],
    staff: ['employee'],
  }
  // Sections are added one after another, so their positions follow the order of `audiences`; the
  // comparison below relies on that order.
  for (const [title, visible_roles] of Object.entries(audiences))
    await ask('POST', '/api/sections', {
      type: 'notice',
      title,
      page_target: 'calendar',
      visible_roles,
    })

  // Sales agents read what is meant for `employee`, and engineers what is meant for
  // `farm_manager`, because those roles share a label. The branch manager edits sections and so
  // gets all four, while the subscriber belongs to another company and gets none.
  const seen = {
    investor: ['all', 'clients'],
    engineer: ['all', 'managers'],
    sales_agent: ['all', 'staff'],
    field_supervisor: ['all'],
    branch_manager: Object.keys(audiences),
    subscriber: [],
  }
  for (const [account, titles] of Object.entries(seen)) {
    const { body } = await (await as(account))('GET', '/api/sections?page=calendar')
    expect([account, body.map(({ title }: { title: string }) => title)]).toEqual([account, titles])
  }
})

test('drafts reach only those who edit sections, and a farm’s sections those who see the farm', async () => {
  const farm = { name: 'مزرعة', farm_code: 'T-SECTIONS' }
  const otherFarm = (await ask('POST', '/api/farms', { farm })).body.id
  const ownFarm = seedId('farm مزرعة الوفاء')
  // The second element is `is_visible`; where it is left out, the loop below sends true.
  const places: Record<string, [page_target: string, is_visible?: boolean]> = {
    everywhere: ['farm_files'],
    draft: ['farm_files', false],
    'on the own farm': [`farm_files_manage_${ownFarm}`],
    'draft on the own farm': [`farm_files_${ownFarm}`, false],
    'on another farm': [`farm_files_${otherFarm}`],
    'on another managed farm': [`farm_files_manage_${otherFarm}`],
  }
  for (const [title, [page_target, is_visible = true]] of Object.entries(places))
    await ask('POST', '/api/sections', { type: 'notice', title, page_target, is_visible })

  const ownAlone = ['everywhere', 'on the own farm']
  const readers = {
    investor: ownAlone,
    employee: ownAlone,
    sales_agent: [...ownAlone, 'on another farm', 'on another managed farm'],
    farm_manager: Object.keys(places),
    subscriber: [],
  }
  // Put into the query string, this array becomes a list separated by commas, which the server
  // splits again. Each reader is thus checked both with and without a page filter.
  const pages = Object.values(places).map(([page]) => page)
  for (const [account, titles] of Object.entries(readers))
    for (const query of ['', `?page=${pages}`]) {
      const { body } = await (await as(account))('GET', `/api/sections${query}`)
      const read = body.map(({ title }: { title: string }) => title)
      // Filtering the keys of `places` by the titles read ignores seed sections and the order of
      // the answer.
      expect([account, Object.keys(places).filter((title) => read.includes(title))]).toEqual([
        account,
        titles,
      ])
    }
})

test("a section entered on a subscriber's farm shows in that company alone", async () => {
  const subscriber = await as('subscriber')
  const [{ subscription_id }] = (await subscriber('GET', '/api/farms')).body.data
  // Both companies ask for this same page, so only the section's company can decide who sees it.
  const page_target = 'farm_overview_manage'
  await ask('POST', '/api/sections', { type: 'notice', title: 'ري', page_target, subscription_id })
  const titles = async (by: typeof ask) =>
    (await by('GET', `/api/sections?page=${page_target}`)).body.map(
      ({ title }: { title: string }) => title,
    )
  expect(await titles(subscriber)).toContain('ري')
  expect(await titles(ask)).not.toContain('ري')
})
