/*
 * Lists the projects of a farm that is being established and opens the dialogs for adding one and
 * for looking at one. The list may hold projects still waiting to reach the server; only those
 * already there show the arrow. Two pieces of local state drive the dialogs: a flag for adding,
 * and the id of the open project, which is looked up in the list on each render.
 */
import { useState } from 'react'
import {
  type Farm,
  type FarmProject,
  PROJECT_TYPE_ICONS,
  projectTypeLabel,
} from '@/features/farm-records'
import { AddProjectModal, ProjectDetailModal } from '@/features/projects'
import { isOnServer, type Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import { EmptyState } from '@/ui/states/empty-state'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { RecordCard } from '@/ui/record-card'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { useOpenRow } from '@/ui/sheets/use-opening-key'

type EstablishProjectsTabProps = {
  farm: Farm
  projects: Waiting<FarmProject>[]
  canEdit: boolean
  canAddRecords: boolean
}

/**
 * The rest object holds canEdit and canAddRecords, and it is spread whole into the project dialog.
 * A new prop that is not destructured by name here would reach that dialog too.
 */
export function EstablishProjectsTab({ farm, projects, ...rights }: EstablishProjectsTabProps) {
  const [isAdding, setAdding] = useState(false)
  // Holds the id and not the project, so the dialog gets the row from the present list after a
  // reload. Null means that no project is open.
  const [openId, setOpenId] = useState<string | null>(null)
  return (
    <TabPage>
      {rights.canEdit ? (
        <Button
          variant="outline"
          label="إضافة مشروع"
          icon={<Icon name="plus" size={18} color="primary" />}
          onPress={() => setAdding(true)}
          style={{ borderStyle: 'dashed' }}
        />
      ) : null}
      {projects.length === 0 ? (
        <EmptyState icon="grid" title="لا توجد مشاريع" description="أضف مشاريع لهذه المزرعة" />
      ) : null}
      {projects.map(({ id, name, project_type, waiting }) => (
        <RecordCard key={id} waiting={waiting} onPress={() => setOpenId(id)}>
          <Row gap={12}>
            <Text size={26}>{PROJECT_TYPE_ICONS[project_type] ?? '🌿'}</Text>
            <Column grow gap={0}>
              <Text weight="bold" size={15}>
                {name}
              </Text>
              <Text size={13} color="mutedForeground">
                {projectTypeLabel(project_type)}
              </Text>
            </Column>
            {isOnServer({ waiting }) ? (
              <Icon name="chevron-left" size={18} color="mutedForeground" />
            ) : null}
          </Row>
        </RecordCard>
      ))}
      <AddProjectModal
        visible={isAdding}
        farmId={farm.id}
        currency={farm.currency}
        onClose={() => setAdding(false)}
      />
      <ProjectDetailModal
        {...rights}
        project={useOpenRow(projects, openId) ?? null}
        currency={farm.currency}
        onClose={() => setOpenId(null)}
      />
    </TabPage>
  )
}
