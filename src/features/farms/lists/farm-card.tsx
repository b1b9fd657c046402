/*
 * Renders one farm with its edit and archive buttons, its facts, and a part that depends on the
 * farm's type. It holds no state and asks no questions: presses go straight to the callbacks,
 * while the frame decides whether they can happen. The type chooses between phase progress with
 * building dates and the dates of a management contract.
 */
import { View } from 'react-native'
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
import { PhaseProgress } from './phase-progress'

type FarmCardProps = {
  farm: ListedFarm
  onPress: () => void
  onArchive: () => void
  onEdit: () => void
  /**
   * When false, the frame gets false for its actions, which React renders as nothing.
   */
  canManage: boolean
}

/** A farm in the staff's register. */
export function FarmCard({ farm, onPress, onArchive, onEdit, canManage }: FarmCardProps) {
  const isEstablished = farmTypeOf(farm.flow_type) === 'establish'
  // Each label carries the farm's name, so that the same buttons on neighbouring cards can be told
  // apart by ear.
  const actions = (
    <>
      <IconButton icon="edit-2" size={18} label={`تعديل ${farm.name}`} onPress={onEdit} />
      <IconButton
        icon="trash-2"
        size={18}
        color="#ef4444"
        label={`أرشفة ${farm.name}`}
        onPress={onArchive}
      />
    </>
  )
  // City and region are filtered before joining, so one without the other leaves no stray dash.
  // Progress waits until the farm is no longer waiting for its creation. An established farm shows
  // dates only once `establishment_date` is set, so the expected date never stands alone; a
  // managed farm shows whichever of its two dates it has.
  return (
    <FarmCardFrame
      farm={farm}
      badges={<FarmStatusBadge status={farm.status} size="sm" />}
      actions={canManage && actions}
      onPress={onPress}
    >
      <View>
        <Text weight="bold" size={17} numberOfLines={1}>
          {farm.name}
        </Text>
        <Text size={12} color="mutedForeground">
          {`رقم المزرعة: ${leftToRight(farm.farm_code)}`}
        </Text>
      </View>
      <FarmDetails
        details={[
          { icon: 'user', text: farm.owner_name },
          { icon: 'git-branch', text: farm.branch?.name },
          {
            icon: 'trending-up',
            text: farm.investor && `العميل / المستثمر: ${farm.investor.full_name}`,
          },
          { icon: 'tool', text: farm.engineer && `المهندس: ${farm.engineer.full_name}` },
          { icon: 'map-pin', text: [farm.city, farm.region].filter(Boolean).join(' - ') },
          { icon: 'maximize', text: areaDetail(farm.area_total) },
        ]}
      />
      {isEstablished ? (
        <>
          {farm.waiting === 'creation' ? null : <PhaseProgress farmId={farm.id} />}
          {farm.establishment_date ? (
            <FarmDates
              dates={[
                ['البداية', farm.establishment_date],
                ['المتوقع', farm.management_start_date],
              ]}
            />
          ) : null}
        </>
      ) : (
        <FarmDates
          dates={[
            ['بداية الإدارة', farm.management_start_date],
            ['نهاية العقد', farm.management_end_date],
          ]}
        />
      )}
    </FarmCardFrame>
  )
}
