import { RefusedFarm } from '@/features/farms/creation/refused-farm'
import { AppLayout } from '@/shell/signed-in/app-layout'

export default function SignedInLayout() {
  return (
    <AppLayout>
      <RefusedFarm />
    </AppLayout>
  )
}
