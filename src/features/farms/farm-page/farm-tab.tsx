/*
 * Turns a tab id into the screen for that tab of one farm, through a single `switch`. The
 * component keeps no state: the farm, its projects, its infrastructure and the user's rights come
 * in as props and go down to the chosen screen, and actions travel back up through the callbacks
 * collected in `rest`. The farm-wide rights are translated here into the narrower permission props
 * of the screens, so the same prop name, such as `canEdit`, can stand for different rights in
 * different cases.
 */
import { CareProgramTab, MonthlyCareTab } from '@/features/care'
import { FarmEquipmentTab } from '@/features/equipment'
import { InfrastructureChecklistTab, PhaseTrackerTab } from '@/features/establishment'
import {
  type Farm,
  type FarmInfrastructure,
  type FarmProject,
  type FarmRights,
  farmTypeOf,
} from '@/features/farm-records'
import {
  FarmArchiveScreen,
  FarmCostsTab,
  FarmProductionTab,
  FarmSalesTab,
  FinanceSummaryTab,
} from '@/features/finance'
import { LivestockTab } from '@/features/livestock'
import { DailyTab, ProjectsTab } from '@/features/projects'
import { FarmInventoryTab } from '@/features/stock'
import { TabPage } from '@/ui/bars/tab-page'
import type { OverviewBlockEntry } from '../page-config/overview-blocks'
import { AssignedEmployeesSection } from '../staff/assigned-employees-section'
import { FilesTab } from './files/files-tab'
import { InvestorTab } from './investor/investor-tab'
import { OverviewTab } from './overview/overview-tab'
import { ReportsTab } from './reports/reports-tab'
import { SafeOverview } from './safe-overview'

type FarmTabProps = {
  /**
   * A plain string, so the compiler does not notice a misspelt id or one without a case; such an
   * id ends in `default`.
   */
  tab: string
  farm: Farm
  projects: FarmProject[]
  /**
   * Null is passed on as it is, so the information and reports tabs have to accept a farm without
   * it.
   */
  infrastructure: FarmInfrastructure | null
  rights: FarmRights
  infoBlocks: readonly OverviewBlockEntry[]
  /**
   * The caller holds the choice for the daily tab, as both the value and its setter are props. No
   * choice is `undefined` here, while the setter takes null.
   */
  dailyProject: FarmProject | undefined
  onSelectDailyProject: (project: FarmProject | null) => void
  onSwitchTab: (id: string) => void
  onEditFarm: () => void
  onAddProject: () => void
  /**
   * Asks for no more than an id, so that a screen which knows only the id, such as the inventory,
   * can open a project too.
   */
  onOpenProject: (project: { id: string }) => void
  onEditProject: (project: { id: string }) => void
  /**
   * Takes the key of the page whose sections are to be managed: 'farm_overview' or 'farm_investor'
   * in the cases below.
   */
  onManageSections: (page: string) => void
}

