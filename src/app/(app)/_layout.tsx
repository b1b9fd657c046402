import { AppLayout } from '@/shell/signed-in/app-layout'
import { OnceRefused } from '@/shell/signed-in/once-refused'

const loadRefusedWrites = async () => (await import('@/features/refused-writes')).RefusedWrites

export default function SignedInLayout() {
  return (
    <AppLayout>
      <OnceRefused load={loadRefusedWrites} />
    </AppLayout>
  )
}
