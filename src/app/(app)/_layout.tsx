/*
 * Renders the app layout around one loader, which receives a function that imports the
 * refused-writes feature on demand.
 */
import { AppLayout } from '@/shell/signed-in/app-layout'
import { ReopenedFormsLoader } from '@/shell/signed-in/reopened-forms-loader'

const loadRefusedWrites = async () => (await import('@/features/refused-writes')).RefusedWrites

export default function SignedInLayout() {
  return (
    <AppLayout>
      <ReopenedFormsLoader load={loadRefusedWrites} />
    </AppLayout>
  )
}
