/*
 * Draws one farm as a card whose projects fold out for daily entry. The card holds no state: the
 * parent passes `isPicking` and learns through `onPicking` when it should change. The project
 * handlers pass through `FarmCard` to each `ProjectRow`, which calls them with its own project.
 */
import { Pressable } from 'react-native'
import {
  FARM_LIST_STATUS_LABELS,
  farmTypeOf,
  FLOW_TYPE_LABELS,
  getProjectEmoji,
  hasEnded,
  placeOf,
  projectTypeLabel,
} from '@/features/farm-records'
import { labelOf } from '@/lib/labels'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { Text } from '@/ui/text'
import type { EmployeeDashboardFarm, EmployeeDashboardProject } from './dashboard'

/**
 * Kept apart from the card's own props because the rows take the same two handlers. A further
 * handler added here reaches the rows without a change to the card's body.
 */
type ProjectChoices = {
  onSelectProject: (project: EmployeeDashboardProject) => void
  onOpenProjectDetail: (project: EmployeeDashboardProject) => void
}

type FarmCardProps = ProjectChoices & {
  farm: EmployeeDashboardFarm
  /** Whether its projects are listed to choose from. */
  isPicking: boolean
  /**
   * Receives the wanted state, not a bare toggle: a folded card calls it with true, an unfolded
   * one with false.
   */
  onPicking: (isPicking: boolean) => void
  onViewDetail: () => void
}

/**
 * `choices` holds what the named props leave over, the two project handlers. The daily entry
 * button depends on `project_count`, so a farm with 0 has none, while the rows come from the
 * optional `projects`.
 */
export function FarmCard({ farm, isPicking, onPicking, onViewDetail, ...choices }: FarmCardProps) {
  // Derived once so that the badge's colour and label agree: 'establish' takes the accent colour,
  // any other type the info one.
  const type = farmTypeOf(farm.flow_type)
  return (
    <Card style={{ gap: 12 }}>
      <Pressable accessibilityRole="button" accessibilityLabel={farm.name} onPress={onViewDetail}>
        <Row>
          <Icon name="map" size={20} color="primary" />
          <Column grow gap={0}>
            <Text weight="bold" size={15}>
              {farm.name}
            </Text>
            <Facts facts={[{ text: placeOf(farm) }]} />
            <Row gap={4}>
              <Badge
                size="sm"
                variant={type === 'establish' ? 'accent' : 'info'}
                label={labelOf(FLOW_TYPE_LABELS, type)}
              />
              <Badge
                size="sm"
                variant={farm.status === 'active' ? 'success' : 'muted'}
                label={labelOf(FARM_LIST_STATUS_LABELS, farm.status)}
              />
            </Row>
          </Column>
          <Icon name="chevron-left" size={16} color="mutedForeground" />
        </Row>
      </Pressable>
      <Row wrap>
        <ActionButton icon="eye" label="تفاصيل المزرعة" onPress={onViewDetail} />
        {farm.project_count > 0 ? (
          <ActionButton
            icon={isPicking ? 'chevron-up' : 'chevron-down'}
            label="إدخال يومي"
            aria-expanded={isPicking}
            onPress={() => onPicking(!isPicking)}
          />
        ) : null}
      </Row>
      {isPicking ? (
        <Column>
          <Text size={13} color="mutedForeground">
            اختر مشروعاً:
          </Text>
          {farm.projects?.map((project) => (
            <ProjectRow key={project.id} project={project} {...choices} />
          ))}
        </Column>
      ) : null}
    </Card>
  )
}

/**
 * A project for which `hasEnded` holds loses its daily entry button but keeps its details. Both
 * handlers receive the whole project, so the parent needs no lookup by id.
 */
const ProjectRow = ({
  project,
  onSelectProject,
  onOpenProjectDetail,
}: ProjectChoices & { project: EmployeeDashboardProject }) => (
  <Card role="group" aria-label={project.name} padding={10} elevation="none" style={{ gap: 8 }}>
    <Row>
      <Text size={20}>{getProjectEmoji(project.project_type)}</Text>
      <Text weight="bold" style={{ flex: 1 }}>
        {project.name}
      </Text>
      <Facts facts={[{ text: projectTypeLabel(project.project_type) }]} />
    </Row>
    <Row wrap>
      {hasEnded(project) ? null : (
        <ActionButton
          icon="plus-circle"
          label="إدخال يومي"
          onPress={() => onSelectProject(project)}
        />
      )}
      <ActionButton
        icon="layers"
        color="info"
        label="تفاصيل المشروع"
        onPress={() => onOpenProjectDetail(project)}
      />
    </Row>
  </Card>
)
