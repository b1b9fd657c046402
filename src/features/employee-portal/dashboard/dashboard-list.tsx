/*
 * Turns the employee's dashboard into one flat list of lines: farms, then tasks or services, then
 * assets. Each line carries an id, a shape and a function that draws it, and the list calls that
 * function when it needs the card. Pressing something calls `open` with what was chosen; showing
 * it is left to the parent. The state of the cards lives in the two hooks and not in the cards, so
 * it survives when the list unmounts one that has scrolled away.
 */
import { type ReactElement, useState } from 'react'
import type { Asset } from '@/features/assets'
import { GeneralFarmEntryButtons } from '@/features/finance'
import type { OpenedProject } from '@/features/projects'
import type { AgriculturalService } from '@/features/services'
import { toggled } from '@/lib/labels'
import { Card } from '@/ui/card'
import { EmptyState } from '@/ui/states/empty-state'
import { Column } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { Segments } from '@/ui/segments'
import { Text } from '@/ui/text'
import type {
  EmployeeDashboard,
  EmployeeDashboardFarm,
  EmployeeDashboardProject,
} from './dashboard'
import { Counters, Greeting, LOOKS, SectionTitle } from './dashboard-head'
import { FarmCard } from './farm-card'
import { AssetCard } from './own-assets'
import { ServiceCard } from './service-card'
import { TaskCard } from './task-card'

/**
 * Carries the farm's name and currency along with the project, so that whatever opens it need not
 * look up the farm.
 */
type ChosenProject = { project: OpenedProject; farmName: string; currency?: string | null }

/** What is open over the dashboard. */
export type Opened = {
  farm?: EmployeeDashboardFarm
  dailyEntry?: ChosenProject
  projectDetails?: ChosenProject
  taskId?: string
  service?: AgriculturalService
  asset?: Asset
}

/** All sections are one list, so that of hundreds of cards only the visible ones are drawn. */
type Line = { id: string; shape: string; draw: () => ReactElement }

/**
 * For a line that occurs once. Its shape is also its id, so a shape may be used only once this
 * way.
 */
const line = (shape: string, draw: Line['draw']): Line => ({ id: shape, shape, draw })

/**
 * For one line per record. The shape goes in front of the id because records of different kinds
 * share the list: a farm and a task that both have the id 7 become `farm 7` and `task 7`.
 */
const lines = <Row extends { id: string }>(
  shape: string,
  rows: Row[],
  draw: (row: Row) => ReactElement,
) => rows.map((row): Line => ({ id: `${shape} ${row.id}`, shape, draw: () => draw(row) }))

const NO_FARMS = {
  icon: 'map',
  title: 'لا توجد مزارع مسندة',
  description: 'لم يتم تعيينك في أي مزرعة بعد. تواصل مع مدير المزرعة.',
} as const

const NOT_LINKED = {
  icon: 'alert-circle',
  title: 'الحساب غير مرتبط',
  description: 'لم يتم ربط حسابك بملف موظف بعد. تواصل مع المدير لربط حسابك وتعيينك في المزارع.',
} as const

const NO_WORK = {
  tasks: 'لا توجد مهام معلقة مسندة إليك',
  services: 'لا توجد خدمات زراعية مسندة إليك',
}

/**
 * The hooks below receive these props whole. `canAddRecords` decides only whether the general
 * entry buttons appear under a farm.
 */
type DashboardListProps = {
  dashboard: EmployeeDashboard
  canAddRecords: boolean
  open: (opened: Opened) => void
  banner: ReactElement
}

export function DashboardList(props: DashboardListProps) {
  const { dashboard, open, banner } = props
  const { assets } = dashboard
  // The order of this array is the order on the screen. Both hooks run on every render, as React
  // requires, so neither may be moved behind a condition. The title of the assets appears only if
  // there are some, while farms and work keep their titles when empty.
  const rows = [
    ...useFarmLines(props),
    ...useWorkLines(props),
    ...(assets.length > 0
      ? [
          line('assets', () => (
            <SectionTitle title={`أصولي (${assets.length})`} {...LOOKS.assets} />
          )),
        ]
      : []),
    ...lines('asset', assets, (asset) => (
      <AssetCard asset={asset} onMaintenance={() => open({ asset })} />
    )),
  ]
  // The rows are never empty, since the titles of farms and work are always among them; so `empty`
  // has nothing to show. `shapeOf` tells the list which lines are alike.
  return (
    <RecordList
      list={{ rows }}
      empty={null}
      header={
        <Column gap={12} style={{ marginBottom: 12 }}>
          <Greeting />
          {banner}
          <Counters stats={dashboard.stats} />
        </Column>
      }
      shapeOf={({ shape }) => shape}
      card={({ draw }) => draw()}
    />
  )
}

