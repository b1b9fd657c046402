import type { Database } from '@/platform/database'

/** Each opening of the store sets the clock this far ahead, so that ticks need not be stored. */
const TICKS_PER_OPENING = 1e7

/**
 * Orders this phone's reads and writes. It ticks when a write is first sent and when it is known to
 * be booked; unlike the phone's time, nobody can set it back. `start` is where this run of the app
 * began.
 */
export const writeClock = { start: 0, now: 0 }

export const tick = () => ++writeClock.now

const LAST_TICK = `SELECT MAX(tick) AS tick FROM (
  SELECT start AS tick FROM write_clock UNION ALL
  SELECT MAX(COALESCE(sent_at, 0), COALESCE(booked_at, 0)) FROM mutation_queue)`

/**
 * Sets the clock past all stored ticks. Unless `canStore`, the next opening may begin at the same
 * tick.
 */
export async function advanceWriteClock(db: Database, canStore = true) {
  const last = await db.getFirstAsync<{ tick: number | null }>(LAST_TICK)
  const start = Math.max(last?.tick ?? 0, writeClock.now) + TICKS_PER_OPENING
  if (canStore)
    await db.runAsync('INSERT OR REPLACE INTO write_clock (id, start) VALUES (1, ?)', [start])
  writeClock.now = start
  writeClock.start ||= start
}
