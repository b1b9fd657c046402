import { type ReactNode, useEffect, useState } from 'react'
import type { RefusedWrite } from '@/lib/offline/queued-mutation'
import { beginCorrection, registerReopen } from '@/lib/offline/reopeners'
import { enteredRow, type RecordKind } from '@/lib/records'

/** The props of a form for new records, in which a refused record can be corrected. */
export type NewRecordFormProps<Row> = {
  visible: boolean
  onClose: () => void
  prefill?: Partial<Row>
  onSaved?: () => void
}

/** The props with which such a form opens for a refused record. */
export type ReopenedFormProps<Row> = Required<Omit<NewRecordFormProps<Row>, 'onSaved'>>

type ReopenRefusedProps<Row> = {
  /** The kind of the refused records, or a pattern of the paths at which they are created. */
  kind: RecordKind<Row> | RegExp
  /** `about` is what the write was given under that name: what its path and body lack. */
  children: (form: ReopenedFormProps<Row>, path: string, about: unknown) => ReactNode
}

function enteredBy<Row>(kind: RecordKind<Row> | RegExp, write: RefusedWrite) {
  if (!(kind instanceof RegExp)) return enteredRow(kind, write)
  return write.method === 'POST' && kind.test(write.path) ? (write.body as Partial<Row>) : undefined
}

/**
 * Opens a new record that the server refused in its form again. It stays in the list of refused
 * writes until a save of this form replaces it.
 */
export function ReopenRefused<Row>({ kind, children }: ReopenRefusedProps<Row>) {
  const [refused, setRefused] = useState<RefusedWrite | null>(null)
  useEffect(() => registerReopen((write) => !!enteredBy(kind, write), setRefused), [kind])
  useEffect(() => (refused ? beginCorrection(refused) : undefined), [refused])
  const prefill = refused && enteredBy(kind, refused)
  if (!prefill) return null
  const form = { visible: true, prefill, onClose: () => setRefused(null) }
  return children(form, refused.path, refused.about)
}
