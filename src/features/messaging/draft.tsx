import { useState } from 'react'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { Icon } from '@/ui/icon'
import { EVERYBODY, type Recipients } from './recipients'

export type Draft = { title: string; text: string; recipients: Recipients }

const EMPTY: Draft = { title: '', text: '', recipients: EVERYBODY }

/** A message while it is written, and how many the last one reached. */
export function useDraft() {
  const [draft, setDraft] = useState(EMPTY)
  const [reached, setReached] = useState(0)
  return {
    draft,
    reached,
    change: (change: Partial<Draft>) => setDraft((others) => ({ ...others, ...change })),
    /** A message that reached nobody stays in the form. */
    noteReached(count: number) {
      setReached(count)
      if (count > 0) setDraft(EMPTY)
    },
  }
}

type SendButtonProps = { label: string; isReady: boolean; sending: boolean; send: () => unknown }

export function SendButton({ label, isReady, sending, send }: SendButtonProps) {
  const { isSupportMode } = useSupportMode()
  return (
    <Button
      label={label}
      icon={<Icon name="send" size={18} color="primaryForeground" />}
      disabled={!isReady || isSupportMode}
      loading={sending}
      onPress={() => send()}
    />
  )
}
