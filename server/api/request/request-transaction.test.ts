import { startLocalServer } from '../../../testing/server/local-server'
import { signedIn } from '../../../testing/server/signed-in'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

test('a write under one key is booked once, even when its repeat comes while it still runs', async () => {
  const manager = await signedIn(server, 'admin')
  const create = ({ ask }: typeof manager, farm_code: string, key: string) =>
    ask(
      'POST',
      '/api/farms',
      { farm: { farm_code, name: 'مزرعة جديدة' } },
      { 'Idempotency-Key': key },
    )

  const answers = await Promise.all([1, 2, 3].map(() => create(manager, 'K-1', 'one')))
  answers.push(await create(manager, 'K-1', 'one'))
  expect(new Set(answers.map(({ status, body }) => `${status} ${body.id}`)).size).toBe(1)
  expect(answers[0]?.status).toBe(201)

  // A refusal is not stored: the same key may succeed later.
  expect((await create(manager, 'K-1', 'two')).status).toBe(409)
  expect((await create(manager, 'K-2', 'two')).status).toBe(201)

  // A key that was used for another path doesn't get that path's answer.
  const misused = { 'Idempotency-Key': 'one' }
  expect((await manager.ask('POST', '/api/branches', { name: 'فرع' }, misused)).status).toBe(422)

  // Keys belong to their account.
  const colleague = await signedIn(server, 'farm_manager')
  expect((await create(colleague, 'K-3', 'one')).body.farm_code).toBe('K-3')
})
