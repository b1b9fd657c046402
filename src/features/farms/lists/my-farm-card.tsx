import { StyleSheet, View } from 'react-native'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { IconButton } from '@/ui/icon-button'
import { Text } from '@/ui/text'
import type { ListedFarm } from '../records/farm'
import { farmTypeOf } from '../vocabulary/farm-type'
import {
  areaDetail,
  FarmCardFooter,
  FarmDates,
  FarmDetails,
  FarmStatusBadge,
  WaitingBadge,
} from './farm-card-parts'

type MyFarmCardProps = { farm: ListedFarm; onPress: () => void; onArchive: () => void }

/** A farm in the list of one's own: what it is, where, and since when. */
export function MyFarmCard({ farm, onPress, onArchive }: MyFarmCardProps) {
  const isNew = farm.waiting === 'creation'
  const isEstablished = farmTypeOf(farm.flow_type) === 'establish'
  const start = isEstablished ? farm.establishment_date : farm.management_start_date
  const next = isEstablished ? farm.management_start_date : farm.management_end_date
  return (
    <Card style={styles.card} accessibilityLabel={farm.name} onPress={isNew ? undefined : onPress}>
      <View style={styles.header}>
        <View style={styles.badges}>
          <Badge
            label={isEstablished ? 'تأسيس' : 'إدارة'}
            variant={isEstablished ? 'accent' : 'muted'}
          />
          {farm.status ? <FarmStatusBadge status={farm.status} /> : null}
          {farm.waiting ? <WaitingBadge /> : null}
        </View>
        {isNew ? null : (
          <IconButton icon="archive" size={18} label={`أرشفة ${farm.name}`} onPress={onArchive} />
        )}
      </View>
      <View>
        <Text weight="bold" size={17}>
          {farm.name}
        </Text>
        {farm.farm_code ? (
          <Text size={12} color="mutedForeground">{`#${farm.farm_code}`}</Text>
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
      <FarmCardFooter farm={farm} />
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  badges: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
})
