/*
 * Checks how an open row and a text field hold on to their content while the data under them
 * changes. Each test renders a hook by itself and feeds it new props, the way a screen would after
 * its list or record was read again. The steps of a test share one hook instance, so every
 * expectation depends on what the earlier steps left behind.
 */
import { act, renderHook } from '@testing-library/react-native'
import { enterWrite } from '../../../testing/phone/own-writes'
import { useOpenRow } from './use-opening-key'
import { useTypedOver } from '../fields/use-typed-over'

// The replacement is the same module that enterWrite comes from, so a write entered in this file
// is visible to code that imports the real path.
jest.mock('@/lib/offline/own-writes', () => jest.requireActual('../../../testing/phone/own-writes'))

type Row = { id: string; name: string }

test('an open row shows changes of its list, and stays open when it leaves the list', async () => {
  const [old, renamed, other] = [
    { id: 'a', name: 'old' },
    { id: 'a', name: 'new' },
    { id: 'b', name: 'other' },
  ]
  const given = (rows: Row[], openId: string | null) => ({ rows, openId })
  const { result, rerender } = await renderHook(
    ({ rows, openId }: ReturnType<typeof given>) => useOpenRow(rows, openId),
    { initialProps: given([old, other], null) },
  )
  // The order matters. In the third step 'a' has left the list, so its last state is returned. The
  // last step asks for 'a' again, but by then the remembered row is 'b', so the ids differ and
  // nothing is open.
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

test('a new row that was opened while it was waiting stays open when the server gives it an id', async () => {
  const creation = enterWrite('POST', '/rows', { name: 'new' })
  const waiting = { id: 'waiting-1', name: 'new' }
  const { result, rerender } = await renderHook(
    ({ rows }: { rows: Row[] }) => useOpenRow(rows, waiting.id),
    {
      initialProps: { rows: [waiting] },
    },
  )
  expect(result.current).toEqual(waiting)
  await act(() => creation.book({ id: 'a' }))
  const stored = { id: 'a', name: 'new, with its number' }
  // The hook is still asked for 'waiting-1', so it finds this row only by translating that id to
  // 'a'.
  await rerender({ rows: [stored] })
  expect(result.current).toEqual(stored)
})

test('a text field keeps what is typed until it is saved, and then shows a colleague’s change', async () => {
  const { result, rerender } = await renderHook(
    ({ stored }: { stored: string }) => useTypedOver(stored),
    { initialProps: { stored: 'old' } },
  )
  await act(() => result.current.type('typed'))
  await rerender({ stored: 'theirs' })
  expect(result.current).toMatchObject({ text: 'typed', isChanged: true })
  // Once the stored value equals the typed one, the field counts as unchanged and follows the next
  // stored value.
  await rerender({ stored: 'typed' })
  await rerender({ stored: 'newer' })
  expect(result.current).toMatchObject({ text: 'newer', isChanged: false })

  await act(() => result.current.type('own'))
  await rerender({ stored: 'newer, and theirs' })
  // This stays at the value from which typing began, even though the stored one has moved on.
  expect(result.current.before).toBe('newer')
  await act(() => result.current.markSaved('own'))
  expect(result.current).toMatchObject({ text: 'newer, and theirs', isChanged: false })
})
