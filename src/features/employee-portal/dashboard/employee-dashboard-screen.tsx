/*
 * Shows the employee's dashboard and hosts the sheets opened from it. One `opened` state says what
 * is open: the list sets it through `open`, and each sheet takes its own field from it. The sheets
 * stand beside `Loaded`, not inside it, so they don't depend on what it renders.
 */
import { useState } from 'react'
import { useFarmRights } from '@/features/farm-records'
import { OpenedFarm } from '@/features/farms'
import { DailyRecordEntryScreen, ProjectDetailModal } from '@/features/projects'
import { PausesScreenBelow } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { SyncStatusBar } from '@/shell/banners/sync-status-bar'
import { FailureLine } from '@/ui/states/failure-line'
import { Screen } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { failureOf, LOAD_FAILED } from '../load-failed'
import { useEmployeeDashboard } from './dashboard'
import { DashboardList, type Opened } from './dashboard-list'
import { MaintenanceLogModal } from './own-assets'
import { CompletionSheet } from './service-card'
import { TaskDetailModal } from './task-detail-modal'

/** A field employee's home: their farms, their open work and their assets. */
export function EmployeeDashboardScreen() {
  const dashboard = useEmployeeDashboard()
  const [opened, open] = useState<Opened>({})
  // A new empty object clears every field at once, so a sheet needn't know which field opened it.
  const close = () => open({})
  const { isSupportMode } = useSupportMode()
  // Adding needs both rights that aren't read-only and a session outside support mode.
  const canAddRecords = !useFarmRights().isReadOnly && !isSupportMode
  // The presence of `dailyEntry` opens its page sheet, and its contents become the props of the
  // entry screen.
  const { dailyEntry, projectDetails, taskId } = opened

  // The task sheet gets an id and the current list, so a write laid over the list shows in the
  // open sheet too. The service and asset sheets get the chosen object itself.
  return (
    <Screen>
      <Loaded record={dashboard} loadingMessage="جار تحميل لوحة التحكم..." errorTitle={LOAD_FAILED}>
        {(data) => (
          <DashboardList
            open={open}
            canAddRecords={canAddRecords}
            dashboard={data}
            banner={<FailureLine {...failureOf(dashboard)} />}
          />
        )}
      </Loaded>
      <OpenedFarm farm={opened.farm ?? null} onClose={close} />
      <PausesScreenBelow visible={!!dailyEntry}>
        <PageSheet
          visible={!!dailyEntry}
          onClose={close}
          header={<SyncStatusBar inSheet />}
          scrolls={false}
        >
          {dailyEntry && (
            <DailyRecordEntryScreen {...dailyEntry} canEdit={canAddRecords} onBack={close} />
          )}
        </PageSheet>
      </PausesScreenBelow>
      <ProjectDetailModal
        project={projectDetails?.project ?? null}
        farmName={projectDetails?.farmName}
        currency={projectDetails?.currency}
        canEdit={false}
        canAddRecords={canAddRecords}
        onClose={close}
      />
      <TaskDetailModal taskId={taskId} tasks={dashboard.data?.tasks ?? []} onClose={close} />
      <CompletionSheet service={opened.service ?? null} onClose={close} />
      <MaintenanceLogModal asset={opened.asset ?? null} onClose={close} />
    </Screen>
  )
}
