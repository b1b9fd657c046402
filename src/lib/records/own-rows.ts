import { applyChanges, type Changes } from '../own-changes'
import { isBooked, type UnseenWrite } from './answer'

/** A row, marked while a change made on this phone has not reached the server yet. */
export type Waiting<Row> = Row & { waiting?: 'creation' | 'change' }

/** Whether the row has the id that the server gave it. Without that it can't be opened or changed. */
export const isOnServer = ({ waiting }: Waiting<unknown>) => waiting !== 'creation'

type Fields = Record<string, unknown>

/** A row as a write changes it, marked for as long as the write waits. */
export const withChange = <Row extends object>(
  row: Waiting<Row>,
  write: UnseenWrite,
  changes: Changes<NoInfer<Row>>,
): Waiting<Row> => ({
  ...(!isBooked(write) && { waiting: 'change' }),
  ...row,
  ...applyChanges<Row>(changes, row),
})

export const localId = ({ id }: Pick<UnseenWrite, 'id'>) => `waiting-${id}`

type Creation = {
  /** The server's row, where its answer is not the row itself. */
  stored?: unknown
  /** Tells apart the rows that one write creates. */
  index?: number
}

/**
 * The row that a write creates, as a list of one; empty when it is among the rows already. It has the
 * server's id once that is known. Until then it is marked, and nothing can be done with it.
 */
export function createdRow<Row extends { id?: string }>(
  rows: readonly Waiting<Row>[],
  write: UnseenWrite,
  entered: Partial<NoInfer<Row>>,
  creation: Creation = {},
): Waiting<Row>[] {
  const stored = ('stored' in creation ? creation.stored : write.answer) as Fields | undefined
  const created_at = new Date(write.queuedAt).toISOString()
  if (typeof stored?.id === 'string') {
    const { id } = stored
    const row = { created_at, ...stored, ...entered, id } as unknown as Row
    return rows.some((other) => other.id === id) ? [] : [row]
  }
  const id = [localId(write), creation.index].filter((part) => part !== undefined).join('-')
  const isListed =
    write.mayBeIncluded &&
    rows.some((row) => row.id === id || (!row.waiting && agrees(row, entered as Fields)))
  return isListed ? [] : [{ created_at, ...entered, id, waiting: 'creation' } as unknown as Row]
}

/** Until the new row's id is known, a listed one with equal texts and numbers counts as it. */
function agrees(row: Fields, entered: Fields) {
  const compared = Object.keys(entered).filter(
    (name) => name in row && ['string', 'number'].includes(typeof entered[name]) && entered[name],
  )
  const isSame = (name: string) =>
    row[name] === entered[name] || Number(row[name]) === Number(entered[name])
  return compared.length > 0 && compared.every(isSame)
}
