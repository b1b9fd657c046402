import type { PGlite } from '@electric-sql/pglite'
import { restoreStackPointer } from './restore-stack-pointer'

test('a refused statement gives its stack back', () => {
  const stack = { value: 1000 }
  // Of PGlite no more than what is mended.
  const sql = {
    mod: { ___stack_pointer: stack },
    execProtocolRawSync() {
      stack.value -= 600
      return new Uint8Array()
    },
  }
  restoreStackPointer(sql as unknown as PGlite)
  sql.execProtocolRawSync()
  expect(stack.value).toBe(1000)
})
