import type { ReactNode } from 'react'
import { ErrorState } from './error-state'
import { LoadingSpinner } from './loading-spinner'

type LoadedProps<T> = {
  /** The result of `useRecord`. */
  record: { data: T | undefined; error: string | null; refresh: () => unknown }
  loadingMessage?: string
  /** The title above the reason of a failure. */
  errorTitle?: string
  /** For a card or a part of a page: the spinner is small and takes only the space it needs. */
  inline?: boolean
  children: (data: T) => ReactNode
}

/** Draws what was read. Until then it shows a spinner, or the failure with a button to try again. */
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
