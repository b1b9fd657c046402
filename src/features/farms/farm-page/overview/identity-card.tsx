/*
 * Draws the card that names a farm: its badges, its name as a header, and a line each for branch,
 * investor and engineer. These three come from records nested in the farm, and a line is left out
 * when its record is absent.
 */
import { StyleSheet, View } from 'react-native'
import type { Farm } from '@/features/farm-records'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { FarmBadges } from '../farm-badges'

export function IdentityCard({ farm }: { farm: Farm }) {
  // The test is on the nested record, not on the name in it, so a record that is present gets its
  // line even if its name is empty.
  return (
    <View style={styles.card}>
      <FarmBadges farm={farm} />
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
 * `flex: 1` on the text gives it the width left by the icon, so a long name wraps within the card.
 */
const styles = StyleSheet.create({
  card: {
    gap: 6,
    padding: 16,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.primaryLight,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { flex: 1 },
})
