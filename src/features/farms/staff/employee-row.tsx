/*
 * Lays out one person as an avatar, a name above a line of small details, and whatever the caller
 * puts at the end. It keeps no state and handles no presses: the staff list passes a bin or a
 * spinner as children, and the selector wraps the whole row in a `Pressable`.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Colors } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Text } from '@/ui/text'

type EmployeeRowProps = { name: string; details: string[]; children?: ReactNode }

export function EmployeeRow({ name, details, children }: EmployeeRowProps) {
  // Each detail but the last carries its own bullet, so three details read "A • B • C" and a
  // wrapped line never starts with a bullet. Keys are indexes because two details can both be "—".
  return (
    <View style={styles.row}>
      <View style={styles.avatar}>
        <Icon name="user" size={18} color="primary" />
      </View>
      <View style={styles.texts}>
        <Text weight="semibold">{name}</Text>
        <View style={styles.details}>
          {details.map((detail, index) => (
            <Text key={index} size={12} color="mutedForeground">
              {index < details.length - 1 ? `${detail} •` : detail}
            </Text>
          ))}
        </View>
      </View>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, paddingVertical: 6 },
  avatar: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.light.primaryLight,
  },
  texts: { flex: 1, gap: 2 },
  // A detail that does not fit goes to the next line whole.
  details: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 4 },
})
