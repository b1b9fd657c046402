import { createClient } from '@supabase/supabase-js'
import { startVirtualTime } from '../../../testing/offline-runs/virtual-time'
import { setNetwork } from '../../../testing/phone/platform/network'
import { extractError } from '../errors'
import { pagedSelect } from './paged-select'
import { dlog } from '../log'
import { clientFetch } from '../supabase/client-fetch'
import { answerOf } from './answer-of'

jest.mock('../log', () => ({ dlog: jest.fn() }))

const time = startVirtualTime()
afterAll(() => time.stop())

const farms = () =>
  createClient('http://project', 'key', {
    accessToken: async () => 'token',
    global: { fetch: clientFetch },
  }).from('farms')

type Answer = () => Response | Promise<Response>

/** The server gives these answers in their order, and then repeats the last one. */
async function ask(query: () => Promise<unknown>, answers: Answer[]) {
  let requests = 0
  globalThis.fetch = async () => (answers[requests++] ?? answers.at(-1)!)()
  const result = query().catch((error) => extractError(error))
  await time.pass(60_000)
  return [await result, requests]
}

const read = () => pagedSelect(() => farms().select('id'))
const rows = () => Response.json([{ id: 'a' }])
const gateway = (status: number) => () => new Response('<h1>Bad Gateway</h1>', { status })
const refusal = (status: number, code: string, message: string) => () =>
  Response.json({ code, message, details: 'a stack' }, { status })
const NO_ANSWER = 'تعذّر الوصول إلى الخادم. تحقق من اتصالك وأعد المحاولة.'

test.each<[string, Answer[], unknown, number]>([
  ['a gateway that recovers', [gateway(502), refusal(504, '', 'late'), rows], [{ id: 'a' }], 3],
  ['a gateway that does not', [refusal(503, 'PGRST002', 'no schema')], NO_ANSWER, 4],
  ['an answer without its text', [() => new Response(''), rows], [{ id: 'a' }], 2],
  ['a broken line', [() => Promise.reject(new TypeError('Failed to fetch'))], NO_ANSWER, 4],
  ['silence', [() => new Promise(() => {})], expect.stringMatching(/^انتهت مهلة/), 1],
  ['the database’s refusal', [refusal(403, '42501', 'denied')], 'خطأ في قاعدة البيانات (42501)', 1],
  ['a refusal for people', [refusal(400, 'P0001', 'الشهر مغلق')], 'الشهر مغلق', 1],
])('a table read that meets %s', async (_, answers, result, requests) => {
  expect(await ask(read, answers)).toEqual([result, requests])
})

test('a write is not repeated, and the details of its refusal go to the log', async () => {
  const write = () => answerOf(farms().insert({ id: 'a' }))
  expect((await ask(write, [refusal(503, 'PGRST002', 'no schema'), rows]))[1]).toBe(1)
  expect(dlog).toHaveBeenLastCalledWith(
    'TABLE_ERROR',
    expect.objectContaining({ msg: 'table: no schema', details: 'a stack' }),
  )
})

test('without a connection no request is sent', async () => {
  setNetwork({ connected: false, reachable: false })
  expect(await ask(read, [rows])).toEqual(['لا يوجد اتصال بالإنترنت', 0])
  setNetwork({ connected: true, reachable: true })
})
