/*
 * Draws menu entries as titled cards of pressable rows. A section gives each row a handler that
 * opens its path; the row itself knows no path, so it can also stand alone for an action. Colours,
 * badge and separator come in as props, and no state is kept.
 */
import { router } from 'expo-router'
import { Pressable, type PressableProps, StyleSheet, View } from 'react-native'
import { Card } from '@/ui/card'
import { Colors, type ColorName } from '@/ui/colors'
import { formatBadgeCount } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Text } from '@/ui/text'
import type { MenuEntry } from './more-menu'

type SectionBlockProps = { title: string; rows: MenuEntry[]; iconColor?: ColorName }

/** A titled card of rows; nothing at all without rows. */
export function SectionBlock({ title, rows, iconColor = 'primary' }: SectionBlockProps) {
  if (!rows.length) return null
  // `path` is the key as well as the target, so it must be unique within a section. It is taken
  // out here because `MenuRow` passes props it doesn't know on to the `Pressable`.
  return (
    <View style={styles.block}>
      <Text weight="bold" size={15} accessibilityRole="header">
        {title}
      </Text>
      <Card padding={0} style={styles.rows}>
        {rows.map(({ path, ...row }, place) => (
          <MenuRow
            key={path}
            {...row}
            iconColor={iconColor}
            last={place === rows.length - 1}
            onPress={() => router.push(path)}
          />
        ))}
      </Card>
    </View>
  )
}

type MenuRowProps = Omit<MenuEntry, 'path'> &
  Pick<PressableProps, 'accessibilityRole' | 'disabled' | 'onPress'> & {
    color?: ColorName
    iconColor?: ColorName
    /**
     * The last row has no line below it, since the edge of the card is there.
     */
    last: boolean
  }

/**
 * The icon takes the colour of the label unless it is given its own: with only `color="danger"`
 * both are red.
 */
export function MenuRow({
  icon,
  label,
  color = 'foreground',
  iconColor = color,
  badge = 0,
  last,
  ...pressable
}: MenuRowProps) {
  const count = formatBadgeCount(badge)
  // The role stands before the spread, so a caller can replace it, for example with "button";
  // `style` stands after it and can't be replaced. The label for screen readers includes the
  // count, because it is read instead of the texts inside. A badge of 0 is neither shown nor read.
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={badge > 0 ? `${label}، ${count}` : label}
      {...pressable}
      style={({ pressed }) => [
        styles.row,
        !last && styles.separated,
        pressed && styles.pressed,
        pressable.disabled && styles.disabled,
      ]}
    >
      <Icon name={icon} color={iconColor} />
      <Text size={15} color={color} style={styles.label}>
        {label}
      </Text>
      {badge > 0 && (
        <View style={styles.badge}>
          <Text weight="bold" size={12} color="#ffffff">
            {count}
          </Text>
        </View>
      )}
      <Icon name="chevron-left" size={18} color="mutedForeground" />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  block: { gap: 8 },
  rows: { overflow: 'hidden' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  separated: { borderBottomWidth: 1, borderBottomColor: Colors.light.border },
  pressed: { backgroundColor: Colors.light.muted },
  disabled: { opacity: 0.6 },
  label: { flex: 1 },
  badge: {
    minWidth: 26,
    alignItems: 'center',
    paddingHorizontal: 7,
    paddingVertical: 1,
    borderRadius: 999,
    backgroundColor: Colors.light.danger,
  },
})
