import { useSyncExternalStore } from 'react'
import { heldState } from '@/lib/held-state'
import { nameIn } from '@/lib/offline/record-names'
import type { ListedWrite } from '@/lib/offline/refused-writes'

export type EnteredValue = { label: string; text: string; isReplaced: boolean }

/** A write in people's words: what was done, to which record, and what was entered. */
export type WriteDescription = { action: string; name: string; entered: EnteredValue[] }

const byNameAlone = ({ recordName, body }: ListedWrite): WriteDescription => ({
  action: 'تغيير',
  name: recordName ?? nameIn(body) ?? '',
  entered: [],
})

const describer = heldState({ describe: byNameAlone })

/** The words belong to the business areas, which bring them once something was refused. */
export const describeWritesWith = (describe: (write: ListedWrite) => WriteDescription) =>
  describer.change({ describe })

export const useWriteDescription = (write: ListedWrite) =>
  useSyncExternalStore(describer.subscribe, describer.get).describe(write)
