import { type RefusedWrite, reopenAction } from '@/lib/offline/refused-writes'
import { discard, readRefusedWrites, sendAgain } from '@/lib/offline/store'
import { platformAlert } from '@/ui/dialogs'

const TITLE = 'تغييرات لم تُحفظ'
const NO_REASON = 'لم يذكر الخادم السبب'

const reasonOf = ({ error }: RefusedWrite) => error || NO_REASON

/** Says why the server refused what was entered here, and what can be done about it. */
export async function showRefusedWrites() {
  const refused = await readRefusedWrites()
  const correctable = refused.find(reopenAction)
  if (correctable) return showCorrectable(correctable)
  if (!refused.length) return

  const reasons = [...new Set(refused.map(reasonOf))]
  platformAlert(TITLE, reasons.join('\n'), [
    { text: 'إلغاء', style: 'cancel' },
    { text: 'تجاهل', style: 'destructive', onPress: () => forEach(refused, discard) },
    { text: 'إعادة الإرسال', onPress: () => forEach(refused, sendAgain) },
  ])
}

/** What was entered in a form opens there again, to be put right and sent anew. */
function showCorrectable(write: RefusedWrite) {
  platformAlert(TITLE, reasonOf(write), [
    { text: 'إلغاء', style: 'cancel' },
    { text: 'تجاهل', style: 'destructive', onPress: () => void discard(write.id) },
    { text: 'تعديل وإعادة الإرسال', onPress: reopenAction(write) },
  ])
}

/** One after the other, so that they keep their order in the queue. */
async function forEach(writes: RefusedWrite[], act: (id: number) => Promise<unknown>) {
  for (const { id } of writes) await act(id)
}
