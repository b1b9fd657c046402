/*
 * Opens a farm's overview with its status and flow type as badges, its name as the header, and a
 * line each for branch, investor and engineer. Those lines depend on the related record being
 * present on the farm, not on an id or a separate name field, so a farm without them shows just
 * the badges and the name.
 */
import { StyleSheet, View } from 'react-native'
import { Badge } from '@/ui/badge'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import type { Farm } from '../../records/farm'
import { FLOW_TYPE_LABELS, tr } from '../../vocabulary/farm-labels'
import { FARM_STATUS_BADGES, FARM_STATUS_LABELS } from '../../vocabulary/farm-status'

export function IdentityCard({ farm }: { farm: Farm }) {
  // A status without an entry in the badge table falls back to the `muted` variant, so an
  // unexpected value still gets a badge.
  return (
    <View style={styles.card}>
      <View style={styles.badges}>
        <Badge
          label={tr(FARM_STATUS_LABELS, farm.status)}
          variant={FARM_STATUS_BADGES[farm.status] ?? 'muted'}
        />
        <Badge label={tr(FLOW_TYPE_LABELS, farm.flow_type)} variant="primary" size="sm" />
      </View>
      <Text weight="bold" size={22} color="primary" accessibilityRole="header">
        {farm.name}
      </Text>
      {farm.branch ? <Line icon="git-branch" text={farm.branch.name} /> : null}
      {farm.investor ? (
        <Line icon="user" text={`العميل / المستثمر: ${farm.investor.full_name}`} />
      ) : null}
      {farm.engineer ? <Line icon="tool" text={`المهندس: ${farm.engineer.full_name}`} /> : null}
    </View>
  )
}

/**
 * The text takes the width left beside the icon, so a long name wraps inside the card.
 */
function Line({ icon, text }: { icon: IconName; text: string }) {
  return (
    <View style={styles.line}>
      <Icon name={icon} size={14} color="primary" />
      <Text size={13} style={styles.text}>
        {text}
      </Text>
    </View>
  )
}

/**
 * The badges may wrap onto a second row when their labels do not fit side by side.
 */
const styles = StyleSheet.create({
  card: {
    gap: 6,
    padding: 16,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.primaryLight,
  },
  badges: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { flex: 1 },
})
