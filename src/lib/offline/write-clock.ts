import type { Database } from '@/platform/database'

/** Each opening of the store sets the clock this far ahead, so that no single tick has to be stored. */
const TICKS_PER_OPENING = 1e7

/**
 * Orders this phone's reads and writes. It ticks when a write is first sent and when it is known to
 * be booked; unlike the phone's time, nobody can set it back.
 */
export const writeClock = { start: 0, now: 0 }

export const tick = () => ++writeClock.now

export async function windWriteClock(db: Database) {
  const last = await db.getFirstAsync<{ start: number }>('SELECT start FROM write_clock')
  const start = Math.max(last?.start ?? 0, writeClock.now) + TICKS_PER_OPENING
  await db.runAsync('INSERT OR REPLACE INTO write_clock (id, start) VALUES (1, ?)', [start])
  writeClock.now = start
  writeClock.start ||= start
}
