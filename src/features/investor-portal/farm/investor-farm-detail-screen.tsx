/*
 * Takes a farm id from the route, loads that farm and draws its page of tabs.
 * InvestorFarmDetailScreen deals with a missing id, a farm that is gone and the loading states, so
 * FarmPage starts from a loaded detail. There tabsOf says which tabs the farm offers, and drawTab
 * turns a tab's id into its component. The chosen tab and the open project are kept as ids and
 * looked up again in each new detail, so a refresh cannot leave outdated data on screen.
 */
import { useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { CareProgramTab } from '@/features/care'
import { FarmCostsTab, FarmProductionTab, FarmSalesTab } from '@/features/finance'
import { ProjectDetailModal } from '@/features/projects'
import { FarmInventoryTab } from '@/features/stock'
import { reloadInView } from '@/lib/records'
import { DEFAULT_CURRENCY, getCurrencySymbol } from '@/lib/currencies'
import { ErrorState } from '@/ui/states/error-state'
import { IconButton } from '@/ui/icon-button'
import { Screen } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { StatePanel } from '@/ui/states/state-panel'
import { TabBar, TabPanels } from '@/ui/bars/tab-host'
import { TitleBar } from '@/ui/bars/title-bar'
import { ArchiveTab } from './tabs/archive-tab'
import { FarmDetailsTab } from './tabs/farm-facts'
import { tabsOf } from './farm-tabs'
import { FilesTab } from './tabs/files-tab'
import { FinanceTab } from './tabs/finance-tab'
import { asFarmProject, type InvestorFarmDetail, useInvestorFarm } from './investor-farm'
import { OverviewTab } from './tabs/overview-tab'
import { PhasesTab } from './tabs/phases-tab'
import { ProjectsTab } from './tabs/projects-tab'
import { ReportsTab } from './tabs/reports-tab'
import { TasksTab } from './tabs/tasks-tab'

/** One farm as its investor sees it. Nothing on this page writes. */
export function InvestorFarmDetailScreen() {
  const { farmId = '', farmName } = useLocalSearchParams<{ farmId?: string; farmName?: string }>()
  // The hook has to run before a missing id can be handled; for '' useInvestorFarm disables its
  // request.
  const record = useInvestorFarm(farmId)
  // The order matters. Without an id nothing is requested, so that case comes first. A farm that
  // is gone is caught before Loaded, so data still held from an earlier load is not drawn.
  const content = () => {
    if (!farmId) return <ErrorState description="معرّف المزرعة مفقود" />
    if (record.isGone)
      return <StatePanel icon="archive" tone="danger" title="لم تعد هذه المزرعة ضمن مزارعك" />
    // The key remounts FarmPage when the farm changes, which resets the chosen tab and closes an
    // open project.
    return (
      <Loaded record={record}>
        {(detail) => <FarmPage key={farmId} farmId={farmId} detail={detail} />}
      </Loaded>
    )
  }
  // The name from the route comes first, so the title is there before the farm has loaded. With ||
  // an empty name is passed over as well.
  return (
    <Screen>
      <TitleBar title={farmName || record.data?.farm?.name || 'تفاصيل المزرعة'}>
        {record.data && !record.isGone ? (
          <IconButton
            icon="refresh-cw"
            label="تحديث"
            color="primaryForeground"
            disabled={record.refreshing}
            onPress={reloadInView}
          />
        ) : null}
      </TitleBar>
      {content()}
    </Screen>
  )
}

function FarmPage({ farmId, detail }: { farmId: string; detail: InvestorFarmDetail }) {
  // An empty id matches no tab, so the first one offered is shown until the investor chooses.
  const [chosenTab, setTab] = useState('')
  const [openProjectId, setOpenProjectId] = useState<string | null>(null)
  const tabs = tabsOf(detail)
  const isOffered = (tab: string) => tabs.some(({ id }) => id === tab)
  // If a refresh hides the chosen tab, the first one takes over. tabs[0] exists because both lists
  // in tabsOf contain farm_details, which names no section and so cannot be hidden.
  const selected = isOffered(chosenTab) ? chosenTab : tabs[0]!.id
  // A project that is no longer in the detail is not found, and the modal then gets null.
  const openProject = detail.projects.find(({ id }) => id === openProjectId)
  const currency = detail.farm?.currency || DEFAULT_CURRENCY
  const symbol = getCurrencySymbol(currency)
  // Shared by the costs, production and sales tabs. Projects are converted because an
  // InvestorProject lacks fields that a FarmProject has.
  const ledgerProps = {
    farmId,
    currency,
    projects: detail.projects.map((project) => asFarmProject(project, farmId)),
    visibility: detail.farm?.investor_visibility,
  }

  // The cases must match the ids in the tab lists; an id without a case draws an empty panel.
  const drawTab = (tab: string) => {
    switch (tab) {
      case 'overview':
        // If the projects tab is hidden, this jump ends on the first tab, through the fallback in
        // selected.
        return (
          <OverviewTab detail={detail} symbol={symbol} onShowProjects={() => setTab('projects')} />
        )
      case 'farm_details':
        return detail.farm && <FarmDetailsTab farm={detail.farm} />
      case 'projects':
        return (
          <ProjectsTab
            farmId={farmId}
            symbol={symbol}
            projects={detail.projects}
            onOpen={setOpenProjectId}
          />
        )
      case 'phases':
        return <PhasesTab detail={detail} />
      case 'care':
        return <CareProgramTab farmId={farmId} />
      case 'tasks':
        return <TasksTab tasks={detail.generalTasks} />
      case 'archive':
        return <ArchiveTab farmId={farmId} detail={detail} symbol={symbol} />
      case 'finance':
        return <FinanceTab farmId={farmId} detail={detail} currency={currency} />
      case 'farm_costs':
        return <FarmCostsTab {...ledgerProps} />
      case 'inventory':
        return <FarmInventoryTab farmId={farmId} currency={currency} />
      case 'farm_production':
        return <FarmProductionTab {...ledgerProps} />
      case 'farm_sales':
        return <FarmSalesTab {...ledgerProps} />
      case 'files':
        return <FilesTab farmId={farmId} detail={detail} />
      case 'reports':
        return <ReportsTab detail={detail} />
    }
  }

  // Each tab is checked against the current offer before it is drawn, so one withdrawn by a
  // refresh stays empty even if TabPanels still asks for it.
  return (
    <>
      <TabBar tabs={tabs} selected={selected} onSelect={setTab} />
      <TabPanels selected={selected}>{(tab) => (isOffered(tab) ? drawTab(tab) : null)}</TabPanels>
      <ProjectDetailModal
        project={openProject ? asFarmProject(openProject, farmId) : null}
        onClose={() => setOpenProjectId(null)}
        canEdit={false}
        currency={currency}
      />
    </>
  )
}
