import { useEffect, useEffectEvent, useState } from 'react'
import { useFormContext, useFormState, useWatch } from 'react-hook-form'
import { apiGetFast } from '@/lib/api'
import { leftToRight } from '@/lib/left-to-right'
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

/** A new record's number. The free one fills the empty field; beside another one it stays a hint. */
export function CodeEntry({ name, label, placeholder, path, optional }: CodeEntryProps) {
  const { getValues, setValue } = useFormContext()
  const typed = useWatch({ name })
  const { suggested, loading } = useNextCode(path, (code) => {
    if (!getValues(name)) setValue(name, code)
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

function useNextCode(path: string, offer: (code: string) => void) {
  // A save is refused when a colleague has taken the number meanwhile.
  const { submitCount } = useFormState()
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
  }, [path, submitCount])

  return { suggested: answer?.code ?? null, loading: !answer }
}
