import type { PGlite } from '@electric-sql/pglite'

/**
 * The embedded database doesn't free its stack when a statement fails. After some 12,000 failures
 * nothing of it would be left, so the stack pointer is set back after each statement.
 */
export function restoreStackPointer(sql: PGlite) {
  // PGlite has no public property for its engine.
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
