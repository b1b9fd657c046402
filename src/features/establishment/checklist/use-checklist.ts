import { apiDelete, apiPatch, apiPost } from '@/lib/api'
import { applyChanges, type Changes, ownChange, replacesField } from '@/lib/own-changes'
import { isOnServer, readRows, useRecord, useWrite, type Waiting, WEEK } from '@/lib/records'
import { platformAlert } from '@/ui/sheets/dialogs'
import { type InfrastructureItem, phaseSync } from './infra-items'
import type { InfraSection } from './infra-sections'
import { type FarmPhase, withCompletionTime } from '../phases/phases'
import type { ItemValues } from './section-changes'
import { checklistPath, phasesPath, withWaitingItem } from '../waiting-writes'

type Item = Waiting<InfrastructureItem>

export type ItemChanges = Changes<ItemValues>

const readItems = async (farmId: string) => (await readRows<Item>(checklistPath(farmId))).rows

/** What was entered in a farm's checklist, with what waits on the phone. */
export const useChecklist = (farmId: string) =>
  useRecord({
    key: ['farm-checklist', farmId],
    read: () => readItems(farmId),
    offlineCopy: { key: `farm:${farmId}:checklist`, seconds: WEEK },
    applyWrite: withWaitingItem(farmId),
  })

type Save = {
  section: InfraSection
  /** What has been entered for the section so far. */
  item: Item | undefined
  values: ItemValues
  changes: ItemChanges
}

/** Saves and deletes the items of a checklist. With `phases`, a save also updates the item's phase. */
export function useChecklistWrites(farmId: string, items: Item[], phases?: FarmPhase[]) {
  const path = checklistPath(farmId)
  const sendPhaseSync = usePhaseSync(farmId, phases)
  const deletion = useWrite((id: string) => apiDelete(`${path}/${id}`), { record: (id) => id })

  const saving = useWrite(
    async ({ section: { key, label }, item, values, changes }: Save) => {
      // An item that still waits has no id yet. A second creation becomes a change to it.
      const stored = item && isOnServer(item) ? item : undefined
      const send = () => {
        if (!stored) {
          const created = { item_type: key, label, ...values, ...changes }
          return apiPost(path, created, { storedIn: { path, like: { item_type: key } } })
        }
        if (Object.keys(changes).length === 0) return null
        const storedIn = { path, id: stored.id }
        return apiPatch(`${path}/${stored.id}`, withCompletionTime(changes, stored), { storedIn })
      }
      if (!phases) return send()
      const saved = stored
        ? { ...stored, ...applyChanges(changes, stored) }
        : { id: '', item_type: key, label, ...values }
      const isStep = changes.status !== undefined && replacesField(changes.status)
      const answer = Promise.resolve(send())
      const synced = sendPhaseSync(
        phaseSync({ saved, isStep, items, phases }),
        stored ? `${path}/${stored.id}` : path,
      )
      // A failed update of the phase is reported only if the item itself was saved.
      await answer
      await synced()
      return answer
    },
    { record: ({ section }) => section.key },
  )

  return { save: saving.run, remove: deletion.run }
}

type Sync = ReturnType<typeof phaseSync>

/** Fields that the section leaves unchanged keep what a colleague has stored in the phase meanwhile. */
function phaseChanges({ infra_key, phase_type, ...synced }: Sync, phase: FarmPhase | undefined) {
  const changes = Object.entries(synced).map(([field, value]) => {
    const shown = phase?.[field as keyof typeof synced] ?? null
    return [field, phase ? ownChange<unknown>(shown, value) : value]
  })
  return { infra_key, phase_type, ...Object.fromEntries(changes) }
}

/**
 * Updates the phase of an item that was saved. Both writes are kept on the phone together. If this one
 * fails, the item stays saved, and the update can be tried again.
 */
function usePhaseSync(farmId: string, phases: readonly Waiting<FarmPhase>[] = []) {
  const path = phasesPath(farmId)
  const sync = useWrite(({ body, follows }: { body: Sync; follows?: string }) => {
    const phase = phases.find((one) => one.phase_type === body.phase_type && isOnServer(one))
    const storedIn = phase && { path, id: phase.id }
    return apiPost(`${path}/sync`, phaseChanges(body, phase), {
      entry: body.infra_key,
      follows,
      storedIn,
    })
  })

  /** Sends the update at once, and returns a function that reports a failure. */
  const send = (body: Sync, follows?: string) => {
    const sending = sync.run({ body, follows })
    return async () => {
      const { error } = await sending
      if (error === null) return
      platformAlert('خطأ', `حُفظ القسم، لكن تعذّر تحديث مرحلته.\n${error}`, [
        { text: 'إلغاء', style: 'cancel' },
        { text: 'إعادة المحاولة', onPress: () => void send(body)() },
      ])
    }
  }

  return send
}
