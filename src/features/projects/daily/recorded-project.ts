import type { FarmProject } from '@/features/farm-records'

/** What the screens over a project's records need to know of it. */
export type RecordedProject = Pick<FarmProject, 'id' | 'farm_id' | 'name' | 'project_type'> &
  Partial<FarmProject>

export type RecordScreenProps = {
  project: RecordedProject
  /** From an opener who knows it: a farm that was never opened can't be read without a connection. */
  farmName?: string
  /** Whether the viewer may add records. */
  canEdit: boolean
  currency?: string | null
}
