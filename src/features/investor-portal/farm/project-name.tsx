/*
 * Draws a project's heading from its props alone, so the cards that use it decide what stands
 * beside the name.
 */
import type { ReactNode } from 'react'
import { getProjectEmoji } from '@/features/farm-records'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import type { InvestorProject } from './investor-farm'

/**
 * An empty `note` counts as none, just like null, so callers can pass on a text that may be
 * missing.
 */
type ProjectNameProps = { project: InvestorProject; note?: string | null; children?: ReactNode }

/** A project's emoji and name on one line, with the children at its end. */
export const ProjectName = ({ project, note, children }: ProjectNameProps) => (
  <Row gap={10}>
    <Text size={22} aria-hidden>
      {getProjectEmoji(project.project_type)}
    </Text>
    <Column gap={0} grow>
      <Text weight="semibold" numberOfLines={1}>
        {project.name}
      </Text>
      {note ? (
        <Text size={12} color="mutedForeground">
          {note}
        </Text>
      ) : null}
    </Column>
    {children}
  </Row>
)
