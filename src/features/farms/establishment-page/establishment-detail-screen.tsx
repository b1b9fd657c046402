/*
 * Builds the full page of a farm under establishment: a sheet with tabs, whose content is chosen
 * by tab id. The page loads the farm and its projects once and passes them down, so the tabs are
 * shown only when the farm is there. The user's role decides which tabs exist, and the rights
 * decide what can be done inside them. The wrapper pauses the screen below while the page is
 * visible. Converting the farm from the overview tab closes the page.
 */
import { useState } from 'react'
import { InfraTab, PhasesContent } from '@/features/establishment'
import { type Farm, useFarmDetail, useFarmRights } from '@/features/farm-records'
import { FinanceSummaryTab } from '@/features/finance'
import { atLineStart } from '@/lib/text/left-to-right'
import { PausesScreenBelow } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { SyncStatusBar } from '@/shell/banners/sync-status-bar'
import { Button } from '@/ui/button'
import { Icon } from '@/ui/icon'
import { RecordSheet } from '@/ui/sheets/record-sheet'
import { TabPage } from '@/ui/bars/tab-page'
import { EditFarmSheet } from '../edit-farm-sheet'
import { AssignedEmployeesSection } from '../staff/assigned-employees-section'
import { EstablishInvestorTab } from './establish-investor-tab'
import { EstablishProjectsTab } from './establish-projects-tab'
import { establishmentTabs } from './establishment-tabs'
import { FarmDetailsTab } from './farm-details-tab'

type EstablishmentDetailScreenProps = { farmId: string; visible: boolean; onClose: () => void }

/** The page on which a farm is followed and worked on while it is being established. */
export const EstablishmentDetailScreen = (props: EstablishmentDetailScreenProps) => (
  <PausesScreenBelow visible={props.visible}>
    <EstablishmentPage {...props} />
  </PausesScreenBelow>
)

/** For people whose profile has no role. */
const DEFAULT_ROLE = 'employee'

function EstablishmentPage({ farmId, visible, onClose }: EstablishmentDetailScreenProps) {
  const { role } = useAuth()
  const rights = useFarmRights(DEFAULT_ROLE)
  const { farm, projects, waitingProjects, loading, error, gone, refresh } = useFarmDetail(farmId)
  const [tab, setTab] = useState('overview')
  const { canConfigure, canEdit } = rights

  // Maps a tab id to its content. The ids must match those in establishment-tabs.ts, since an id
  // without a case renders nothing. The farm is a parameter so that the cases can rely on it being
  // loaded.
  const content = (farm: Farm, id: string) => {
    switch (id) {
      case 'overview':
        return <EstablishOverviewTab farm={farm} onConverted={onClose} />
      case 'farm_details':
        return <FarmDetailsTab farm={farm} projects={projects} />
      case 'employees':
        return <EstablishEmployeesTab farm={farm} canManage={canConfigure} />
      case 'investor':
        return <EstablishInvestorTab farm={farm} projects={projects} rights={rights} />
      case 'infra_items':
        return <InfraTab farmId={farm.id} canEdit={canEdit} currency={farm.currency} />
      case 'projects':
        // Only this tab also gets the projects that wait to be sent; the others work with the
        // loaded ones. The rights shift their names here: canConfigure becomes the tab's canEdit,
        // and canEdit becomes its canAddRecords.
        return (
          <EstablishProjectsTab
            farm={farm}
            projects={[...projects, ...waitingProjects]}
            canEdit={canConfigure}
            canAddRecords={canEdit}
          />
        )
      case 'finance':
        return (
          <FinanceSummaryTab
            farmId={farm.id}
            projects={projects}
            currency={farm.currency}
            visibility={farm.investor_visibility}
          />
        )
    }
  }

  // Until the farm is loaded, the tab list is empty and the title is the loading text. If loading
  // ends without a farm, the title is empty and the sheet is left to show error or gone.
  return (
    <RecordSheet
      visible={visible}
      onClose={onClose}
      title={farm?.name ?? (loading ? 'جار التحميل...' : '')}
      subtitle={farm ? `${atLineStart(farm.farm_code)} · مزرعة تأسيس` : undefined}
      notice={<SyncStatusBar inSheet />}
      tabs={farm ? establishmentTabs(role ?? DEFAULT_ROLE) : []}
      selectedTab={tab}
      onSelectTab={setTab}
      loadingMessage={loading ? 'جار تحميل بيانات المزرعة...' : null}
      error={error}
      onRetry={refresh}
      gone={gone}
    >
      {(id) => farm && content(farm, id)}
    </RecordSheet>
  )
}

/**
 * Kept as a component of its own so that the editing flag lives with this tab. Both the edit
 * button and the sheet it opens depend on canConfigure, so a user without that right gets neither.
 */
function EstablishOverviewTab({ farm, onConverted }: { farm: Farm; onConverted: () => void }) {
  const rights = useFarmRights(DEFAULT_ROLE)
  const [isEditing, setEditing] = useState(false)
  const edit = (
    <Button
      variant="outline"
      label="تعديل بيانات المزرعة"
      icon={<Icon name="edit-2" size={16} color="primary" />}
      onPress={() => setEditing(true)}
    />
  )
  return (
    <>
      <PhasesContent
        farmId={farm.id}
        rights={rights}
        top={rights.canConfigure && edit}
        onConverted={onConverted}
      />
      {rights.canConfigure ? (
        <EditFarmSheet
          visible={isEditing}
          onClose={() => setEditing(false)}
          farm={farm}
          flowType="establish"
        />
      ) : null}
    </>
  )
}

/**
 * Passes on only whether the farm has a branch, not which one; a null or empty branch_id counts as
 * none.
 */
const EstablishEmployeesTab = ({ farm, canManage }: { farm: Farm; canManage: boolean }) => (
  <TabPage>
    <AssignedEmployeesSection
      farmId={farm.id}
      hasBranch={!!farm.branch_id}
      canManage={canManage}
      words={{
        loading: 'جار تحميل الموظفين...',
        nobodyAssigned: 'لا يوجد موظفون مسندون',
        nobodyFree: 'جميع الموظفين معينون بالفعل أو لا توجد نتائج للبحث',
      }}
    />
  </TabPage>
)
