/*
 * Greets the user by first name with role and date, and shows up to a few headline figures
 * beneath. The avatar opens the profile. Name and role come from the session, while the figures
 * are passed in by the screen, which sends none while they load.
 */
import { router } from 'expo-router'
import { Pressable, StyleSheet, View } from 'react-native'
import { firstNameOf } from '@/lib/text/first-name'
import { ROLE_LABELS, type Role } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { Colors } from '@/ui/colors'
import { formatDateLong } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { BLOCK_SPACE } from '@/ui/sections/block-parts'
import { Text } from '@/ui/text'
import { type DashboardMetric, valueText } from './figures'

export function WelcomeBanner({ headlines }: { headlines: DashboardMetric[] }) {
  const { profile, role } = useAuth()
  // Without a first name, the fallback word completes the greeting above it, and its first letter
  // appears in the avatar.
  const name = firstNameOf(profile?.full_name) ?? 'بالنظام'
  // The name is spread into code points, so a first character outside the basic plane isn't cut in
  // half. The avatar's letter doesn't scale with the system font, because its circle has a fixed
  // size. A role without a label leaves that part blank, and the date still shows. With no
  // headlines the whole figures row goes, including its top border.
  return (
    <View style={styles.banner}>
      <Row gap={12}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="فتح ملفي"
          onPress={() => router.push('/(app)/profile')}
          style={styles.avatar}
        >
          <Text weight="bold" size={22} color="primary" allowFontScaling={false}>
            {[...name][0]?.toUpperCase()}
          </Text>
        </Pressable>
        <Column grow gap={0}>
          <Text size={13} color="primaryLight">
            مرحباً بعودتك
          </Text>
          <Text weight="bold" size={20} color="primaryForeground" accessibilityRole="header">
            {name}
          </Text>
          <Text size={12} color="primaryLight">
            {`${ROLE_LABELS[role as Role] ?? ''} · ${formatDateLong()}`}
          </Text>
        </Column>
      </Row>
      {headlines.length > 0 ? (
        <Row gap={0} style={styles.figures}>
          {headlines.map((figure, place) => (
            <Column
              key={figure.label}
              grow
              gap={0}
              style={[styles.figure, place > 0 && styles.parted]}
            >
              <Text weight="bold" size={18} color="primaryForeground">
                {valueText(figure)}
              </Text>
              <Text size={11} color="primaryLight" numberOfLines={1}>
                {figure.label}
              </Text>
            </Column>
          ))}
        </Row>
      ) : null}
    </View>
  )
}

/**
 * The avatar's radius is half its side, 26 of 52, which makes it a circle. The divider is on the
 * start side, so it falls between two figures in either writing direction, and the first figure
 * goes without it.
 */
const styles = StyleSheet.create({
  banner: {
    gap: 12,
    padding: 16,
    marginBottom: BLOCK_SPACE,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.primary,
  },
  avatar: {
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.light.primaryLight,
  },
  figures: { paddingTop: 12, borderTopWidth: 1, borderColor: Colors.light.primaryMid },
  figure: { alignItems: 'center', paddingHorizontal: 4 },
  parted: { borderStartWidth: 1, borderColor: Colors.light.primaryMid },
})
