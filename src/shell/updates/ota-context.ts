import { createContext, useContext } from 'react'

export type BootDecision = 'pending' | 'normal'

/** How far start-up has come, and whether this run has already downloaded an update. */
export const OtaContext = createContext<{
  bootDecision: BootDecision
  appReady: boolean
  backgroundUpdateReady: boolean
}>({ bootDecision: 'pending', appReady: false, backgroundUpdateReady: false })

export const useOta = () => useContext(OtaContext)
