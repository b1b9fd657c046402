/*
 * Shows a farm's livestock projects in one list, or a single herd's register in its place. The
 * state `chosen` in LivestockTab names one herd and one tab, and `propsOf` turns it into the props
 * of each herd, so choosing a tab in a herd's bar is what swaps the page. HerdHeader and
 * InnerTabBar serve both the list and the open register. Money and counts come from the summaries,
 * which are loaded once for the farm and matched to each project.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import {
  type FarmProject,
  projectSums,
  type ProjectSummary,
  summaryOf,
  useProjectSummaries,
  useShownMoney,
} from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Colors } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { EmptyState } from '@/ui/states/empty-state'
import { formatMoney } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row, Screen } from '@/ui/layout'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { TabBar, TabPanels } from '@/ui/bars/tab-host'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { HerdOverview } from './herd/herd-overview'
import { innerTabs, LIVESTOCK_TYPE_META } from './herd/herd-types'
import { MissingTotals } from './missing-totals'
import { RegisterTab } from './register-tab'
import { type RegisterId, useRegisterLinks } from './register/use-register-links'

type LivestockTabProps = {
  farmId: string
  projects: FarmProject[]
  currency?: string | null
  canEdit: boolean
  onEditProject: (project: FarmProject) => void
}

type InnerTab = RegisterId | 'overview'

/**
 * Shares one set of ids with the projects in TabPanels, so it must never equal a project's id.
 */
const ALL_HERDS = 'all'

/**
 * A farm's herds one below the other. A register may have a thousand cards, so while one is open
 * its herd has the page to itself.
 */
export function LivestockTab({
  farmId,
  projects,
  currency,
  canEdit,
  onEditProject,
}: LivestockTabProps) {
  // The hooks stand above the return for a farm without herds, because React needs them to run in
  // the same order on each render.
  const summaries = useProjectSummaries(farmId)
  const [chosen, setChosen] = useState<{ id: string; tab: InnerTab }>()
  // Drops projects whose type has no entry in the table. HerdHeader and InnerTabBar look the type
  // up with `!` and depend on this filter.
  const herds = projects.filter(({ project_type }) => LIVESTOCK_TYPE_META[project_type])
  if (herds.length === 0)
    return (
      <EmptyState icon="heart" title="لا توجد مواشي" description="لم يتم إضافة مشاريع ماشية بعد" />
    )

  const currencySymbol = getCurrencySymbol(currency)
  const propsOf = (project: FarmProject): HerdProps => ({
    project,
    currency,
    tab: chosen?.id === project.id ? chosen.tab : 'overview',
    // Replaces the herd together with the tab, so opening a register in one herd puts any other
    // back on its overview.
    onSelect: (tab) => setChosen({ id: project.id, tab }),
    canEdit,
    onEdit: () => onEditProject(project),
  })
  // Undefined when the chosen tab is the overview, and also when the chosen project has left the
  // list. The panels then fall back to all herds.
  const opened = herds.find((herd) => propsOf(herd).tab !== 'overview')

  const allHerds = (
    <TabPage>
      <MissingTotals farmId={farmId} />
      {herds.map((project) => {
        const summary = summaryOf(project, summaries.data)
        return (
          <Column
            key={project.id}
            role="group"
            aria-label={project.name}
            gap={12}
            style={styles.herd}
          >
            <HerdHeader {...propsOf(project)} />
            {summary?.records_count ? (
              <RecordsSummary project={project} summary={summary} currencySymbol={currencySymbol} />
            ) : null}
            <InnerTabBar {...propsOf(project)} />
            <HerdOverview
              project={project}
              summary={summary}
              currencySymbol={currencySymbol}
              canEdit={canEdit}
            />
          </Column>
        )
      })}
    </TabPage>
  )
  return (
    <TabPanels selected={opened?.id ?? ALL_HERDS}>
      {(id) => {
        // An id that matches no herd gives undefined, and the panel stays empty instead of passing
        // HerdRegisters a missing project.
        const project = herds.find((herd) => herd.id === id)
        return id === ALL_HERDS ? allHerds : project && <HerdRegisters {...propsOf(project)} />
      }}
    </TabPanels>
  )
}

