import { useState } from 'react'
import { useListedId } from '@/lib/records/use-listed-id'

/**
 * Counts how often something was opened, or turned to another `subject` while open. As a key it makes
 * a sheet's owner begin anew each time, and still lets it slide away with what it last showed.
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

/** For a sheet that is open while it has a record: the one to draw, and the key of this opening. */
export function useLastOpened<Row extends { id: string }>(record: Row | undefined) {
  const opening = useOpeningKey(!!record, record?.id)
  const [last, setLast] = useState(record)
  // By its content: a row with a waiting change is made anew at every drawing.
  if (record && JSON.stringify(record) !== JSON.stringify(last)) setLast(record)
  return { shown: record ?? last, opening }
}

/**
 * The row that is open: as it is listed, or as it last was when a colleague's change has taken it out
 * of the list. A sheet stays open with it, and with what was typed.
 */
export function useOpenRow<Row extends { id: string }>(
  rows: readonly Row[] | undefined,
  openId: string | null | undefined,
) {
  const listedId = useListedId(openId)
  const { shown } = useLastOpened(rows?.find(({ id }) => id === listedId))
  return listedId && shown?.id === listedId ? shown : undefined
}
