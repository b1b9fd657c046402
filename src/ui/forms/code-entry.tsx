import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useFormContext, useFormState, useWatch } from 'react-hook-form'
import { apiGetFast } from '@/lib/api'
import { leftToRight } from '@/lib/text/left-to-right'
import { entriesOf } from './entries'

const { TextEntry } = entriesOf<Record<string, string>>()

type CodeEntryProps = {
  name: string
  label: string
  placeholder?: string
  /** Where the server names the next free code. */
  path: string
  optional?: boolean
}

/**
 * A new record's number. The next free one fills the empty field, or is a hint if the field has
 * another one. If a colleague has taken the proposed number meanwhile, the next one replaces it.
 */
export function CodeEntry({ name, label, placeholder, path, optional }: CodeEntryProps) {
  const { getValues, setValue } = useFormContext()
  const { errors, submitCount } = useFormState()
  const typed = useWatch({ name })
  const proposed = useRef('')
  const { suggested, loading } = useNextCode(path, submitCount, (code) => {
    const entered = getValues(name)
    if (entered && !(errors.root?.refused && entered === proposed.current)) return
    proposed.current = code
    setValue(name, code)
  })
  const isOther = suggested !== null && suggested !== typed
  return (
    <TextEntry
      name={name}
      label={label}
      required={!optional}
      autoCapitalize="characters"
      placeholder={loading ? 'جاري التحميل...' : placeholder}
      hint={isOther ? `الرقم المتاح التالي: ${leftToRight(suggested)}` : undefined}
    />
  )
}

/** Reads the next free code, and again after each `press` of the form's button. */
function useNextCode(path: string, press: number, offer: (code: string) => void) {
  const [answer, setAnswer] = useState<{ code: string | null }>()
  const onCode = useEffectEvent(offer)

  useEffect(() => {
    let wanted = true
    const settle = (code: string | null) => {
      if (!wanted) return
      setAnswer({ code })
      if (code) onCode(code)
    }
    // Without an answer the person types a code.
    apiGetFast<{ code?: string }>(path).then(
      ({ code }) => settle(code || null),
      () => settle(null),
    )
    return () => {
      wanted = false
    }
  }, [path, press])

  return { suggested: answer?.code ?? null, loading: !answer }
}
