/*
 * Tests two hooks that hold on to something while the data under them changes: an open row and a
 * typed text. Each test rerenders a single hook step by step, so the order of the steps is part of
 * what is tested.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useRowOf } from './use-openings'
import { useTypedOver } from './use-typed-over'

type Row = { id: string; name: string }

test('an open row follows its list, and stays as it was when it leaves it', async () => {
  const [old, renamed, other] = [
    { id: 'a', name: 'old' },
    { id: 'a', name: 'new' },
    { id: 'b', name: 'other' },
  ]
  const given = (rows: Row[], openId: string | null) => ({ rows, openId })
  const { result, rerender } = await renderHook(
    ({ rows, openId }: ReturnType<typeof given>) => useRowOf(rows, openId),
    { initialProps: given([old, other], null) },
  )
  // Each step builds on the one before. In the third, the list lacks `a`, yet the row is expected
  // as last seen, with its new name. The last step has the same props but expects nothing, because
  // the row was closed in between.
  for (const [props, open] of [
    [given([old, other], 'a'), old],
    [given([renamed, other], 'a'), renamed],
    [given([other], 'a'), renamed],
    [given([other], 'b'), other],
    [given([other], null), undefined],
    [given([other], 'a'), undefined],
  ] as const) {
    await rerender(props)
    expect(result.current).toEqual(open)
  }
})

test('a text field keeps what is typed until it is stored, and then follows a colleague', async () => {
  const { result, rerender } = await renderHook(
    ({ stored }: { stored: string }) => useTypedOver(stored),
    { initialProps: { stored: 'old' } },
  )
  await act(() => result.current.type('typed'))
  await rerender({ stored: 'theirs' })
  expect(result.current).toMatchObject({ text: 'typed', isChanged: true })
  // Once the stored text equals the typed one, the hook drops what was typed. Without this step,
  // `typed` would still cover `newer`.
  await rerender({ stored: 'typed' })
  await rerender({ stored: 'newer' })
  expect(result.current).toMatchObject({ text: 'newer', isChanged: false })
})
