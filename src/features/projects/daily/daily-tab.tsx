/*
 * Shows the daily log of the chosen project, or the picker while none is chosen; the caller holds
 * the choice and clears it when `onSelect` gets null.
 */
import type { FarmProject, FarmType } from '@/features/farm-records'
import { DailyProjectPicker } from './daily-project-picker'
import { DailyRecordEntryScreen } from './daily-record-entry-screen'

type DailyTabProps = {
  projects: FarmProject[]
  farmType: FarmType
  project: FarmProject | undefined
  onSelect: (project: FarmProject | null) => void
  canEdit: boolean
  currency: string
}

/**
 * The key remounts the screen for another project, so an open form or unfolded rows don't carry
 * over.
 */
export const DailyTab = ({ projects, farmType, project, onSelect, ...screen }: DailyTabProps) =>
  project ? (
    <DailyRecordEntryScreen
      key={project.id}
      {...screen}
      project={project}
      onBack={() => onSelect(null)}
    />
  ) : (
    <DailyProjectPicker projects={projects} farmType={farmType} onSelect={onSelect} />
  )
