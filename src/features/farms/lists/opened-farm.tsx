import { type Farm, farmTypeOf } from '@/features/farm-records'
import { NotBuiltYet } from '@/ui/not-built-yet'
import { PageSheet } from '@/ui/page-sheet'
import { useOpenings } from '@/ui/use-openings'
import { FarmDetailScreen } from '../detail/farm-detail-screen'

type OpenedFarmProps = { farm: Pick<Farm, 'id' | 'name' | 'flow_type'> | null; onClose: () => void }

/** The farm that was tapped in the register: one being established has a page of its own kind. */
export function OpenedFarm({ farm, onClose }: OpenedFarmProps) {
  const type = farm && farmTypeOf(farm.flow_type)
  const opening = useOpenings(farm !== null)
  return (
    <>
      <FarmDetailScreen
        key={opening}
        farmId={type === 'manage' ? farm!.id : ''}
        visible={type === 'manage'}
        onClose={onClose}
      />
      <PageSheet
        visible={type === 'establish'}
        onClose={onClose}
        title={farm?.name}
        tone="primary"
        scrolls={false}
      >
        <NotBuiltYet />
      </PageSheet>
    </>
  )
}
