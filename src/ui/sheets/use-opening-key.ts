import { useState } from 'react'
import { useListedId } from '@/lib/records/use-listed-id'

/**
 * A React `key` that changes when a sheet opens or gets another `subject`. So its state starts
 * fresh each time, and stays while the sheet slides away.
 */
export function useOpeningKey(visible: boolean, subject = '') {
  const [openings, setOpenings] = useState(0)
  const [shown, setShown] = useState<string | null>(null)
  const wanted = visible ? subject : null
  if (wanted !== shown) {
    setShown(wanted)
    if (visible) setOpenings(openings + 1)
  }
  return openings
}

/**
 * For a sheet that is open while it has a record: the record to draw, and a key that changes at
 * each opening.
 */
export function useLastOpened<Row extends { id: string }>(record: Row | undefined) {
  const opening = useOpeningKey(!!record, record?.id)
  const [last, setLast] = useState(record)
  // Compared by content, because a row with a waiting change is a new object at every render.
  if (record && JSON.stringify(record) !== JSON.stringify(last)) setLast(record)
  return { shown: record ?? last, opening }
}

/**
 * The open row, as it is in the list; or in its last state, if a colleague's change has taken it
 * out of the list. So its sheet stays open, with what was typed.
 */
export function useOpenRow<Row extends { id: string }>(
  rows: readonly Row[] | undefined,
  openId: string | null | undefined,
) {
  const listedId = useListedId(openId)
  const { shown } = useLastOpened(rows?.find(({ id }) => id === listedId))
  return listedId && shown?.id === listedId ? shown : undefined
}