/** The content of each tab of a farm. */
export function FarmTab({ tab, farm, projects, infrastructure, rights, ...rest }: FarmTabProps) {
  // Worked out once for the tabs that want the farm's type. The infrastructure checklist gets the
  // raw `flow_type` instead.
  const farmType = farmTypeOf(farm.flow_type)
  // These three serve several cases. Rarer rights, such as `canEditCare`, are read from `rights`
  // where they are needed.
  const { canManage, canEdit, canConfigure } = rights
  switch (tab) {
    case 'overview':
      return <SafeOverview farmName={farm.name} onOpenTab={rest.onSwitchTab} />
    // Without `canConfigure` the handler is left out altogether, so this tab has nothing to call.
    // The investor tab below gets its handler in every case, because it checks `canConfigure`
    // itself before it shows the button.
    case 'farm_info':
      return (
        <OverviewTab
          farm={farm}
          projects={projects}
          infrastructure={infrastructure}
          canManage={canManage}
          blocks={rest.infoBlocks}
          onEditFarm={rest.onEditFarm}
          onAddProject={rest.onAddProject}
          onSwitchTab={rest.onSwitchTab}
          onManageSections={canConfigure ? () => rest.onManageSections('farm_overview') : undefined}
        />
      )
    // The branch is reduced to a yes or no: null, undefined and an empty id all count as having no
    // branch.
    case 'employees':
      return (
        <TabPage>
          <AssignedEmployeesSection
            farmId={farm.id}
            hasBranch={!!farm.branch_id}
            canManage={canManage}
          />
        </TabPage>
      )
    // Adding needs `canManage`, and its handler is undefined without it; opening a project is
    // passed on for everyone who reaches the tab.
    case 'projects':
      return (
        <ProjectsTab
          farmId={farm.id}
          onOpenProject={rest.onOpenProject}
          projects={projects}
          farmType={farmType}
          currency={farm.currency}
          onAddProject={canManage ? rest.onAddProject : undefined}
        />
      )
    case 'daily':
      return (
        <DailyTab
          projects={projects}
          farmType={farmType}
          project={rest.dailyProject}
          onSelect={rest.onSelectDailyProject}
          canEdit={canEdit}
          currency={farm.currency}
        />
      )
    // The inventory reports a bare id, which is wrapped to fit the object that `onOpenProject`
    // takes.
    case 'inventory':
      return (
        <FarmInventoryTab
          farmId={farm.id}
          currency={farm.currency}
          onOpenProject={(id) => rest.onOpenProject({ id })}
          canEdit={canEdit}
        />
      )
    // Two separate rights: `canEditCare` governs editing, and the general `canEdit` governs
    // execution. The care program below is given the same pair, so keep the two in step.
    case 'tasks':
      return (
        <MonthlyCareTab
          farmId={farm.id}
          farmName={farm.name}
          canEdit={rights.canEditCare}
          canExecute={canEdit}
        />
      )
    case 'care_program':
      return <CareProgramTab farmId={farm.id} canEdit={rights.canEditCare} canExecute={canEdit} />
    case 'investor':
      return (
        <InvestorTab
          farm={farm}
          projects={projects}
          rights={rights}
          onManageSections={() => rest.onManageSections('farm_investor')}
        />
      )
    // Here `canEdit` means `canManage`, while photos need just the farm's `canEdit`. Someone with
    // `canEdit` but not `canManage` can therefore add photos, but neither add documents nor delete
    // files.
    case 'files':
      return (
        <FilesTab
          farmId={farm.id}
          farmType={farmType}
          canEdit={canManage}
          canUploadImages={canEdit}
        />
      )
    // As with files, editing is tied to `canManage`. `isEmployee` is filled from a right, not from
    // the name of a role.
    case 'equipment':
      return (
        <FarmEquipmentTab
          farmId={farm.id}
          currency={farm.currency}
          canEdit={canManage}
          isEmployee={rights.canAddRecords}
        />
      )
    // A conversion sends the user to the 'overview' tab, through the same callback as any other
    // change of tab.
    case 'phases':
      return (
        <PhaseTrackerTab
          farmId={farm.id}
          rights={rights}
          onConverted={() => rest.onSwitchTab('overview')}
        />
      )
    case 'infra_checklist':
      return (
        <InfrastructureChecklistTab
          farmId={farm.id}
          canEdit={canManage}
          currency={farm.currency}
          farmFlowType={farm.flow_type}
        />
      )
    // The farm's visibility map goes along to sales, costs and the finance summary, but not to
    // production or the archive.
    case 'farm_sales':
      return (
        <FarmSalesTab
          projects={projects}
          farmId={farm.id}
          currency={farm.currency}
          visibility={farm.investor_visibility}
        />
      )
    case 'farm_costs':
      return (
        <FarmCostsTab
          projects={projects}
          farmId={farm.id}
          currency={farm.currency}
          visibility={farm.investor_visibility}
        />
      )
    case 'farm_production':
      return <FarmProductionTab projects={projects} farmId={farm.id} />
    case 'archive':
      return <FarmArchiveScreen projects={projects} farmId={farm.id} currency={farm.currency} />
    case 'finance':
      return (
        <FinanceSummaryTab
          projects={projects}
          visibility={farm.investor_visibility}
          farmId={farm.id}
          currency={farm.currency}
        />
      )
    case 'reports':
      return <ReportsTab farm={farm} projects={projects} infrastructure={infrastructure} />
    case 'livestock':
      return (
        <LivestockTab
          farmId={farm.id}
          projects={projects}
          currency={farm.currency}
          canEdit={canEdit}
          onEditProject={rest.onEditProject}
        />
      )
    // An unknown id leaves the area empty instead of throwing.
    default:
      return null
  }
}
