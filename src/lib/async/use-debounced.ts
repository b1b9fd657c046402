import { useEffect, useState } from 'react'

/** The value once it has stopped changing for a moment, so that typing sends no request per letter. */
export function useDebounced<T>(value: T, milliseconds = 300) {
  const [settled, setSettled] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), milliseconds)
    return () => clearTimeout(timer)
  }, [value, milliseconds])
  return settled
}
