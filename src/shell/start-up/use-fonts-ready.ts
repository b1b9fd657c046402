import { loadAsync, useFonts } from 'expo-font'
import { useEffect, useState } from 'react'
import { fonts } from '@/ui/fonts'

const TIMEOUT_MS = 5000

// Loading begins before the first drawing needs them.
loadAsync(fonts).catch(() => {})

/** True when the typefaces are loaded, can't be loaded, or take too long. */
export function useFontsReady() {
  const [loaded, error] = useFonts(fonts)
  const [waited, setWaited] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setWaited(true), TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [])
  return loaded || error !== null || waited
}
