import { createContext, type RefObject, use, useEffect } from 'react'
import { get } from 'react-hook-form'
import type { EnteredLine } from '@/lib/offline/queued-mutation'
import { isSameValue } from '@/lib/own-changes'

/** What the fields of a form show at the moment, by their names. */
export type ShownFields = Map<string, Omit<EnteredLine, 'field'>>

export const ShownFieldsContext = createContext<RefObject<ShownFields> | null>(null)

/** What the fields of a list's row are called by, such as «علاج 2». */
export const RowTitleContext = createContext('')

/** Tells the form around a field what is to be read of it, should the server refuse what is saved. */
export function useShownField(field: string, label: string, text: string) {
  const fields = use(ShownFieldsContext)
  const row = use(RowTitleContext)
  useEffect(() => {
    const plain = label.replace(/ (\(اختياري\)|- اختياري)$/, '')
    fields?.current.set(field, { label: row ? `${row}: ${plain}` : plain, text })
  }, [fields, field, row, label, text])
  useEffect(() => () => void fields?.current.delete(field), [fields, field])
}

/** What was entered into the fields, `before` being what a record to change held. */
export const enteredLines = (fields: ShownFields, typed: object, before?: object): EnteredLine[] =>
  [...fields].flatMap(([field, { label, text }]) => {
    const [held, holds] = [before && get(before, field), get(typed, field)]
    if (isSameValue(held, holds) || !(held || (holds && text))) return []
    return { field, label, text: text || '(فارغ)' }
  })
