/*
 * Checks which company events are kept, hidden or reported as failed, for both table reads and
 * support mode. Only the API and the paged read are mocked, so the code that combines their
 * answers runs for real.
 */
import { apiGet, getSupportToken } from '@/lib/api'
import { pagedSelect } from '@/lib/tables'
import { readCompanyEvents, shownEvents } from './company-events'

jest.mock('@/lib/api')
jest.mock('@/lib/tables/paged-select')

const march = { from: '2027-03-01', to: '2027-03-31' }
const archived_at = '2027-04-01T00:00:00Z'

test('archived care still shows if it was finished, deleted work does not, and a failed read is named', async () => {
  const care = (id: string, more: object) => ({
    id,
    scheduled_date: march.to,
    status: 'completed',
    ...more,
  })
  // The answers are used up in call order: the six kinds as `CALENDAR_EVENT_TYPES` lists them,
  // then the farm names. The third, rejected one is thus `service`, and reordering the kinds would
  // break this test.
  jest
    .mocked(pagedSelect)
    .mockResolvedValueOnce([
      care('finished', { archived_at }),
      care('open', { archived_at, status: 'pending' }),
      care('of an archived farm', { farm_id: 'gone' }),
    ])
    .mockResolvedValueOnce([
      { id: 'deleted task', due_date: march.to, status: 'completed', archived_at },
    ])
    .mockRejectedValueOnce(new Error('no answer'))
    .mockResolvedValueOnce([])
    .mockResolvedValueOnce([])
    .mockResolvedValueOnce([])
    .mockResolvedValueOnce([{ id: 'gone', name: 'مزرعة', archived_at }])

  const { events, failed } = await readCompanyEvents(march)
  expect(events.map(({ id }) => id)).toEqual(['finished'])
  expect(failed).toEqual(['خدمات'])
})

test('support mode reads REST paths instead of tables, and hides cancelled contracts and events of another period', async () => {
  jest.mocked(pagedSelect).mockReset()
  jest.mocked(getSupportToken).mockReturnValue('token')
  // The period includes both its ends: `ends` falls on its first day and stays, while `later` is
  // one day past its last and goes.
  const contracts = [
    { id: 'ends', end_date: march.from, status: 'active' },
    { id: 'later', end_date: '2027-04-01', status: 'active' },
    { id: 'cancelled', end_date: march.from, status: 'cancelled' },
  ]
  jest
    .mocked(apiGet)
    .mockImplementation(async (path) => ({ data: path === '/contracts' ? contracts : [] }))
  const { events } = await readCompanyEvents(march)
  expect(shownEvents(events, march)).toMatchObject([{ id: 'ends' }])
})
