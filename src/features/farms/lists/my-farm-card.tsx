/*
 * Renders a farm with fewer facts than the register's card, and with a badge that names its type.
 * The type also decides which two dates are shown and under which labels. Archiving and opening
 * are left to the callbacks, and the frame withholds both while the farm waits for its creation.
 */
import { View } from 'react-native'
import { Badge } from '@/ui/badge'
import { IconButton } from '@/ui/icon-button'
import { leftToRight } from '@/ui/left-to-right'
import { Text } from '@/ui/text'
import type { ListedFarm } from '../records/farm'
import { farmTypeOf } from '../vocabulary/farm-type'
import {
  areaDetail,
  FarmCardFrame,
  FarmDates,
  FarmDetails,
  FarmStatusBadge,
} from './farm-card-parts'

type MyFarmCardProps = { farm: ListedFarm; onPress: () => void; onArchive: () => void }

/** A farm in the list of one's own: what it is, where, and since when. */
export function MyFarmCard({ farm, onPress, onArchive }: MyFarmCardProps) {
  const isEstablished = farmTypeOf(farm.flow_type) === 'establish'
  const start = isEstablished ? farm.establishment_date : farm.management_start_date
  // The start of management is the second date of an established farm but the first of a managed
  // one, whose second is the end of its contract.
  const next = isEstablished ? farm.management_start_date : farm.management_end_date
  // The dates appear only if `start` is set; a farm that has only `next` shows neither. The code
  // is checked before the "#" is added, so a farm without one has no second line.
  return (
    <FarmCardFrame
      farm={farm}
      badges={
        <>
          <Badge
            label={isEstablished ? 'تأسيس' : 'إدارة'}
            variant={isEstablished ? 'accent' : 'muted'}
          />
          {farm.status ? <FarmStatusBadge status={farm.status} /> : null}
        </>
      }
      actions={
        <IconButton icon="archive" size={18} label={`أرشفة ${farm.name}`} onPress={onArchive} />
      }
      onPress={onPress}
    >
      <View>
        <Text weight="bold" size={17}>
          {farm.name}
        </Text>
        {farm.farm_code ? (
          <Text size={12} color="mutedForeground">
            {leftToRight(`#${farm.farm_code}`)}
          </Text>
        ) : null}
      </View>
      <FarmDetails
        details={[
          { icon: 'map-pin', text: farm.city },
          { icon: 'maximize-2', text: areaDetail(farm.area_total) },
          { icon: 'user', text: farm.owner_name },
        ]}
      />
      {start ? (
        <FarmDates
          dates={[
            [isEstablished ? 'البداية' : 'بداية الإدارة', start],
            [isEstablished ? 'المتوقع' : 'نهاية العقد', next],
          ]}
        />
      ) : null}
    </FarmCardFrame>
  )
}
