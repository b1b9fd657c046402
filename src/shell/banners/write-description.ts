import { useEffect, useState, useSyncExternalStore } from 'react'
import { heldState } from '@/lib/held-state'
import { nameIn } from '@/lib/offline/record-names'
import type { DescribedWrite } from '@/lib/offline/refused-writes'

type EnteredValue = { label: string; text: string; isReplaced: boolean }

/** A write in people's words: what was done, to which record, and what was entered. */
export type WriteDescription = { action: string; name: string; entered: EnteredValue[] }

const byNameAlone = ({ recordName, body }: DescribedWrite): WriteDescription => ({
  action: 'تغيير',
  name: recordName ?? nameIn(body) ?? '',
  entered: [],
})

type Describer = (write: DescribedWrite) => Promise<WriteDescription>

const describer = heldState<{ describe?: Describer }>({})

/** The words belong to the business areas, which bring them once something was refused. */
export const describeWritesWith = (describe: Describer) => describer.change({ describe })

export function useWriteDescription(write: DescribedWrite) {
  const { describe } = useSyncExternalStore(describer.subscribe, describer.get)
  const [description, setDescription] = useState<WriteDescription>()
  useEffect(() => {
    let isNewest = true
    void describe?.(write).then((described) => isNewest && setDescription(described))
    return () => {
      isNewest = false
    }
  }, [describe, write])
  return description ?? byNameAlone(write)
}
