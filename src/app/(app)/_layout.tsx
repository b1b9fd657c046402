import { lazy, Suspense } from 'react'
import { AppLayout } from '@/shell/signed-in/app-layout'

const RefusedAsset = lazy(async () => ({
  default: (await import('@/features/assets/asset-form')).RefusedAsset,
}))
const RefusedDailyRecord = lazy(async () => ({
  default: (await import('@/features/projects/daily/form/entry-form')).RefusedDailyRecord,
}))
const RefusedBranch = lazy(async () => ({
  default: (await import('@/features/branches/branch-form-modal')).RefusedBranch,
}))
const RefusedCareTask = lazy(async () => ({
  default: (await import('@/features/care/monthly/create-task-modal')).RefusedCareTask,
}))
const RefusedProgramTask = lazy(async () => ({
  default: (await import('@/features/care/program/add-task-modal')).RefusedProgramTask,
}))
const RefusedEmployee = lazy(async () => ({
  default: (await import('@/features/employees/employee-form-modal')).RefusedEmployee,
}))
const RefusedFarm = lazy(async () => ({
  default: (await import('@/features/farms/creation/add-farm')).RefusedFarm,
}))
const RefusedNote = lazy(async () => ({
  default: (await import('@/features/workspace/requests/new-note-modal')).RefusedNote,
}))
const RefusedProject = lazy(async () => ({
  default: (await import('@/features/projects/forms/add-project-modal')).RefusedProject,
}))
const RefusedService = lazy(async () => ({
  default: (await import('@/features/services/service-form')).RefusedService,
}))
const RefusedTask = lazy(async () => ({
  default: (await import('@/features/tasks/task-form')).RefusedTask,
}))
const RefusedRegisterEntry = lazy(async () => ({
  default: (await import('@/features/livestock/refused-register-entry')).RefusedRegisterEntry,
}))

export default function SignedInLayout() {
  return (
    <AppLayout>
      <Suspense>
        <RefusedAsset />
        <RefusedDailyRecord />
        <RefusedBranch />
        <RefusedCareTask />
        <RefusedProgramTask />
        <RefusedEmployee />
        <RefusedFarm />
        <RefusedRegisterEntry />
        <RefusedNote />
        <RefusedProject />
        <RefusedService />
        <RefusedTask />
      </Suspense>
    </AppLayout>
  )
}
