/*
 * Runs changeLogin against a faked server and checks which tasks it assigns again. Each row gives
 * the task list that the server returns after the change, and the recorded PATCH calls are turned
 * into "path assignee" strings to compare with the expected ones.
 */
import { apiGetFast, apiPatch } from '@/lib/api'
import { changeLogin } from './change-login'

jest.mock('@/lib/api', () => ({ apiGetFast: jest.fn(), apiPatch: jest.fn(async () => ({})) }))
// Loads the real test for open work straight from its own module, so the completed task 4 is
// filtered out as in the app.
jest.mock('@/features/work', () => jest.requireActual('@/features/work/work'))
jest.mock('@/lib/async/data-changes', () => ({ emitDataChanged: () => {} }))
jest.mock('@/ui/sheets/dialogs', () => ({}))

const task = (id: string, source: string, status = 'pending') => ({ id, source, status })
const before = [
  task('1', 'general'),
  task('2', 'farm', 'in_progress'),
  task('3', 'service'),
  task('4', 'service', 'completed'),
]
const salem = { id: 'salem', user_id: 'former' }

const toEmployee = ['/general-tasks/1 salem', '/care-tasks/2 salem', '/services/3 salem']

/** `after`: the server's list after the change. `assigned`: what the app assigns, and to whom. */
test.each([
  ['all moved by the server', salem, 'next', before, []],
  ['some left', salem, 'next', [before[1]], ['/general-tasks/1 next', '/services/3 next']],
  ['all left, without another account', salem, null, [], toEmployee],
  ['the second answer missing', salem, 'next', undefined, []],
  ['no former account', { id: 'salem', user_id: null }, 'next', [], []],
] as const)('open work stays with its employee: %s', async (_, employee, next, after, assigned) => {
  // The rows share one mock, so calls from an earlier row would otherwise be counted here.
  jest.mocked(apiPatch).mockClear()
  let isChanged = false
  jest.mocked(apiGetFast).mockImplementation(async (path) => {
    expect(path).toBe('/employees/salem/tasks')
    if (isChanged && !after) throw new Error('لم يصل رد الخادم')
    return { tasks: isChanged ? after : before }
  })
  // The flag flips inside the change itself, so reads before it get `before` and later ones get
  // `after`.
  await changeLogin(employee, next, async () => (isChanged = true))
  expect(isChanged).toBe(true)
  const sent = jest.mocked(apiPatch).mock.calls
  expect(sent.map(([path, body]) => `${path} ${Object.values(body as object)}`)).toEqual(assigned)
})
