import { lazy, Suspense } from 'react'
import { AppLayout } from '@/shell/signed-in/app-layout'

const RefusedAsset = lazy(async () => ({
  default: (await import('@/features/assets/asset-form')).RefusedAsset,
}))
const RefusedDailyRecord = lazy(async () => ({
  default: (await import('@/features/projects/daily/form/entry-form')).RefusedDailyRecord,
}))
const RefusedFarm = lazy(async () => ({
  default: (await import('@/features/farms/creation/add-farm')).RefusedFarm,
}))
const RefusedService = lazy(async () => ({
  default: (await import('@/features/services/service-form')).RefusedService,
}))
const RefusedTask = lazy(async () => ({
  default: (await import('@/features/tasks/task-form')).RefusedTask,
}))

export default function SignedInLayout() {
  return (
    <AppLayout>
      <Suspense>
        <RefusedAsset />
        <RefusedDailyRecord />
        <RefusedFarm />
        <RefusedService />
        <RefusedTask />
      </Suspense>
    </AppLayout>
  )
}
