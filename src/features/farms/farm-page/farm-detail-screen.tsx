/*
 * Runs the main page of one farm: a tabbed sheet with a strip of facts and quick actions, plus the
 * dialogs opened from it. The page component owns the state for the selected tab, the open dialog
 * and the chosen projects, and hands callbacks down so that the tabs can change it. Farm data,
 * page configuration and role together decide which tabs and information blocks appear, while
 * rights decide which actions are offered. The dialogs are siblings of the sheet, so they do not
 * depend on which tab is shown.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { farmTypeOf, useFarmDetail, useFarmRights } from '@/features/farm-records'
import { AddProjectModal, EditProjectModal, ProjectDetailModal } from '@/features/projects'
import { PausesScreenBelow, reloadInView } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { useFarmsSubscriber } from '@/lib/subscribers-farm'
import { SyncStatusBar } from '@/shell/banners/sync-status-bar'
import { reportFailure } from '@/ui/sheets/dialogs'
import { type RecordAction, RecordSheet } from '@/ui/sheets/record-sheet'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { useSingleRun } from '@/ui/use-single-run'
import { EditFarmSheet } from '../edit-farm-sheet'
import { FarmPageConfigScreen } from '../page-config/farm-page-config-screen'
import { useFarmPageConfig } from '../page-config/use-farm-page-config'
import { FarmStrip, type QuickAction } from './farm-strip'
import { FarmTab } from './farm-tab'
import { farmInfoBlocks, farmTabs } from './farm-tabs'

type FarmDetailScreenProps = {
  farmId: string
  firstTab?: string
  visible: boolean
  onClose: () => void
}

/** The page on which one farm is looked at and worked on. */
export function FarmDetailScreen(props: FarmDetailScreenProps) {
  return (
    <PausesScreenBelow visible={props.visible}>
      <FarmPage {...props} />
    </PausesScreenBelow>
  )
}

/**
 * One state value for all three, so at most one of them is open at a time.
 */
type Dialog = 'edit' | 'add-project' | 'configure'

