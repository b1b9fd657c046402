import type { ComponentType } from 'react'

/** What the list of refused writes gets from an area. In a path, `*` is an id; the longest match counts. */
export type RefusedArea = {
  /** The record that a path stores, as it is called after «إضافة», «تعديل» and «حذف». */
  records: Record<string, string>
  /** For a path that does something else: what it does, such as «نقل مولود إلى سجل القطيع». */
  steps?: Record<string, string>
  /** Each contains a `ReopenRefused` or a `ReopenKept`. */
  forms?: ComponentType[]
}
