import type { FarmProject } from '@/features/farm-records'

/** What the screens of a project's records need of it. */
export type RecordedProject = Pick<FarmProject, 'id' | 'farm_id' | 'name' | 'project_type'> &
  Partial<FarmProject>

export type RecordScreenProps = {
  project: RecordedProject
  /** From callers that have it, because a farm that was never opened can't be loaded offline. */
  farmName?: string
  /** Whether the viewer may add records. */
  canEdit: boolean
  currency?: string | null
}
