/*
 * Checks, on a fake engine, that the wrapper undoes what a call does to the stack pointer.
 */
import type { PGlite } from '@electric-sql/pglite'
import { restoreStackPointer } from './restore-stack-pointer'

test('a statement leaves the stack pointer where it was', () => {
  const stack = { value: 1000 }
  // Only the parts of PGlite that are used.
  const sql = {
    mod: { ___stack_pointer: stack },
    execProtocolRawSync() {
      // Drops 1000 to 400; only the wrapper's reset brings it back.
      stack.value -= 600
      return new Uint8Array()
    },
  }
  restoreStackPointer(sql as unknown as PGlite)
  sql.execProtocolRawSync()
  expect(stack.value).toBe(1000)
})
