import { createContext, type RefObject, use, useEffect } from 'react'
import { get } from 'react-hook-form'
import type { EnteredLine } from '@/lib/offline/queued-mutation'
import { isSameValue } from '@/lib/own-changes'

/** What the fields of a form show at the moment, by their names. */
export type ShownFields = Map<string, Omit<EnteredLine, 'field'>>

export const ShownFieldsContext = createContext<RefObject<ShownFields> | null>(null)

/** The title of a list's row, such as «علاج 2», which precedes the labels of its fields. */
export const RowTitleContext = createContext('')

/** Tells the form around a field what the list of refused writes should show of it. */
export function useShownField(field: string, label: string, text: string) {
  const fields = use(ShownFieldsContext)
  const row = use(RowTitleContext)
  useEffect(() => {
    const plain = label.replace(/ (\(اختياري\)|- اختياري)$/, '')
    fields?.current.set(field, { label: row ? `${row}: ${plain}` : plain, text })
  }, [fields, field, row, label, text])
  useEffect(() => () => void fields?.current.delete(field), [fields, field])
}

/** The fields that were filled in; or, with the values `before` an edit, those that were changed. */
export const enteredLines = (fields: ShownFields, typed: object, before?: object): EnteredLine[] =>
  [...fields].flatMap(([field, { label, text }]) => {
    const [old, current] = [before && get(before, field), get(typed, field)]
    if (isSameValue(old, current) || !(old || (current && text))) return []
    return { field, label, text: text || '(فارغ)' }
  })
