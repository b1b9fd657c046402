import type { PGlite } from '@electric-sql/pglite'
import { keepStanding } from './keep-standing'

/** Of PGlite no more than what is mended: it swallows what ends a statement early. */
function embedded(answer: (stack: { value: number }) => void) {
  const stack = { value: 1000 }
  const mod = { ___stack_pointer: stack, _PostgresMainLoopOnce: () => answer(stack) }
  const sql = {
    mod,
    POSTGRES_MAIN_LONGJMP: 100,
    execProtocolRawSync() {
      try {
        mod._PostgresMainLoopOnce()
      } catch {}
    },
  }
  return { sql: sql as unknown as PGlite, stack }
}

test.each([
  ['a refused statement gives its stack back', { status: 100 }, 0],
  ['a crash is told', new Error('memory access out of bounds'), 1],
])('%s', (_, thrown, crashes) => {
  const { sql, stack } = embedded((taken) => {
    // Goes from 1000 to 400 before the throw, so 1000 at the end proves that it was restored.
    taken.value -= 600
    throw thrown
  })
  const crashed = jest.fn()
  keepStanding(sql, crashed)
  sql.execProtocolRawSync(new Uint8Array())
  expect([stack.value, crashed.mock.calls.length]).toEqual([1000, crashes])
})
