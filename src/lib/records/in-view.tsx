import { createContext, type ReactNode, use, useEffect, useEffectEvent, useState } from 'react'

/** A screen, a tab or a sheet: whether it is the shown one, and whether a sheet covers it. */
type Area = {
  isShown: boolean
  isCovered: boolean
  setCovers?: (change: (covers: number) => number) => void
}

const AreaContext = createContext<Area>({ isShown: true, isCovered: false })

/** Whether what is drawn here is seen: a hidden screen or tab stays mounted, but reads nothing. */
export function useInView() {
  const { isShown, isCovered } = use(AreaContext)
  return isShown && !isCovered
}

/** Runs each time what is drawn here comes into view. `useRecord` has `everyVisit` for this. */
export function useOnComingIntoView(action: () => unknown, enabled = true) {
  const inView = useInView() && enabled
  const run = useEffectEvent(action)
  useEffect(() => {
    if (inView) run()
  }, [inView])
}

export function InView({ value, children }: { value: boolean; children: ReactNode }) {
  const outer = useInView()
  return <OwnArea isShown={outer && value}>{children}</OwnArea>
}

/**
 * Goes around the whole of a sheet that reads its record itself: its hooks and further sheets too.
 * While it is open, the rest of the screen or tab under it reads nothing, and catches up when it
 * closes. Not for a sheet that shows a row of the list under it, because that must go on reading.
 */
export function PausesScreenBelow({
  visible,
  children,
}: {
  visible: boolean
  children: ReactNode
}) {
  const { isShown, setCovers } = use(AreaContext)
  useEffect(() => {
    if (!visible) return
    setCovers?.((covers) => covers + 1)
    return () => setCovers?.((covers) => covers - 1)
  }, [visible, setCovers])
  return <OwnArea isShown={isShown && visible}>{children}</OwnArea>
}

function OwnArea({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  const [covers, setCovers] = useState(0)
  return <AreaContext value={{ isShown, isCovered: covers > 0, setCovers }}>{children}</AreaContext>
}
