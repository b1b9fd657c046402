import { useEffect } from 'react'
import { cacheDelete, cacheGet, cacheSet } from '@/lib/offline/store'
import { WEEK } from '@/lib/records'
import { platformAlert } from '@/ui/sheets/dialogs'

type Note = { mother: string | null; births: number }

const keyOf = (projectId: string) => `unsent_births:${projectId}`

/**
 * Births need their mother's id, so those of a new mother are stored only after the server has answered.
 * If the app ends before that, this note says that they were not saved.
 */
export const noteUnsentBirths = (projectId: string, note: Note) =>
  cacheSet(keyOf(projectId), note, WEEK)

export const forgetUnsentBirths = (projectId: string) => cacheDelete(keyOf(projectId))

/** Says once that an earlier run of the app ended before it had stored a new mother's births. */
export function useUnsentBirthsNotice(projectId: string) {
  useEffect(() => {
    void cacheGet<Note>(keyOf(projectId)).then((note) => {
      if (!note) return
      void forgetUnsentBirths(projectId)
      platformAlert(
        'تنبيه',
        `أُغلق التطبيق أثناء حفظ الأم «${note.mother ?? '---'}»، فلم تُحفظ ولاداتها (${note.births}). ابحث عنها في السجل ثم أدخل ما ينقص.`,
      )
    })
  }, [projectId])
}
