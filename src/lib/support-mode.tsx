import { createContext, use, useState, type ReactNode } from 'react'
import { setViewedSubscription } from '@/lib/account'
import { apiPost, setSupportToken } from '@/lib/api'
import type { Role } from '@/lib/roles'
import { useAuth } from '@/lib/session'

/** The subscriber's login whose view the operator has opened, with the token for it. */
export type SupportSession = {
  subscriptionId: string
  targetUser: { id: string; full_name: string; role: Role }
  supportToken: string
}

type SupportMode = {
  isSupportMode: boolean
  targetUser: SupportSession['targetUser'] | null
  supportToken: string | null
  subscriptionId: string | null
  enterSupportMode(session: SupportSession): void
  /** Resolves when the server has answered, or can't be reached. */
  exitSupportMode(): Promise<void>
}

const inactive = {
  isSupportMode: false,
  targetUser: null,
  supportToken: null,
  subscriptionId: null,
}

const SupportModeContext = createContext<SupportMode>({
  ...inactive,
  enterSupportMode: () => {},
  exitSupportMode: async () => {},
})

export const useSupportMode = (): SupportMode => use(SupportModeContext)

export function SupportModeProvider({ children }: { children: ReactNode }) {
  const { isAuthenticated, setProfileOverride } = useAuth()
  const [viewed, setViewed] = useState<SupportSession | null>(null)

  // Support mode ends with the operator's session; signing out has already removed the token.
  if (viewed && !isAuthenticated) setViewed(null)

  const enterSupportMode = (session: SupportSession) => {
    setSupportToken(session.supportToken)
    setViewedSubscription(session.subscriptionId)
    setProfileOverride({
      role: session.targetUser.role,
      subscription_id: session.subscriptionId,
      custom_modules: null,
    })
    setViewed(session)
  }

  const exitSupportMode = async () => {
    // The operator's own rights come back first, because the call that ends the support session
    // needs them.
    setSupportToken(null)
    setViewedSubscription(null)
    setProfileOverride(null)
    if (viewed) {
      await apiPost(`/subscriptions/${viewed.subscriptionId}/end-support`, {
        target_user_id: viewed.targetUser.id,
      }).catch(() => undefined)
    }
    // The operator may have opened another account meanwhile: that one stays.
    setViewed((current) => (current === viewed ? null : current))
  }

  return (
    <SupportModeContext
      value={{
        ...(viewed ? { isSupportMode: true, ...viewed } : inactive),
        enterSupportMode,
        exitSupportMode,
      }}
    >
      {children}
    </SupportModeContext>
  )
}
