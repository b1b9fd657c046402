import type { ComponentType } from 'react'
import type { Option } from '@/lib/labels'
import type { RefusedWrite } from '@/lib/offline/refused-writes'

/** How stored keys read: a table of labels or of statuses, or the options of a form. */
export type ValueTable = Record<string, string | { label: string }> | readonly Option[]

/**
 * The word of each field, with its table where it holds keys; null for one that nobody enters. A
 * name holds at any depth of the body, `rows.name` only within `rows`. An id reads as the name of
 * its record.
 */
export type FieldWords = Record<string, string | [word: string, values: ValueTable] | null>

export type WriteWords = {
  /** What the record is called after «إضافة», «تعديل» and «حذف». */
  kind: string
  /** In place of these three, for a path that does something else. */
  verb?: string
  fields?: FieldWords
  /** The body with what travels as text in it taken apart. */
  unpacked?: object
}

/** What an area's `refused.ts` tells the list of refused writes. */
export type RefusedArea = {
  /** By the beginning of the path, with `*` for an id; the longest that fits holds. */
  writes: Record<string, WriteWords | ((write: RefusedWrite) => Promise<WriteWords>)>
  /** Each holds a `RefusedEntry` or a `KeptEntry`. */
  forms?: ComponentType[]
}
