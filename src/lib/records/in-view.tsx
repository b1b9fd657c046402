import { createContext, type ReactNode, useContext } from 'react'

const InViewContext = createContext(true)

/** Whether what is drawn here can be seen: a hidden screen or tab stays mounted but reads nothing. */
export const useInView = () => useContext(InViewContext)

export function InView({ value, children }: { value: boolean; children: ReactNode }) {
  const outer = useInView()
  return <InViewContext value={outer && value}>{children}</InViewContext>
}
