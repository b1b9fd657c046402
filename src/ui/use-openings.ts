import { useState } from 'react'

/**
 * Counts how often something was opened, or turned to another `subject` while open. As a key it makes
 * a sheet's owner begin anew each time, and still lets it slide away with what it last showed.
 */
export function useOpenings(visible: boolean, subject = '') {
  const [openings, setOpenings] = useState(0)
  const [shown, setShown] = useState<string | null>(null)
  const wanted = visible ? subject : null
  if (wanted !== shown) {
    setShown(wanted)
    if (visible) setOpenings(openings + 1)
  }
  return openings
}
