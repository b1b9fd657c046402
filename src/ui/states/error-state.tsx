/*
 * Shows an error with a retry button and, unless switched off, retries once by itself after a
 * countdown. A press and the timer run the same function, which marks the retry as done and
 * thereby ends the countdown.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { Button } from '../button'
import { StatePanel } from './state-panel'
import { Text } from '../text'

type ErrorStateProps = {
  title?: string
  description?: string
  onRetry?: () => void
  /** Delay of the one automatic retry; false or 0 switches it off. */
  autoRetryMs?: number | false
}

/**
 * Chooses the icon from the wording of the description, so a changed text can change the icon.
 */
const aboutConnection = /fetch|network|اتصال|تحقق/

export function ErrorState({
  title = 'حدث خطأ',
  description = 'يرجى المحاولة مرة أخرى',
  onRetry,
  autoRetryMs = 30000,
}: ErrorStateProps) {
  // Zero means no automatic retry, which is also the case without a handler.
  const delay = onRetry && autoRetryMs ? autoRetryMs : 0
  const [secondsLeft, setSecondsLeft] = useState(Math.round(delay / 1000))
  const [retried, setRetried] = useState(false)

  const retry = () => {
    setRetried(true)
    onRetry?.()
  }
  // Calls the latest onRetry, so a new handler at each render does not restart the wait.
  const retryWhenDue = useEffectEvent(retry)

  useEffect(() => {
    if (!delay || retried) return
    // Only the display depends on this count; the retry has its own timer.
    const count = setInterval(() => setSecondsLeft((seconds) => Math.max(0, seconds - 1)), 1000)
    const wait = setTimeout(() => retryWhenDue(), delay)
    return () => {
      clearInterval(count)
      clearTimeout(wait)
    }
  }, [delay, retried])

  return (
    <StatePanel
      icon={aboutConnection.test(description) ? 'wifi-off' : 'alert-circle'}
      tone="danger"
      title={title}
      description={description}
    >
      {delay > 0 && !retried && secondsLeft > 0 ? (
        <Text size={12} color="mutedForeground">
          {`إعادة الاتصال تلقائياً خلال ${secondsLeft}ث`}
        </Text>
      ) : null}
      {onRetry ? <Button variant="outline" label="إعادة المحاولة الآن" onPress={retry} /> : null}
    </StatePanel>
  )
}
