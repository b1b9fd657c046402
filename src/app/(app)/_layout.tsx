import { lazy, Suspense } from 'react'
import { AppLayout } from '@/shell/signed-in/app-layout'

const RefusedFarm = lazy(async () => ({
  default: (await import('@/features/farms/creation/add-farm')).RefusedFarm,
}))

export default function SignedInLayout() {
  return (
    <AppLayout>
      <Suspense>
        <RefusedFarm />
      </Suspense>
    </AppLayout>
  )
}
