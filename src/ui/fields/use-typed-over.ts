import { useState } from 'react'

type Typed = { text: string; over: string }

/** For a text field that shows the stored text until somebody types, and again after the save. */
export function useTypedOver(stored: string) {
  const [typed, setTyped] = useState<Typed | null>(null)
  if (typed?.text === stored) setTyped(null)
  const { text, over } = typed ?? { text: stored, over: stored }
  return {
    text,
    /** The stored text when the typing began. */
    over,
    type: (next: string) => setTyped({ text: next, over }),
    isChanged: text !== stored,
    /** Call after a save: shows the stored text again, unless somebody typed on meanwhile. */
    follow: (saved: string) =>
      setTyped((now) => (!now || now.text === saved ? null : { ...now, over: saved })),
  }
}
