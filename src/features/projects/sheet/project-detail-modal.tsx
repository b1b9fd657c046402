/*
 * Opens one project as a sheet and decides which tabs and actions a person gets there.
 * `ProjectDetailModal` mounts a `ProjectSheet`, which starts from what the caller passed and turns
 * to the farm's own copy of the project once that is found. From the project, the role, support
 * mode and the caller's permissions it derives the rights, and from these the tabs, the header's
 * actions and the callbacks handed to each tab. The chosen tab is kept here, so that one tab can
 * send the user to another.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import {
  type FarmProject,
  hasEnded,
  useFarmDetail,
  useProjectSummaries,
} from '@/features/farm-records'
import { RegisterTab, useRegisterLinks } from '@/features/livestock'
import { daysBetween, today } from '@/lib/dates'
import { PausesScreenBelow } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { SyncStatusBar } from '@/shell/banners/sync-status-bar'
import { Colors, HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { type RecordAction, RecordSheet } from '@/ui/sheets/record-sheet'
import { Text } from '@/ui/text'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import { CropsTab } from '../crops/crops-tab'
import { DailyRecordEntryScreen } from '../daily/daily-record-entry-screen'
import { CostsTab, SalesTab } from '../daily/tabs/money-tabs'
import { ProductionTab } from '../daily/tabs/production-tab'
import { ProjectArchiveTab } from '../daily/tabs/project-archive-tab'
import { WarehouseTab } from '../daily/tabs/warehouse-tab'
import { EditProjectTab } from '../forms/edit-project'
import { NurseryTab } from '../nursery/nursery-tab'
import { InfoTab } from './info-tab'
import { projectSheetTabs } from './project-sheet-tabs'
import { useProjectActions } from './use-project-actions'

/** What a caller has to pass of a project, and what else it may pass. */
export type OpenedProject = Pick<
  FarmProject,
  'id' | 'farm_id' | 'name' | 'project_type' | 'status'
> &
  Partial<FarmProject>

type ProjectDetailModalProps = {
  project: OpenedProject | null
  onClose: () => void
  /**
   * Just the caller's half of the decision: the sheet narrows both permissions further by support
   * mode and by whether the project has ended.
   */
  canEdit: boolean
  canAddRecords?: boolean
  farmName?: string
  currency?: string | null
}

/** The page of one project, open while it is given one. Every opening begins anew. */
export function ProjectDetailModal(props: ProjectDetailModalProps) {
  const visible = props.project !== null
  // Used as the sheet's `key`, so a new value remounts it and drops the state of the last opening,
  // such as the chosen tab.
  const opening = useOpeningKey(visible, props.project?.id)
  return (
    <PausesScreenBelow visible={visible}>
      {opening > 0 ? <ProjectSheet key={opening} {...props} /> : null}
    </PausesScreenBelow>
  )
}

