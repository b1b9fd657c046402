import { useEffect } from 'react'
import { cacheDelete, cacheGet, cacheSet } from '@/lib/offline/store'
import { WEEK } from '@/lib/records'
import { platformAlert } from '@/ui/sheets/dialogs'

type Note = { mother: string | null; births: number }

const keyOf = (projectId: string) => `unsent_births:${projectId}`

/**
 * The births of a new mother can't lie on the phone before the server has given her an id. Until
 * then a note stands for them, which an app that is ended meanwhile finds again.
 */
export const noteUnsentBirths = (projectId: string, note: Note) =>
  cacheSet(keyOf(projectId), note, WEEK)

export const forgetUnsentBirths = (projectId: string) => cacheDelete(keyOf(projectId))

/** Tells once of the births that an earlier run of the app could not send. */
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
