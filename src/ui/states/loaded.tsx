import type { ReactNode } from 'react'
import { ErrorState } from './error-state'
import { LoadingSpinner } from './loading-spinner'

type LoadedProps<T> = {
  /** What `useRecord` gives. */
  record: { data: T | undefined; error: string | null; refresh: () => unknown }
  loadingMessage?: string
  /** Stands above the reason of a failure. */
  errorTitle?: string
  /** Within a card or among other things: the spinner is small and takes no more room than it needs. */
  inline?: boolean
  children: (data: T) => ReactNode
}

/** What was read; until then a spinner, or the failure with a way to try again. */
export function Loaded<T>({
  record,
  loadingMessage,
  errorTitle,
  inline,
  children,
}: LoadedProps<T>) {
  const { data, error, refresh } = record
  if (data !== undefined) return children(data)
  if (error) return <ErrorState title={errorTitle} description={error} onRetry={refresh} />
  return (
    <LoadingSpinner
      message={loadingMessage}
      size={inline ? 'small' : 'large'}
      fullScreen={!inline}
    />
  )
}
