/*
 * Checks which rows `ownWork` keeps for the ids it is given, and that a failed lookup of those ids
 * is passed on. The account is fixed as "login" without a support token, and `rows` holds others'
 * work, so each call has to ask the mocked `assigneeIdsOf`.
 */
import { assigneeIdsOf } from './assignee-ids'
import { ownWork } from './own-work'

jest.mock('@/lib/account', () => ({ currentUserId: () => 'login' }))
jest.mock('@/lib/api', () => ({ getSupportToken: () => null }))
jest.mock('./assignee-ids')

const rows = ['login', 'record', 'colleague', null].map((assigned_to) => ({ assigned_to }))

test('a person’s own work leaves out that of colleagues, and fails to load while the person’s employee record can’t be read', async () => {
  const own = async (...ids: string[]) => {
    // Answers a single call, so each case brings its own ids.
    jest.mocked(assigneeIdsOf).mockResolvedValueOnce(ids)
    return (await ownWork({ rows, hasMore: false }, { includeUnassigned: false })).rows
  }
  expect(await own('login', 'record')).toEqual(rows.slice(0, 2))
  expect(await own('login')).toEqual(rows.slice(0, 1))
  jest.mocked(assigneeIdsOf).mockRejectedValueOnce(new Error('مرفوض'))
  await expect(ownWork({ rows, hasMore: false }, { includeUnassigned: false })).rejects.toThrow(
    'مرفوض',
  )
})
