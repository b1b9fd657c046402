import { useRef } from 'react'
import { apiGet, apiPost } from '@/lib/api'
import { isRefusal } from '@/lib/api/errors'
import { useWrite } from '@/lib/records'

/** A register to which people are added here with a few fields, and the next free code. */
export type PersonKind = {
  path: '/customers' | '/employees'
  codeField: 'customer_code' | 'employee_code'
  /** The fields that are the same for each new person. */
  fixedFields: object
  failure: string
}

export const customersOfType = (type: string, failure: string): PersonKind => ({
  path: '/customers',
  codeField: 'customer_code',
  fixedFields: { country: 'SA', type, status: 'active' },
  failure,
})

export type CodedPerson = Partial<Record<PersonKind['codeField'], string | null>>

const numberOf = (code?: string | null) => Number(/\d+$/.exec(code ?? '')?.[0] ?? 0)

/**
 * Creates a person for the operator, or for a subscriber company that has these `people` so far. It
 * never waits on the phone.
 */
export function useCreatePerson(
  kind: PersonKind,
  for_subscription_id?: string,
  people: readonly CodedPerson[] = [],
) {
  const { path, codeField, fixedFields, failure } = kind
  // After an unclear answer, the next try must use the same code, or a second person is created.
  const unansweredCode = useRef<string | undefined>(undefined)
  /** The number that was refused last: somebody archived may have it, who is not among `people`. */
  const refusedNumber = useRef(0)

  const nextCode = async () => {
    const query = for_subscription_id ? `?${new URLSearchParams({ for_subscription_id })}` : ''
    const { code } = await apiGet<{ code?: string }>(`${path}/next-code${query}`)
    // Some servers suggest a code without looking at the company's own people.
    const highest = Math.max(
      refusedNumber.current,
      ...people.map((person) => numberOf(person[codeField])),
    )
    return code?.replace(/\d+$/, (digits) =>
      String(Math.max(Number(digits), highest + 1)).padStart(digits.length, '0'),
    )
  }
  const create = async (fields: object) => {
    const code = unansweredCode.current ?? (await nextCode())
    if (!code) throw new Error(failure)
    const body = { ...fields, ...fixedFields, [codeField]: code, for_subscription_id }
    const { id } = await apiPost<{ id?: string }>(path, body, { queue: false }).catch((error) => {
      unansweredCode.current = isRefusal(error) ? undefined : code
      if (isRefusal(error)) refusedNumber.current = numberOf(code)
      throw error
    })
    unansweredCode.current = undefined
    if (!id) throw new Error(failure)
    return id
  }
  return useWrite(create, { fallback: failure }).run
}