function FarmPage({ farmId, firstTab = 'overview', visible, onClose }: FarmDetailScreenProps) {
  const { role } = useAuth()
  const { config } = useFarmPageConfig()
  const { farm, projects, infrastructure, loading, error, gone, refresh } = useFarmDetail(farmId)
  const reload = useSingleRun(() => reportFailure(reloadInView()))
  // firstTab is only the starting value; changing the prop later does not move an open page to
  // another tab.
  const [tab, setTab] = useState(firstTab)
  const [dailyProjectId, setDailyProjectId] = useState<string | null>(null)
  const [dialog, setDialog] = useState<Dialog | null>(null)
  // Projects are kept as ids and looked up in the loaded list below, so a dialog follows the
  // project's current data after a reload. Viewing and editing have separate ids because each has
  // its own dialog.
  const [openProjectId, setOpenProjectId] = useState<string | null>(null)
  const [editedProjectId, setEditedProjectId] = useState<string | null>(null)
  const closeDialog = () => setDialog(null)

  const rights = useFarmRights()
  const subscriber = useFarmsSubscriber()
  // On a subscriber's farm, the page's editor would change the tabs of the operator's own farms.
  const canConfigure = rights.canConfigure && !subscriber
  const farmType = farmTypeOf(farm?.flow_type)

  const dailyProject = useOpenRow(projects, dailyProjectId)
  const openProject = useOpenRow(projects, openProjectId)
  const editedProject = useOpenRow(projects, editedProjectId)

  // Leaving the daily tab forgets its chosen project, so coming back later starts without one.
  // Switching to 'daily' keeps the id, which lets a caller choose a project and then switch, in
  // either order.
  const switchTab = (id: string) => {
    if (id !== 'daily') setDailyProjectId(null)
    setTab(id)
  }

  // Opens the sections screen with the farm's details as route parameters and then closes this
  // page. The name is sent as an empty string if the farm has not loaded.
  const manageSections = (page: string) => {
    router.push({
      pathname: '/(app)/sections',
      params: {
        page,
        farm_id: farmId,
        farm_name: farm?.name ?? '',
        farm_flow_type: farmType,
        subscription_id: subscriber,
      },
    })
    onClose()
  }

  // Shared by the menu and the strip; the menu overrides only the label with a longer one.
  const edit: QuickAction = { icon: 'edit-2', label: 'تعديل', onPress: () => setDialog('edit') }
  const addProject = () => setDialog('add-project')
  // Editing and adding wait for the farm to be loaded as well as for the right to manage. Refresh
  // is offered to everyone and shows as busy while a reload runs.
  const actions: RecordAction[] = [
    ...(farm && rights.canManage
      ? [
          { ...edit, label: 'تعديل المزرعة' },
          { icon: 'plus' as const, label: 'إضافة مشروع', onPress: addProject },
        ]
      : []),
    ...(canConfigure
      ? [
          {
            icon: 'sliders' as const,
            label: 'إعداد صفحة المزرعة',
            onPress: () => setDialog('configure'),
          },
        ]
      : []),
    { icon: 'refresh-cw', label: 'تحديث', busy: reload.running, onPress: () => void reload.run() },
  ]
  // A user who cannot manage, but who adds records or is read-only, is left with the programme
  // button alone. The strip has a separate layout for that single action.
  const quickActions: QuickAction[] = [
    ...(rights.canManage
      ? [edit, { icon: 'plus-circle' as const, label: 'مشروع', onPress: addProject }]
      : []),
    { icon: 'clipboard', label: 'برنامج', onPress: () => switchTab('care_program') },
    // Employees and investors have no tab for reports.
    ...(rights.canAddRecords || rights.isReadOnly
      ? []
      : [{ icon: 'file-text' as const, label: 'تقارير', onPress: () => switchTab('reports') }]),
  ]

  return (
    <>
      <RecordSheet
        visible={visible}
        onClose={onClose}
        title={farm?.name ?? 'تفاصيل المزرعة'}
        actions={actions}
        summary={
          farm ? (
            <FarmStrip farm={farm} projectCount={projects.length} actions={quickActions} />
          ) : null
        }
        notice={<SyncStatusBar inSheet />}
        tabs={farmTabs(config, farmType, role)}
        selectedTab={tab}
        onSelectTab={switchTab}
        loadingMessage={loading ? 'جار تحميل تفاصيل المزرعة...' : null}
        error={error}
        onRetry={refresh}
        gone={gone}
      >
        {(shownTab) =>
          farm ? (
            <FarmTab
              key={farm.id}
              tab={shownTab}
              farm={farm}
              projects={projects}
              infrastructure={infrastructure}
              rights={rights}
              infoBlocks={farmInfoBlocks(config, farmType, role)}
              dailyProject={dailyProject}
              onSelectDailyProject={(project) => setDailyProjectId(project?.id ?? null)}
              onSwitchTab={switchTab}
              onEditFarm={() => setDialog('edit')}
              onAddProject={addProject}
              onOpenProject={({ id }) => setOpenProjectId(id)}
              onEditProject={({ id }) => setEditedProjectId(id)}
              onManageSections={manageSections}
            />
          ) : null
        }
      </RecordSheet>
      {farm && rights.canManage ? (
        <EditFarmSheet
          visible={dialog === 'edit'}
          onClose={closeDialog}
          farm={farm}
          flowType={farmType}
        />
      ) : null}
      <AddProjectModal
        visible={dialog === 'add-project'}
        onClose={closeDialog}
        farmId={farmId}
        currency={farm?.currency}
      />
      <ProjectDetailModal
        project={openProject ?? null}
        onClose={() => setOpenProjectId(null)}
        canEdit={rights.canManage}
        canAddRecords={rights.canAddRecords}
        currency={farm?.currency}
      />
      <EditProjectModal
        project={editedProject ?? null}
        onClose={() => setEditedProjectId(null)}
        currency={farm?.currency}
      />
      {rights.canConfigure ? (
        <FarmPageConfigScreen
          visible={dialog === 'configure'}
          onClose={closeDialog}
          onLeave={onClose}
          defaultFarmType={farmType}
        />
      ) : null}
    </>
  )
}
