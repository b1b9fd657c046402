import { useState } from 'react'

/**
 * Counts how often something was opened. As a key it makes a sheet's owner begin anew each time,
 * and still lets it slide away with its last picture.
 */
export function useOpenings(visible: boolean) {
  const [openings, setOpenings] = useState(0)
  const [wasVisible, setWasVisible] = useState(false)
  if (visible !== wasVisible) {
    setWasVisible(visible)
    if (visible) setOpenings(openings + 1)
  }
  return openings
}
