import { useSyncExternalStore } from 'react'
import { createState } from '@/lib/async/create-state'
import { nameIn } from '@/lib/offline/record-names'
import type { DescribedWrite, RefusedWrite } from '@/lib/offline/queued-mutation'

type Describer = (write: Pick<RefusedWrite, 'method' | 'path'>) => string

const describer = createState<{ actionOf: Describer }>({ actionOf: () => 'تغيير' })

/** The words belong to the business areas, which set them once something was refused. */
export const describeWritesWith = (actionOf: Describer) => describer.change({ actionOf })

/** A write in people's words: what was done, and to which record. */
export function useWriteDescription({ recordName, body, ...write }: DescribedWrite) {
  const { actionOf } = useSyncExternalStore(describer.subscribe, describer.get)
  // A new record has its name in the body; `recordName` is that of what it belongs to.
  const names = write.method === 'POST' ? [nameIn(body), recordName] : [recordName ?? nameIn(body)]
  return {
    action: [actionOf(write), ...write.steps].join(': '),
    name: names.filter(Boolean).join(' — '),
  }
}
