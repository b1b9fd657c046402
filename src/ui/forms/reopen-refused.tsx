import { type ReactNode, useEffect, useState } from 'react'
import type { RefusedWrite } from '@/lib/offline/queued-mutation'
import { beginCorrection, registerReopen } from '@/lib/offline/reopeners'
import { enteredRow, type RecordKind } from '@/lib/records'

/** What the form of a new record takes, so that a refused one can be put right in it. */
export type NewRecordFormProps<Row> = {
  visible: boolean
  onClose: () => void
  prefill?: Partial<Row>
  onSaved?: () => void
}

/** The same for the form of a refused one. */
export type ReopenedFormProps<Row> = Required<Omit<NewRecordFormProps<Row>, 'onSaved'>>

type RefusedEntryProps<Row> = {
  /** For records that lie under others, the pattern of their paths. */
  kind: RecordKind<Row> | RegExp
  children: (form: ReopenedFormProps<Row>, path: string, about: unknown) => ReactNode
}

function enteredBy<Row>(kind: RecordKind<Row> | RegExp, write: RefusedWrite) {
  if (!(kind instanceof RegExp)) return enteredRow(kind, write)
  return write.method === 'POST' && kind.test(write.path) ? (write.body as Partial<Row>) : undefined
}

/**
 * Brings a new record that the server refused back into its form. It stays among the refused writes
 * until what is saved there takes its place.
 */
export function ReopenRefused<Row>({ kind, children }: RefusedEntryProps<Row>) {
  const [refused, setRefused] = useState<RefusedWrite | null>(null)
  useEffect(() => registerReopen((write) => !!enteredBy(kind, write), setRefused), [kind])
  useEffect(() => (refused ? beginCorrection(refused) : undefined), [refused])
  const prefill = refused && enteredBy(kind, refused)
  if (!prefill) return null
  const form = { visible: true, prefill, onClose: () => setRefused(null) }
  return children(form, refused.path, refused.about)
}
