import type { ReactNode } from 'react'
import { FailureLine } from '@/ui/states/failure-line'
import { Loaded } from '@/ui/states/loaded'
import { TabPage } from '@/ui/bars/tab-page'

/** What `useRecord` returns. */
type Figures<T> = {
  data: T | undefined
  error: string | null
  expired: string | null
  refresh: () => unknown
}

type FiguresProps<T> = {
  of: Figures<T>
  loadingMessage?: string
  children: (data: T) => ReactNode
}

/** Figures once they are loaded. If they expire, a line above says why they can't be read anew. */
export const LoadedFigures = <T,>({ of, loadingMessage, children }: FiguresProps<T>) => (
  <>
    <FailureLine band text={of.expired} onRetry={of.refresh} />
    <Loaded record={of} loadingMessage={loadingMessage ?? 'جاري التحميل…'}>
      {children}
    </Loaded>
  </>
)

export const FiguresPage = <T,>({ children, ...figures }: FiguresProps<T>) => (
  <LoadedFigures {...figures}>
    {(data) => <TabPage reloads>{children(data)}</TabPage>}
  </LoadedFigures>
)
