import { useState } from 'react'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { Icon } from '@/ui/icon'
import { useSingleRun } from '@/ui/use-single-run'
import { EVERYBODY, type Recipients } from './recipients'

export type Draft = { title: string; text: string; recipients: Recipients }

type Change = (change: Partial<Draft>) => void

const EMPTY: Draft = { title: '', text: '', recipients: EVERYBODY }

/**
 * A message that is being written, and how many people the last one reached. `deliver` sends it,
 * shows the result and returns that number; by `change` it can complete the draft first. A message that
 * reached nobody stays in the form.
 */
export function useDraft(deliver: (draft: Draft, change: Change) => Promise<number>) {
  const [draft, setDraft] = useState(EMPTY)
  const [reached, setReached] = useState(0)
  const change: Change = (changes) => setDraft((others) => ({ ...others, ...changes }))
  const { run: send, running: sending } = useSingleRun(async () => {
    setReached(0)
    const count = await deliver(draft, change)
    setReached(count)
    if (count > 0) setDraft(EMPTY)
  })
  return {
    draft,
    reached,
    send,
    sending,
    change,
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
