/*
 * Builds the overview page of a farm from a configurable list of blocks. OverviewTab prepares one
 * piece of content per block id, then walks through `blocks`, which decides what is shown and in
 * which order. Content sections come from useAppSections, while the farm, its projects and its
 * infrastructure are handed in as props. Each block drawn has an error boundary of its own.
 */
import type { ReactNode } from 'react'
import { FarmEquipmentSection } from '@/features/equipment'
import {
  type Farm,
  type FarmInfrastructure,
  type FarmProject,
  farmTypeOf,
} from '@/features/farm-records'
import { useAppSections } from '@/lib/sections/use-app-sections'
import { ErrorBoundary } from '@/ui/states/error-boundary'
import { NotesCard } from '@/ui/notes-card'
import { TabPage } from '@/ui/bars/tab-page'
import type { OverviewBlockEntry } from '../../page-config/overview-blocks'
import { AssignedEmployeesSection } from '../../staff/assigned-employees-section'
import { AreaCard } from './area-card'
import { FarmDetailsCard } from './farm-details-card'
import { FarmSections, ManageEntry } from './farm-sections'
import { IdentityCard } from './identity-card'
import { InfrastructureCard } from './infrastructure-card'
import { KeyFigures } from './key-figures'
import { ProjectDonutCard } from './project-donut-card'
import { QuickActions } from './quick-actions'

/** A block that cannot be drawn is left out; the others still show. */
const Nothing = () => null

/**
 * What isn't taken out by name in OverviewTab ends up in `actions` and is spread into
 * QuickActions. Now these are the three callbacks that it expects; a new prop must be destructured
 * or it goes there too.
 */
type OverviewTabProps = {
  farm: Farm
  projects: FarmProject[]
  infrastructure: FarmInfrastructure | null
  canManage: boolean
  blocks: readonly OverviewBlockEntry[]
  onEditFarm: () => void
  onAddProject: () => void
  onSwitchTab: (id: string) => void
  /** Opens the content manager on this farm's page; only for those who may use it. */
  onManageSections?: () => void
}

/** The farm's information page, made of the blocks that administrators chose and ordered. */
export function OverviewTab({
  farm,
  projects,
  infrastructure,
  canManage,
  blocks,
  onManageSections,
  ...actions
}: OverviewTabProps) {
  // Called whether or not a sections block is shown, since a hook can't be called conditionally.
  // Only sections_top uses the result.
  const { sections, loading } = useAppSections('farm_overview', farm.id, {
    includeGlobal: true,
    farmFlowType: farmTypeOf(farm.flow_type),
  })
  // Filtering comes before FarmSections tests for an empty list, so a farm with nothing but hidden
  // sections is treated as having none.
  const visibleSections = sections.filter((section) => section.is_visible)

  // The keys must equal the block ids in `blocks`. Creating an element doesn't run its component,
  // so a hidden block does no work of its own and a failing card fails inside its boundary.
  // Expressions written here, such as projects.length, run in OverviewTab itself, outside those
  // boundaries.
  const contents: Record<string, ReactNode> = {
    identity_card: <IdentityCard farm={farm} />,
    kpi_row: <KeyFigures farm={farm} projectCount={projects.length} />,
    area_chart: <AreaCard farm={farm} projects={projects} />,
    farm_details: <FarmDetailsCard farm={farm} />,
    project_donut: <ProjectDonutCard projects={projects} />,
    infrastructure: infrastructure && <InfrastructureCard infrastructure={infrastructure} />,
    notes: <NotesCard notes={farm.notes} />,
    employees: (
      <AssignedEmployeesSection
        farmId={farm.id}
        hasBranch={!!farm.branch_id}
        canManage={canManage}
      />
    ),
    farm_equipment: (
      <FarmEquipmentSection farmId={farm.id} currency={farm.currency} canEdit={canManage} />
    ),
    quick_actions: canManage && <QuickActions {...actions} />,
    sections_top: (
      <FarmSections sections={visibleSections} loading={loading} onManage={onManageSections} />
    ),
    sections_bottom: onManageSections && (
      <ManageEntry label="إضافة قسم للمزرعة" icon="plus" onPress={onManageSections} />
    ),
  }

  // An id without an entry gives undefined and is skipped, as is a block whose condition gave null
  // or false. An element counts as content even if its component then returns null, as
  // ProjectDonutCard does without projects. The id is the React key, so it should occur once in
  // `blocks`.
  return (
    <TabPage>
      {blocks.map(({ id, visible }) =>
        visible && contents[id] ? (
          <ErrorBoundary key={id} FallbackComponent={Nothing}>
            {contents[id]}
          </ErrorBoundary>
        ) : null,
      )}
    </TabPage>
  )
}
