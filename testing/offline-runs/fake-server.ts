export type Call = { method: string; path: string; headers: Record<string, string>; body?: string }
export type Reply = { status: number; body: unknown }
type Booking = { account: string; path: string; value: number }

/** A server whose bookings a test can look into. */
export type Server = {
  answer: (call: Call) => Promise<Reply>
  /** All that was booked, in its order. */
  readBookings: () => Promise<Booking[]>
}

export const REFUSAL = 'القيمة غير مقبولة'

/** The account behind a stand-in token; see `makePhone`. */
export const accountOf = (call: Call) => call.headers.Authorization?.split(':')[1]

/**
 * A server that does nothing but book writes, and keeps the contract of the real one: the
 * successful answers are kept under their key and account, refusals are `{ error }`.
 */
export function makeFakeServer(): Server {
  const bookings: Booking[] = []
  const kept = new Map<string, Reply>()

  return {
    readBookings: async () => bookings,
    async answer(call) {
      const account = accountOf(call)
      if (!account) return { status: 401, body: { error: 'انتهت الجلسة' } }
      const key = `${account} ${call.headers['Idempotency-Key']}`
      const earlier = kept.get(key)
      if (earlier) return earlier

      const { value, refused } = JSON.parse(call.body ?? '{}')
      if (refused) return { status: 422, body: { error: REFUSAL } }
      bookings.push({ account, path: call.path, value })
      const reply = { status: 200, body: { value } }
      kept.set(key, reply)
      return reply
    },
  }
}
