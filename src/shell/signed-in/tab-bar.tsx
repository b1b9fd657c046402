/*
 * Draws the bottom bar and moves between screens by pushing routes. The exported wrapper adds the
 * unread count to the tabs that the shell chose, and the bar passes it on to a single item.
 * Selection isn't kept as state here: it follows from the name of the current screen, so it is
 * also right after going back or after a link.
 */
import { useRouter } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { useNotificationsContext } from '@/lib/notifications/list'
import { HUES, useColors } from '@/ui/colors'
import { formatBadgeCount } from '@/ui/format'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { type NavTab, screenOf, tabPath } from '../navigation/role-navigation'
import { useScreenName } from '../navigation/route-guard'

type TabBarProps = { tabs: readonly NavTab[]; hasMore: boolean; notificationCount?: number }

/**
 * The bottom padding is the larger of the inset and 4: an inset of 34 gives 34, an inset of 0
 * gives 4.
 */
function CustomTabBar({ tabs, hasMore, notificationCount = 0 }: TabBarProps) {
  const colors = useColors()
  const insets = useSafeAreaInsets()
  const router = useRouter()
  // A screen that is neither a tab nor 'more' matches no item, and then nothing is selected.
  const screen = useScreenName()
  return (
    <View
      accessibilityRole="tablist"
      style={[
        styles.bar,
        {
          backgroundColor: colors.card,
          borderColor: colors.border,
          paddingBottom: Math.max(insets.bottom, 4),
        },
      ]}
    >
      {tabs.map((tab) => (
        <TabItem
          key={tab.moduleId}
          label={tab.label}
          icon={tab.icon}
          count={tab.moduleId === 'notifications' ? notificationCount : 0}
          selected={screenOf(tab) === screen}
          onPress={() => router.push(tabPath(tab))}
        />
      ))}
      {hasMore ? (
        <TabItem
          label="المزيد"
          icon="grid"
          selected={screen === 'more'}
          onPress={() => router.push('/(app)/more')}
        />
      ) : null}
    </View>
  )
}

/** The navigator gets this, so that only the bar redraws when a notification arrives. */
export function NotificationAwareTabBar(props: Omit<TabBarProps, 'notificationCount'>) {
  const { unreadCount } = useNotificationsContext()
  return <CustomTabBar {...props} notificationCount={unreadCount} />
}

/**
 * `count` may be left out, as the "more" button does; it then counts as 0 and draws no pill.
 */
type TabItemProps = {
  label: string
  icon: IconName
  count?: number
  selected: boolean
  onPress: () => void
}

/**
 * The pill shows the formatted count, while a screen reader gets the full number within the label.
 */
function TabItem({ label, icon, count = 0, selected, onPress }: TabItemProps) {
  const color = selected ? 'primary' : 'mutedForeground'
  // `Icon` and `Text` take the colour by its name, but the indicator is a plain `View` and needs
  // the value. It keeps its height when it isn't selected, so the icons don't jump.
  const { primary } = useColors()
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityLabel={count > 0 ? `${label}، ${count} غير مقروءة` : label}
      accessibilityState={{ selected }}
      onPress={onPress}
      style={({ pressed }) => [styles.item, pressed && styles.pressed]}
    >
      <View style={[styles.indicator, selected && { backgroundColor: primary }]} />
      <View>
        <Icon name={icon} size={21} color={color} />
        {count > 0 ? (
          <View style={styles.pill}>
            <Text weight="bold" size={9} color={HUES.white} maxFontSizeMultiplier={1.3}>
              {formatBadgeCount(count)}
            </Text>
          </View>
        ) : null}
      </View>
      <Text
        weight={selected ? 'semibold' : 'regular'}
        size={11}
        color={color}
        numberOfLines={2}
        // In larger letters the longest word would not fit beside five other tabs.
        maxFontSizeMultiplier={1.1}
        style={styles.label}
      >
        {label}
      </Text>
    </Pressable>
  )
}

/**
 * `minWidth: 0` with `flex: 1` keeps the items equally wide, whatever their labels. The pill is
 * positioned absolutely, so a count doesn't shift the icon, and `end` follows the writing
 * direction. Its radius of 9 is half the minimum width of 18.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: StyleSheet.hairlineWidth },
  item: { flex: 1, minWidth: 0, minHeight: 52, alignItems: 'center', gap: 2 },
  pressed: { opacity: 0.6 },
  indicator: { width: 24, height: 3, borderRadius: 2, marginBottom: 4 },
  label: { maxWidth: '100%', textAlign: 'center', lineHeight: 15 },
  pill: {
    position: 'absolute',
    top: -6,
    end: -12,
    minWidth: 18,
    alignItems: 'center',
    borderRadius: 9,
    paddingHorizontal: 4,
    backgroundColor: HUES.red,
  },
})
