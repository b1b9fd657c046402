import { useState } from 'react'

/** A text field that follows what is stored, except for what is typed and not saved yet. */
export function useTypedOver(stored: string) {
  const [typed, type] = useState<string | null>(null)
  if (typed === stored) type(null)
  return { text: typed ?? stored, type, isChanged: typed !== null && typed !== stored }
}
