import { useState } from 'react'

type Typed = { text: string; before: string }

/** For a text field that shows the stored text until somebody types, and again after the save. */
export function useTypedOver(stored: string) {
  const [typed, setTyped] = useState<Typed | null>(null)
  if (typed?.text === stored) setTyped(null)
  const { text, before } = typed ?? { text: stored, before: stored }
  return {
    text,
    /** What was stored when the typing began, or by the last save since. */
    before,
    type: (next: string) => setTyped({ text: next, before }),
    isChanged: text !== stored,
    /** Call after a save: shows the stored text again, unless somebody typed on meanwhile. */
    markSaved: (saved: string) =>
      setTyped((now) => (!now || now.text === saved ? null : { ...now, before: saved })),
  }
}
