import { AppLayout } from '@/shell/signed-in/app-layout'
import { RefusedForms } from '@/shell/signed-in/refused-forms'

/** The forms in which a new record that the server refused can be put right. */
const forms = [
  async () => (await import('@/features/assets/asset-form')).RefusedAsset,
  async () => (await import('@/features/branches/branch-form-modal')).RefusedBranch,
  async () => (await import('@/features/care/monthly/create-task-modal')).RefusedCareTask,
  async () => (await import('@/features/care/program/add-task-modal')).RefusedProgramTask,
  async () => (await import('@/features/employees/employee-form-modal')).RefusedEmployee,
  async () => (await import('@/features/farms/creation/add-farm')).RefusedFarm,
  async () => (await import('@/features/livestock/refused-register-entry')).RefusedRegisterEntry,
  async () => (await import('@/features/projects/daily/form/entry-form')).RefusedDailyRecord,
  async () => (await import('@/features/projects/forms/add-project-modal')).RefusedProject,
  async () => (await import('@/features/services/service-form')).RefusedService,
  async () => (await import('@/features/tasks/task-form')).RefusedTask,
  async () => (await import('@/features/workspace/requests/new-note-modal')).RefusedNote,
]

export default function SignedInLayout() {
  return (
    <AppLayout>
      <RefusedForms forms={forms} />
    </AppLayout>
  )
}
