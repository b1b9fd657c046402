/*
 * Renders a tabbed screen of key figures inside the ForManagers wrapper, starting on the summary.
 * One piece of state, the id of the selected tab, drives the tab bar, the back button and the
 * panel. The summary, financial and farms tabs fetch for themselves, while the four breakdown tabs
 * share one result of useAdminKPIs and the alerts tab shows that of useSmartAlerts. Both results
 * are read here and handed down through LoadedFigures.
 */
import { type ComponentType, useState } from 'react'
import { StyleSheet } from 'react-native'
import { useSupportMode } from '@/lib/support-mode'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Icon } from '@/ui/icon'
import { Screen } from '@/ui/layout'
import { NotInSupportMode } from '@/ui/states/not-in-support-mode'
import { TabBar, TabPanels } from '@/ui/bars/tab-host'
import { TitleBar } from '@/ui/bars/title-bar'
import { LoadedFigures } from '../figures-page'
import { ForManagers } from '../for-managers'
import { type AdminKPIs, useAdminKPIs } from './admin-kpis'
import { AlertsTab } from './alerts-tab'
import { AssetsTab, BranchesTab, ServicesTab } from './breakdown-tabs'
import { EmployeesTab } from './employees-tab'
import { FarmsTab } from './farms-tab'
import { FinancialTab } from './financial-tab'
import { useSmartAlerts } from './smart-alerts'
import { SummaryTab } from './summary-tab'

const TITLE = 'لوحة مؤشرات الأداء'

const TABS = [
  { id: 'summary', label: 'ملخص' },
  { id: 'financial', label: 'المالية' },
  { id: 'farms', label: 'المزارع' },
  { id: 'employees', label: 'الموظفون' },
  { id: 'branches', label: 'الفروع' },
  { id: 'services', label: 'الخدمات' },
  { id: 'assets', label: 'الأصول' },
]

/** The tabs that share one long read. */
const BREAKDOWNS: Record<string, ComponentType<AdminKPIs>> = {
  employees: EmployeesTab,
  branches: BranchesTab,
  services: ServicesTab,
  assets: AssetsTab,
}

/**
 * The hooks that read data sit in KeyFigures, so they run only once ForManagers renders its
 * children.
 */
export const AdminKPIScreen = () => (
  <ForManagers title={TITLE}>
    <KeyFigures />
  </ForManagers>
)

function KeyFigures() {
  const [tab, setTab] = useState('summary')
  const { isSupportMode } = useSupportMode()
  // The read is on only while a breakdown is selected: 'employees' is a key of BREAKDOWNS and
  // enables it, 'summary' and 'alerts' are not.
  const analytics = useAdminKPIs(tab in BREAKDOWNS && !isSupportMode)
  const alerts = useSmartAlerts()
  // Undefined until alerts have loaded. That and 0 are both falsy, so neither the badge nor the
  // number in the tab label shows.
  const alertCount = alerts.data?.length
  const alertsTab = { id: 'alerts', label: alertCount ? `تنبيهات (${alertCount})` : 'تنبيهات' }

  const panel = (id: string) => {
    if (id === 'summary') return <SummaryTab />
    if (id === 'financial') return <FinancialTab />
    if (id === 'farms') return <FarmsTab />
    // Must come before the panels below, since both of their reads are disabled in support mode.
    // The three tabs above stay available in it.
    if (isSupportMode) return <NotInSupportMode />
    const Breakdown = BREAKDOWNS[id]
    // The only tab id left without a breakdown is 'alerts'.
    return Breakdown ? (
      <LoadedFigures of={analytics}>{(kpis) => <Breakdown {...kpis} />}</LoadedFigures>
    ) : (
      <LoadedFigures of={alerts}>{(rows) => <AlertsTab alerts={rows} />}</LoadedFigures>
    )
  }

  return (
    <Screen>
      <TitleBar title={TITLE}>
        {alertCount ? (
          <Badge size="sm" variant="danger" label={`${alertCount}`} style={styles.count} />
        ) : null}
      </TitleBar>
      <TabBar tabs={[...TABS, alertsTab]} selected={tab} onSelect={setTab} />
      {tab === 'summary' ? null : (
        <Button
          variant="ghost"
          size="sm"
          label="العودة للملخص"
          icon={<Icon name="arrow-right" size={16} color="primary" />}
          onPress={() => setTab('summary')}
          style={styles.back}
        />
      )}
      <TabPanels selected={tab}>{panel}</TabPanels>
    </Screen>
  )
}

const styles = StyleSheet.create({
  count: { alignSelf: 'center' },
  back: { alignSelf: 'flex-start', marginTop: 4 },
})
