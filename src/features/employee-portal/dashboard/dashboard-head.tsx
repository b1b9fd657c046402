/*
 * Draws the top of the employee's dashboard, a greeting and a row of counters, and the titles of
 * the sections below. The parts share one table of icons and colours, so a counter looks like the
 * section it counts. They hold no state: the name comes from the session and the numbers come in
 * as props.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useAuth } from '@/lib/session'
import { colorOf, Colors, HUES, QUIET_INK } from '@/ui/colors'
import { formatNumber } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import type { EmployeeDashboardStats } from './dashboard'

/**
 * Takes an hour from 0 to 23. The limits belong to the later greeting: 11 is still morning, 12 to
 * 16 is the second, and 17 onwards the third. Midnight, as 0, counts as morning.
 */
const greetingAt = (hour: number) =>
  hour < 12 ? 'صباح الخير' : hour < 17 ? 'مساء الخير' : 'مساء النور'

/**
 * Uses the phone's own clock at the time of drawing, so the greeting changes only when this is
 * drawn again. The name falls back to the e-mail address and then to a general word; `||` also
 * skips an empty name, which `??` would show.
 */
export function Greeting() {
  const { user } = useAuth()
  return (
    <Row style={styles.greeting}>
      <Column grow gap={0}>
        <Text color="primaryLight">{`${greetingAt(new Date().getHours())}،`}</Text>
        <Text weight="bold" size={20} color="primaryForeground" accessibilityRole="header">
          {user?.user_metadata.full_name || user?.email || 'الموظف'}
        </Text>
        <Text size={12} color="primaryLight">
          لوحة تحكم الموظف الميداني
        </Text>
      </Column>
      <IconButton
        icon="calendar"
        size={24}
        color="primaryForeground"
        label="فتح تقويمي"
        onPress={() => router.push('/(app)/employee-calendar')}
      />
    </Row>
  )
}

type Look = { icon: IconName; color: string }

/**
 * `satisfies` checks each entry but keeps the exact keys, so a misspelt `LOOKS.task` fails to
 * compile. With a plain `Record<string, Look>` it would pass.
 */
export const LOOKS = {
  farms: { icon: 'map', color: 'primary' },
  tasks: { icon: 'check-square', color: HUES.amber },
  services: { icon: 'activity', color: HUES.sky },
  assets: { icon: 'tool', color: HUES.emerald },
} satisfies Record<string, Look>

/**
 * The order here is the order on the screen. `of` names the number to show, and its type allows
 * only fields that the statistics have.
 */
const COUNTERS: (Look & { of: keyof EmployeeDashboardStats; label: string })[] = [
  { of: 'today_records', label: 'سجلات اليوم', icon: 'clipboard', color: 'primary' },
  { of: 'week_records', label: 'الأسبوع', icon: 'calendar', color: HUES.violet },
  { of: 'pending_tasks', label: 'مهام', ...LOOKS.tasks },
  { of: 'pending_services', label: 'خدمات', ...LOOKS.services },
  { of: 'assigned_assets', label: 'أصول', ...LOOKS.assets },
]

/**
 * A missing number counts as 0. Each box is a single element for screen readers, read as label and
 * number together. The background adds the opacity `14`, 20 of 255 or about 8%, to the colour, so
 * `colorOf` has to give a six-digit hex value.
 */
export const Counters = ({ stats }: { stats: EmployeeDashboardStats }) => (
  <Row gap={6} style={styles.counters}>
    {COUNTERS.map(({ of, label, icon, color }) => (
      <View
        key={of}
        accessible
        accessibilityLabel={`${label}: ${stats[of] ?? 0}`}
        style={[styles.counter, { backgroundColor: `${colorOf(color)}14` }]}
      >
        <Icon name={icon} size={16} color={color} />
        <Text weight="bold" size={17} color={color}>
          {formatNumber(stats[of] ?? 0)}
        </Text>
        <Text size={12} color={QUIET_INK} style={styles.label}>
          {label}
        </Text>
      </View>
    ))}
  </Row>
)

/**
 * Takes the icon and colour as separate props, so that a caller can spread an entry of `LOOKS`
 * into it.
 */
export const SectionTitle = ({ title, icon, color }: Look & { title: string }) => (
  <Row style={styles.section}>
    <Icon name={icon} size={18} color={color} />
    <Heading title={title} />
  </Row>
)

const styles = StyleSheet.create({
  greeting: { padding: 16, borderRadius: Colors.radius, backgroundColor: Colors.light.primary },
  counters: { alignItems: 'stretch' },
  counter: { flex: 1, alignItems: 'center', paddingVertical: 10, borderRadius: Colors.radius },
  label: { textAlign: 'center' },
  section: { paddingTop: 8 },
})
