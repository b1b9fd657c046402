/*
 * Shows two badges side by side, one for a farm's status and one for its type, wrapping when space
 * is short. The status picks its own colour variant.
 */
import { StyleSheet, View } from 'react-native'
import {
  type Farm,
  FARM_STATUS_BADGES,
  FARM_STATUS_LABELS,
  FLOW_TYPE_LABELS,
} from '@/features/farm-records'
import { labelOf } from '@/lib/labels'
import { Badge } from '@/ui/badge'
import { Colors } from '@/ui/colors'

/** A farm's status and type, for a light green background. */
export function FarmBadges({ farm }: { farm: Farm }) {
  // A status without an entry in the badge table falls back to the muted variant, so a new status
  // still renders.
  return (
    <View style={styles.badges}>
      <Badge
        label={labelOf(FARM_STATUS_LABELS, farm.status)}
        variant={FARM_STATUS_BADGES[farm.status] ?? 'muted'}
      />
      <Badge
        label={labelOf(FLOW_TYPE_LABELS, farm.flow_type)}
        variant="primary"
        size="sm"
        style={styles.type}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  type: { alignSelf: 'center', backgroundColor: Colors.light.background },
})
