import type { ReactNode } from 'react'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { Screen } from '@/ui/layout'
import { NotAllowed } from '@/ui/states/not-allowed'
import { TitleBar } from '@/ui/bars/title-bar'

/** Draws a screen of the company's figures for managers only; for others it reads nothing. */
export function ForManagers({ title, children }: { title: string; children: ReactNode }) {
  const { role } = useAuth()
  if (isAdminLike(role)) return children
  return (
    <Screen>
      <TitleBar title={title} />
      <NotAllowed />
    </Screen>
  )
}