function ProjectSheet({ project: opened, onClose, ...given }: ProjectDetailModalProps) {
  // Kept from the first render, because `project` turns null on closing while the sheet may still
  // be drawn. The sheet therefore has to be mounted with a project, and reads the ids from this
  // copy.
  const [first] = useState(opened!)
  const { farm, projects, error, refresh } = useFarmDetail(first.farm_id)
  const found = projects.find(({ id }) => id === first.id)
  // Until the farm is loaded, fields that the caller did not pass look empty.
  const project = found ?? ((opened ?? first) as FarmProject)
  // The caller's currency wins over the farm's. The final `undefined` replaces a null, which
  // `InfoTab` doesn't accept.
  const currency = given.currency ?? farm?.currency ?? undefined

  const { role } = useAuth()
  const { isSupportMode } = useSupportMode()
  const ended = hasEnded(project)
  // Leaves out whether the project has ended, since an ended one can still be reactivated or
  // deleted. Editing and adding records, below, do stop at the end.
  const canManage = given.canEdit && !isSupportMode
  const canEdit = canManage && !ended
  const canAddRecords = !!given.canAddRecords && !isSupportMode && !ended

  const tabs = projectSheetTabs(project, role, canEdit, farm)
  const [chosenTab, setTab] = useState('info')
  // The chosen tab can disappear while the sheet is open: ending a project takes away `edit`, for
  // one. The sheet then falls back to `info`, which has no condition and so is in the list.
  const tab = tabs.some(({ id }) => id === chosenTab) ? chosenTab : 'info'
  const registerLinks = useRegisterLinks(setTab)

  // `onClose` is passed as `onDeleted`, so the sheet closes once the project has been deleted.
  const changes = useProjectActions(project, onClose)
  const actions: (RecordAction | false)[] = [
    // The edit form has its own button for this, which also saves what was typed.
    canManage &&
      tab !== 'edit' &&
      (role === 'admin' || role === 'super_admin') && {
        busy: changes.isChanging,
        ...(ended
          ? { icon: 'rotate-ccw', label: 'إعادة تفعيل المشروع', onPress: changes.handleReactivate }
          : { icon: 'check-circle', label: 'إنهاء المشروع', onPress: changes.handleComplete }),
      },
    canEdit && { icon: 'edit-2', label: 'تعديل المشروع', onPress: () => setTab('edit') },
    canManage && {
      icon: 'trash-2',
      label: 'حذف المشروع',
      busy: changes.isDeleting,
      onPress: changes.handleDelete,
    },
  ]

  /** Forms are filled once, so they wait for the whole project and the totals of its records. */
  const { loading } = useProjectSummaries(first.farm_id)
  // `project` is never undefined, so it can't tell whether loading is done; the presence of `farm`
  // has to.
  const whole = { data: farm && !loading ? project : undefined, error, refresh }

  // For these tabs `canEdit` is wider than the sheet's own: it also holds for someone who may add
  // records but not edit the project.
  const records = { project, farmName: given.farmName, currency, canEdit: canEdit || canAddRecords }
  const toDaily = () => setTab('daily')

  // The cases must match the ids in `PROJECT_SHEET_TABS`: a tab added there without a case here
  // would open empty.
  const drawTab = (id: string) => {
    switch (id) {
      case 'info':
        return (
          <InfoTab
            project={project}
            currency={currency}
            onEdit={canEdit ? () => setTab('edit') : undefined}
            onHarvest={canEdit ? changes.handleHarvest : undefined}
            onAddRecord={canAddRecords ? toDaily : undefined}
          />
        )
      case 'crops':
        return (
          <Loaded record={whole}>
            {() => (
              <CropsTab
                project={project}
                currency={currency}
                canEdit={canEdit}
                canAddRecords={canAddRecords}
              />
            )}
          </Loaded>
        )
      case 'edit':
        return (
          <Loaded record={whole}>
            {() => (
              <EditProjectTab
                project={project}
                currency={currency}
                onClose={() => setTab('info')}
              />
            )}
          </Loaded>
        )
      case 'daily':
        return <DailyRecordEntryScreen {...records} />
      case 'nursery':
        return <NurseryTab {...records} />
      case 'production':
        return <ProductionTab {...records} onRequestAdd={toDaily} />
      // In a nursery, a request to add a cost leads to the nursery tab, elsewhere to the daily
      // record.
      case 'costs':
        return (
          <CostsTab
            {...records}
            onRequestAdd={project.project_type === 'nursery' ? () => setTab('nursery') : toDaily}
          />
        )
      case 'sales':
        return <SalesTab {...records} onRequestAdd={toDaily} />
      case 'warehouse':
        return <WarehouseTab {...records} onRequestAdd={toDaily} />
      case 'archive':
        // Without the founding capital its net would be wrong.
        return <Loaded record={whole}>{() => <ProjectArchiveTab {...records} />}</Loaded>
      case 'males':
      case 'mothers':
      case 'births':
        return <RegisterTab register={id} {...records} links={registerLinks} />
    }
  }

  return (
    <RecordSheet
      visible={opened !== null}
      onClose={onClose}
      title={project.name}
      subtitle={ageLine(project)}
      color={ended ? HUES.green : undefined}
      actions={actions.filter((action) => action !== false)}
      summary={ended ? <EndedBanner date={project.end_date} /> : null}
      notice={<SyncStatusBar inSheet />}
      tabs={tabs}
      selectedTab={tab}
      onSelectTab={setTab}
      onRetry={refresh}
    >
      {drawTab}
    </RecordSheet>
  )
}

function ageLine(project: FarmProject) {
  // A missing start date becomes -1, which the next check treats like a start in the future: no
  // subtitle.
  const days = project.start_date
    ? daysBetween(project.start_date, project.end_date ?? today())
    : -1
  // Written as a negation so that NaN, from an unreadable date, is turned away too; `days < 0`
  // would let it through. A project that starts today passes with 0.
  if (!(days >= 0)) return undefined
  return hasEnded(project) ? `منتهي · استمر ${days} يوم` : `قائم منذ ${days} يوم`
}

const EndedBanner = ({ date }: { date: string | null }) => (
  <Row style={styles.banner}>
    <Icon name="check-circle" size={16} color={HUES.green} />
    <Text weight="semibold" color="primary">
      {date ? `مشروع منتهي · انتهى في ${formatDate(date)}` : 'مشروع منتهي'}
    </Text>
  </Row>
)

const styles = StyleSheet.create({
  banner: { paddingHorizontal: 16, paddingVertical: 8, backgroundColor: Colors.light.successLight },
})
