import { assigneeIdsOf } from '@/lib/assignee-ids'
import { ownWork } from './own-work'

jest.mock('@/lib/account', () => ({ currentUserId: () => 'login' }))
jest.mock('@/lib/api', () => ({ getSupportToken: () => null }))
jest.mock('@/lib/assignee-ids')

const rows = ['login', 'record', 'colleague', null].map((assigned_to) => ({ assigned_to }))

test.each([
  ['is known', async () => ['login', 'record'], rows.slice(0, 2)],
  ['is hidden from them', async () => ['login'], rows],
  ['can’t be read', () => Promise.reject(new Error('مرفوض')), rows],
])('work is told from that of colleagues where the person’s record %s', async (_, ids, own) => {
  jest.mocked(assigneeIdsOf).mockImplementation(ids)
  expect(await ownWork({ rows, hasMore: false }, { ofNobody: false })).toEqual({
    rows: own,
    hasMore: false,
  })
})