function useFarmLines({
  dashboard: { farms, account_linked },
  canAddRecords,
  open,
}: DashboardListProps) {
  // Whether each farm's project choice is open, by farm id. A farm that is not in it yet counts as
  // closed, and several can be open at once.
  const [picking, setPicking] = useState<Record<string, boolean>>({})

  const card = (farm: EmployeeDashboardFarm) => {
    const { id, name, currency } = farm
    // Builds on the latest state and not on the one from this render, so two changes in quick
    // succession do not lose each other.
    const onPicking = (isPicking: boolean) => setPicking((all) => ({ ...all, [id]: isPicking }))
    // Makes the handler for one kind of opening: `choose('dailyEntry')` returns a function that
    // takes the project, closes the farm's choice and then calls `open({ dailyEntry: … })`. It
    // adds the farm's id to the project as `farm_id`.
    const choose =
      (opened: 'dailyEntry' | 'projectDetails') => (project: EmployeeDashboardProject) => {
        onPicking(false)
        open({ [opened]: { project: { ...project, farm_id: id }, farmName: name, currency } })
      }
    return (
      <Column gap={4} role="group" aria-label={name}>
        <FarmCard
          farm={farm}
          onPicking={onPicking}
          isPicking={!!picking[id]}
          onViewDetail={() => open({ farm })}
          onSelectProject={choose('dailyEntry')}
          onOpenProjectDetail={choose('projectDetails')}
        />
        {canAddRecords ? (
          <GeneralFarmEntryButtons farmId={id} farmName={name} currency={currency} />
        ) : null}
      </Column>
    )
  }

  // Without farms, one line explains why: either none is assigned yet, or the account is not
  // linked to an employee, which only a manager can change.
  return [
    line('farms', () => <SectionTitle title={`مزارعي (${farms.length})`} {...LOOKS.farms} />),
    ...(farms.length > 0
      ? lines('farm', farms, card)
      : [line('no farms', () => <EmptyState {...(account_linked ? NO_FARMS : NOT_LINKED)} />)]),
  ]
}

function useWorkLines({ dashboard: { farms, tasks, services }, open }: DashboardListProps) {
  const [kind, setKind] = useState<'tasks' | 'services'>('tasks')
  // Kept beside `kind` and not in the cards, so services stay unfolded when someone switches to
  // the tasks and back.
  const [unfoldedIds, setUnfoldedIds] = useState<string[]>([])

  // Only the chosen kind gets lines. A service whose farm is not among the employee's own gets
  // undefined as its `farm`.
  const cards =
    kind === 'tasks'
      ? lines('task', tasks, (task) => (
          <TaskCard task={task} onPress={() => open({ taskId: task.id })} />
        ))
      : lines('service', services, (service) => (
          <ServiceCard
            service={service}
            farm={farms.find(({ id }) => id === service.farm_id)}
            isUnfolded={unfoldedIds.includes(service.id)}
            onToggle={() => setUnfoldedIds(toggled(unfoldedIds, service.id))}
            onComplete={() => open({ service })}
          />
        ))

  // The title counts the chosen kind: with 3 tasks and 5 services it shows 3, and 5 after
  // switching, while the segments show both numbers throughout. Title, segments and the note for
  // an empty kind form a single line, so the choice stays visible when there are no cards.
  return [
    line('work', () => (
      <Column gap={12}>
        <SectionTitle title={`مهامي (${cards.length})`} {...LOOKS.tasks} />
        <Segments
          value={kind}
          onChange={setKind}
          options={[
            { value: 'tasks', label: `المهام العامة (${tasks.length})`, color: LOOKS.tasks.color },
            {
              value: 'services',
              label: `الخدمات الزراعية (${services.length})`,
              color: LOOKS.services.color,
            },
          ]}
        />
        {cards.length === 0 ? (
          <Card>
            <Text color="mutedForeground">{NO_WORK[kind]}</Text>
          </Card>
        ) : null}
      </Column>
    )),
    ...cards,
  ]
}
