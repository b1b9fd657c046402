import { useState } from 'react'

/**
 * For forms with fields that can be unfinished, such as half a date: the field reports it, and the
 * form can't be saved meanwhile.
 *
 *     const validity = useValidity()
 *     <DateField onValidity={validity.report('start_date')} … />
 *     <Button disabled={!validity.ok} … />
 */
export function useValidity() {
  const [wrong, setWrong] = useState<readonly string[]>([])
  const report = (field: string) => (ok: boolean) =>
    setWrong((names) => {
      if (names.includes(field) !== ok) return names
      return ok ? names.filter((name) => name !== field) : [...names, field]
    })
  return { ok: wrong.length === 0, report }
}
