export type Call = { method: string; path: string; headers: Record<string, string>; body?: string }
export type Reply = { status: number; body: unknown }
type BookedWrite = { account: string; path: string; value: number }

/** A server whose booked writes a test can read. */
export type Server = {
  answer: (call: Call) => Promise<Reply>
  /** All booked writes, in their order. */
  readBooked: () => Promise<BookedWrite[]>
}

export const REFUSAL = 'القيمة غير مقبولة'

/** The account in a faked token; see `makePhone`. */
export const accountOf = (call: Call) => call.headers.Authorization?.split(':')[1]

/**
 * A server that does nothing but book writes, and follows the rules of the real one: a repeat under the
 * same key and account gets the first successful answer again, and refusals are `{ error }`.
 */
export const makeFakeServer = () => makeServer(true)

/** A server that ignores keys. Its list has only `extra_data`, as an object or a text, with the phone's key. */
export const makeServerWithoutKeys = () => makeServer(false)

function makeServer(honoursKeys: boolean): Server {
  const bookings: BookedWrite[] = []
  const kept = new Map<string, Reply>()
  const listed: object[] = []

  return {
    readBooked: async () => bookings,
    async answer(call) {
      const account = accountOf(call)
      if (!account) return { status: 401, body: { error: 'انتهت الجلسة' } }
      if (call.method === 'GET') return { status: 200, body: { records: listed.slice(0, 50) } }
      const key = `${account} ${call.headers['Idempotency-Key']}`
      const earlier = honoursKeys && kept.get(key)
      if (earlier) return earlier

      const { value, refused, extra_data } = JSON.parse(call.body ?? '{}')
      if (refused) return { status: 422, body: { error: REFUSAL } }
      bookings.push({ account, path: call.path, value })
      listed.unshift({ extra_data: value % 2 ? extra_data : JSON.stringify(extra_data) })
      const reply = { status: 200, body: { value } }
      kept.set(key, reply)
      return reply
    },
  }
}
