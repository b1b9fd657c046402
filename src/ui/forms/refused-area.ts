import type { ComponentType } from 'react'

/** What an area's `refused.ts` tells the list of refused writes; a path has `*` for an id, and the longest that fits holds. */
export type RefusedArea = {
  /** What is stored under a path, as it is called after «إضافة», «تعديل» and «حذف». */
  records: Record<string, string>
  /** What is done at a path that does something else. */
  steps?: Record<string, string>
  /** Each holds a `ReopenRefused` or a `ReopenKept`. */
  forms?: ComponentType[]
}
