/*
 * Chooses between two detail pages by the farm's type. Both are always rendered, but at most one
 * is visible and gets the id; the other gets an empty one.
 */
import { Fragment } from 'react'
import { type Farm, farmTypeOf } from '@/features/farm-records'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import { FarmDetailScreen } from '../farm-page/farm-detail-screen'
import { EstablishmentDetailScreen } from '../establishment-page/establishment-detail-screen'

type OpenedFarmProps = { farm: Pick<Farm, 'id' | 'name' | 'flow_type'> | null; onClose: () => void }

/** A farm on the page of its type. If another screen uses this, name it in `fixedTabsNote`. */
export function OpenedFarm({ farm, onClose }: OpenedFarmProps) {
  // Stays null without a farm, so both pages are hidden. A matching type thus implies a farm,
  // which justifies each `farm!`.
  const type = farm && farmTypeOf(farm.flow_type)
  const opening = useOpeningKey(farm !== null)
  return (
    <Fragment key={opening}>
      <FarmDetailScreen
        farmId={type === 'manage' ? farm!.id : ''}
        visible={type === 'manage'}
        onClose={onClose}
      />
      <EstablishmentDetailScreen
        farmId={type === 'establish' ? farm!.id : ''}
        visible={type === 'establish'}
        onClose={onClose}
      />
    </Fragment>
  )
}
