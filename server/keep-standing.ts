import type { PGlite } from '@electric-sql/pglite'

/** What PGlite keeps to itself of the database's engine. */
type Engine = { ___stack_pointer: { value: number }; _PostgresMainLoopOnce: () => void }

/**
 * Keeps the embedded database standing. A statement that it refuses leaves some of the engine's
 * stack taken, and after some 12,000 of them nothing would be left: here each gives it back. Should
 * the engine crash all the same, PGlite would ask it again for ever; instead `crashed` is called.
 */
export function keepStanding(sql: PGlite, crashed: (reason: unknown) => void) {
  const engine = Reflect.get(sql, 'mod') as Engine
  const refused: unknown = Reflect.get(sql, 'POSTGRES_MAIN_LONGJMP')
  const { _PostgresMainLoopOnce: answer, ___stack_pointer: stack } = engine
  const { execProtocolRawSync: ask } = sql

  engine._PostgresMainLoopOnce = () => {
    try {
      answer()
    } catch (error) {
      if (Object(error).status !== refused) crashed(error)
      throw error
    }
  }
  sql.execProtocolRawSync = (message) => {
    const top = stack.value
    try {
      return ask.call(sql, message)
    } finally {
      stack.value = top
    }
  }
}
