import { type ReactNode, useEffect, useState } from 'react'
import { Keyboard, Platform, Pressable, ScrollView, StyleSheet, View } from 'react-native'
import { InView } from '@/lib/records'
import { Colors, QUIET_INK } from '../colors'
import { Icon, type IconName } from '../icon'
import { Text } from '../text'
import { useChosenInSight } from './use-chosen-in-sight'

export type Tab = { id: string; label: string; icon?: IconName; count?: number }

type TabBarProps = {
  tabs: readonly Tab[]
  /** May name a tab that the bar does not offer: then none is marked. */
  selected: string
  onSelect: (id: string) => void
  /** Lets a few tabs share the whole width. */
  fill?: boolean
}

/** A row of tabs that scrolls sideways and brings the selected one into view. */
export function TabBar({ tabs, selected, onSelect, fill }: TabBarProps) {
  const { row, noteLayout } = useChosenInSight(selected)
  return (
    <ScrollView
      {...row}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      accessibilityRole="tablist"
      style={styles.bar}
      contentContainerStyle={fill && styles.filled}
    >
      {tabs.map(({ id, label, icon, count }) => {
        const isSelected = id === selected
        const color = isSelected ? 'primary' : QUIET_INK
        return (
          <Pressable
            key={id}
            accessibilityRole="tab"
            accessibilityLabel={count ? `${label} (${count})` : label}
            aria-selected={isSelected}
            onPress={() => onSelect(id)}
            onLayout={(event) => noteLayout(id, event)}
            style={({ pressed }) => [
              styles.tab,
              fill && styles.sharing,
              isSelected && styles.selected,
              pressed && styles.pressed,
            ]}
          >
            {icon ? <Icon name={icon} size={18} color={color} /> : null}
            <Text
              size={12}
              weight={isSelected ? 'bold' : 'semibold'}
              color={color}
              numberOfLines={1}
            >
              {label}
            </Text>
            {count ? (
              <View style={[styles.count, icon ? styles.besideIcon : styles.inCorner]}>
                <Text size={10} weight="bold" color="destructiveForeground" style={styles.figure}>
                  {count}
                </Text>
              </View>
            ) : null}
          </Pressable>
        )
      })}
    </ScrollView>
  )
}

type TabPanelsProps = {
  selected: string
  /** Draws one tab; called for the selected tab and for those that were visited before. */
  children: (id: string) => ReactNode
}

/**
 * The content under a tab bar. A tab is built when it is first opened, and then keeps what is typed
 * in it. While it is hidden, it reads nothing from the server.
 */
export function TabPanels({ selected, children }: TabPanelsProps) {
  const [visited, setVisited] = useState([selected])
  if (!visited.includes(selected)) setVisited([...visited, selected])
  // A field that goes out of sight must not keep the keyboard.
  useEffect(() => () => Keyboard.dismiss(), [selected])
  const panels = visited.map((id) => {
    const isSelected = id === selected
    return (
      <View
        key={id}
        style={isSelected ? styles.panel : styles.hidden}
        aria-hidden={!isSelected}
        importantForAccessibility={isSelected ? 'auto' : 'no-hide-descendants'}
      >
        <InView value={isSelected}>{children(id)}</InView>
      </View>
    )
  })
  return <View style={styles.panel}>{panels}</View>
}

const styles = StyleSheet.create({
  bar: {
    flexGrow: 0,
    flexShrink: 0,
    borderBottomWidth: 1,
    borderBottomColor: Colors.light.border,
    backgroundColor: Colors.light.background,
  },
  filled: { flexGrow: 1 },
  sharing: { flexGrow: 1 },
  tab: {
    minWidth: 64,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  count: {
    position: 'absolute',
    top: 2,
    minWidth: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    backgroundColor: Colors.light.destructive,
  },
  besideIcon: { start: '50%', marginStart: 4 },
  inCorner: { end: 0 },
  figure: { lineHeight: 16, textAlign: 'center' },
  selected: { borderBottomColor: Colors.light.primary },
  pressed: { opacity: 0.6 },
  panel: { flex: 1 },
  // A hidden tab keeps its size, because a long list without a height would build all of its cards.
  hidden: {
    position: 'absolute',
    inset: 0,
    opacity: 0,
    pointerEvents: 'none',
    ...Platform.select({ web: { visibility: 'hidden' } }),
  },
})