type HerdProps = {
  project: Waiting<FarmProject>
  currency?: string | null
  tab: InnerTab
  onSelect: (tab: InnerTab) => void
  canEdit: boolean
  onEdit: () => void
}

function HerdRegisters(props: HerdProps) {
  const { project, currency, tab, onSelect, canEdit } = props
  // The links get the plain `onSelect`, while a press on the tab bar goes through `select` and
  // clears the highlight first. A link's own change of tab thus does not run that clearing, which
  // would take away the mark on the record it leads to.
  const links = useRegisterLinks(onSelect)
  const select = (next: InnerTab) => {
    links.onClearHighlight()
    onSelect(next)
  }
  // On InnerTabBar `onSelect` must come after the spread, or the one in `props` would win and the
  // highlight would survive a change of tab. The test for the overview also narrows `tab` to the
  // ids that RegisterTab takes.
  return (
    <Screen>
      <View style={styles.head}>
        <HerdHeader {...props} />
        <InnerTabBar {...props} onSelect={select} />
      </View>
      {tab === 'overview' ? null : (
        <RegisterTab
          register={tab}
          project={project}
          currency={currency}
          canEdit={canEdit}
          links={links}
        />
      )}
    </Screen>
  )
}

function HerdHeader({ project, canEdit, onEdit }: HerdProps) {
  const { label, icon } = LIVESTOCK_TYPE_META[project.project_type]!
  return (
    <Row style={styles.header}>
      <Icon name={icon} color="primary" />
      <Column grow gap={0}>
        <Heading title={project.name} />
        {project.waiting ? <WaitingBadge /> : null}
      </Column>
      <Badge label={label} variant="primary" size="sm" style={styles.badge} />
      {canEdit ? (
        <IconButton icon="edit-2" size={18} label={`تعديل ${project.name}`} onPress={onEdit} />
      ) : null}
    </Row>
  )
}

function InnerTabBar({ project, tab, onSelect }: HerdProps) {
  const { registers } = LIVESTOCK_TYPE_META[project.project_type]!
  // Poultry and bees have null here. They get no bar and so no way from it into a register.
  if (!registers) return null
  return (
    <TabBar
      fill
      tabs={innerTabs(registers)}
      selected={tab}
      onSelect={(id) => onSelect(id as InnerTab)}
    />
  )
}

type RecordsSummaryProps = { project: FarmProject; summary: ProjectSummary; currencySymbol: string }

function RecordsSummary({ project, summary, currencySymbol }: RecordsSummaryProps) {
  const { showsCosts, showsRevenue } = useShownMoney(project)
  const { records_count, total_births, total_deaths } = summary
  // Takes the sums from the same function and inputs as the money row of the overview, so the two
  // agree for one herd.
  const { costs, revenue } = projectSums(project.data, summary)
  // Gives `false` for an amount that is not above zero. A figure below therefore needs both the
  // right to see it and something to show.
  const money = (amount: unknown) => amountOf(amount) > 0 && formatMoney(amount, currencySymbol)
  const young = project.project_type === 'apiary' ? 'خلايا جديدة' : 'مواليد'
  // `!!` turns a count of 0 or a missing one into `false`, so the fact gets no text, where a bare
  // `&&` would hand over the number 0.
  return (
    <Column gap={4} style={styles.summary}>
      <Text weight="semibold" size={13}>{`ملخص المصاريف التشغيلية (${records_count} سجل)`}</Text>
      <Facts
        facts={[
          { text: !!total_births && `${total_births} ${young}`, color: 'success' },
          { text: !!total_deaths && `${total_deaths} وفاة`, color: 'danger' },
          { icon: 'trending-up', text: showsRevenue && money(revenue), color: 'primary' },
          { icon: 'trending-down', text: showsCosts && money(costs), color: 'danger' },
        ]}
      />
    </Column>
  )
}

const styles = StyleSheet.create({
  herd: { paddingBottom: 20, borderBottomWidth: 2, borderColor: Colors.light.border },
  head: { paddingHorizontal: 16 },
  header: { minHeight: 44 },
  badge: { alignSelf: 'center' },
  summary: { padding: 12, borderRadius: Colors.radius, backgroundColor: Colors.light.primaryLight },
})
