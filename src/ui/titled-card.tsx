/*
 * Draws a card whose head holds an optional icon, a title and an optional action, with the
 * children below it.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Card } from './card'
import { Icon, type IconName } from './icon'
import { Text } from './text'

type TitledCardProps = { title: string; icon?: IconName; action?: ReactNode; children?: ReactNode }

export function TitledCard({ title, icon, action, children }: TitledCardProps) {
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        {icon ? <Icon name={icon} size={18} color="primary" /> : null}
        <Text weight="bold" size={15} accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        {action}
      </View>
      {children}
    </Card>
  )
}

/**
 * The title takes all the room that the icon leaves, which pushes the action to the far end of the
 * head.
 */
const styles = StyleSheet.create({
  card: { gap: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1 },
})
