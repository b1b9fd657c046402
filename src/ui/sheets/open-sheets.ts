import { useEffect } from 'react'

let open = 0

/** Whether a sheet is open, in which somebody may have typed. */
export const isSheetOpen = () => open > 0

export function useCountedSheet(isOpen: boolean) {
  useEffect(() => {
    if (!isOpen) return
    open += 1
    return () => {
      open -= 1
    }
  }, [isOpen])
}
