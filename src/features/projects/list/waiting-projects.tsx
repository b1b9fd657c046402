import { PROJECT_TYPE_ICONS, useFarmDetail } from '@/features/farm-records'
import { RecordCard } from '@/ui/record-card'
import { Text } from '@/ui/text'

/** The projects that were added on this phone and wait to be sent. */
export function WaitingProjects({ farmId }: { farmId: string }) {
  return useFarmDetail(farmId).waitingProjects.map(({ id, name, project_type, waiting }) => (
    <RecordCard key={id} waiting={waiting}>
      <Text weight="bold" size={15}>{`${PROJECT_TYPE_ICONS[project_type] ?? '🌿'} ${name}`}</Text>
    </RecordCard>
  ))
}
