import { useRef } from 'react'
import { apiGet, apiPost } from '@/lib/api'
import { isRefusal } from '@/lib/api/errors'
import { useWrite } from '@/lib/records'

/** The records that are entered here with a few words and get the next free code by themselves. */
export type PersonKind = {
  path: '/customers' | '/employees'
  codeField: 'customer_code' | 'employee_code'
  /** What each of them is created with. */
  fixed: object
  failure: string
}

export const customerOfType = (type: string, failure: string): PersonKind => ({
  path: '/customers',
  codeField: 'customer_code',
  fixed: { country: 'SA', type, status: 'active' },
  failure,
})

export type CodedPerson = Partial<Record<PersonKind['codeField'], string | null>>

const numberOf = (code?: string | null) => Number(/\d+$/.exec(code ?? '')?.[0] ?? 0)

/**
 * Creates one for the operator, or for a subscriber account that has these `people` so far. It never
 * waits on the phone.
 */
export function useCreatePerson(
  kind: PersonKind,
  for_subscription_id?: string,
  people: readonly CodedPerson[] = [],
) {
  const { path, codeField, fixed, failure } = kind
  // Until the server has answered clearly, a repeat is the same write only under the same code.
  const unanswered = useRef<string | undefined>(undefined)
  /** The number that was refused last: whoever was archived keeps theirs, and is in no list. */
  const taken = useRef(0)

  const nextCode = async () => {
    const query = for_subscription_id ? `?${new URLSearchParams({ for_subscription_id })}` : ''
    const { code } = await apiGet<{ code?: string }>(`${path}/next-code${query}`)
    // Not every server counts the account's own people.
    const highest = Math.max(taken.current, ...people.map((person) => numberOf(person[codeField])))
    return code?.replace(/\d+$/, (digits) =>
      String(Math.max(Number(digits), highest + 1)).padStart(digits.length, '0'),
    )
  }
  const create = async (fields: object) => {
    const code = unanswered.current ?? (await nextCode())
    if (!code) throw new Error(failure)
    const body = { ...fields, ...fixed, [codeField]: code, for_subscription_id }
    const { id } = await apiPost<{ id?: string }>(path, body, { queue: false }).catch((error) => {
      unanswered.current = isRefusal(error) ? undefined : code
      if (isRefusal(error)) taken.current = numberOf(code)
      throw error
    })
    unanswered.current = undefined
    if (!id) throw new Error(failure)
    return id
  }
  return useWrite(create, { fallback: failure }).run
}
