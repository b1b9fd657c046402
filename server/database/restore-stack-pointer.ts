import type { PGlite } from '@electric-sql/pglite'

/**
 * Keeps the embedded database standing. A statement that it refuses leaves some of its engine's stack
 * taken, and after some 12,000 of them nothing would be left: here each gives it back.
 */
export function restoreStackPointer(sql: PGlite) {
  // PGlite keeps the engine to itself.
  const engine = Reflect.get(sql, 'mod') as { ___stack_pointer: { value: number } }
  const stack = engine.___stack_pointer
  const { execProtocolRawSync: ask } = sql
  sql.execProtocolRawSync = (message) => {
    const top = stack.value
    try {
      return ask.call(sql, message)
    } finally {
      stack.value = top
    }
  }
}
