import { useState } from 'react'

type Typed = { text: string; over: string }

/** A text field that follows what is stored, except for what is typed and not saved yet. */
export function useTypedOver(stored: string) {
  const [typed, setTyped] = useState<Typed | null>(null)
  if (typed?.text === stored) setTyped(null)
  const { text, over } = typed ?? { text: stored, over: stored }
  return {
    text,
    /** What stood there when the typing began. */
    over,
    type: (next: string) => setTyped({ text: next, over }),
    isChanged: text !== stored,
    /** Follows what is stored again, unless somebody typed on while it was saved. */
    follow: (saved: string) =>
      setTyped((now) => (!now || now.text === saved ? null : { ...now, over: saved })),
  }
}
