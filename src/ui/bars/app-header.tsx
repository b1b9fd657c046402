import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { Image, Pressable, StyleSheet, View } from 'react-native'
import { ROLE_LABELS } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { Avatar } from '../avatar'
import { Colors } from '../colors'
import { formatBadgeCount } from '../format'
import { goBack } from './go-back'
import { Icon, type IconName } from '../icon'
import { Text } from '../text'
import { useTopEdge } from './top-edge'
import logo from '../../../assets/images/tarvio-logo.png'

const productName = 'ترفيو'

type AppHeaderProps = {
  title?: string
  showBack?: boolean
  /** Takes the place of the user's picture. */
  rightAction?: ReactNode
  notificationCount?: number
  onNotificationsPress?: () => void
  onMenuPress?: () => void
}

export function AppHeader({
  title = productName,
  showBack = false,
  rightAction,
  notificationCount = 0,
  onNotificationsPress,
  onMenuPress,
}: AppHeaderProps) {
  const { profile, role } = useAuth()
  const top = useTopEdge()
  const count = formatBadgeCount(notificationCount)
  return (
    <View style={[styles.bar, { paddingTop: top }]}>
      <View style={styles.row}>
        <View style={[styles.zone, !showBack && !!onMenuPress && styles.wide]}>
          {showBack ? (
            <HeaderButton icon="chevron-right" size={24} label="رجوع" onPress={goBack} />
          ) : (
            <>
              {onMenuPress ? (
                <HeaderButton icon="menu" label="القائمة" onPress={onMenuPress} />
              ) : null}
              <HeaderButton
                icon="bell"
                label={notificationCount > 0 ? `الإشعارات، غير المقروءة ${count}` : 'الإشعارات'}
                onPress={onNotificationsPress}
              >
                {notificationCount > 0 ? (
                  <View style={styles.count}>
                    <Text weight="bold" size={9} color="#ffffff" allowFontScaling={false}>
                      {count}
                    </Text>
                  </View>
                ) : null}
              </HeaderButton>
            </>
          )}
        </View>
        <View style={styles.centre}>
          {title === productName ? (
            <Image
              source={logo}
              style={styles.logo}
              resizeMode="contain"
              accessibilityLabel={productName}
            />
          ) : (
            <>
              <Text
                weight="bold"
                size={18}
                color="headerForeground"
                numberOfLines={1}
                accessibilityRole="header"
              >
                {title}
              </Text>
              {role ? (
                <Text size={11} color="rgba(255, 255, 255, 0.75)" numberOfLines={1}>
                  {ROLE_LABELS[role]}
                </Text>
              ) : null}
            </>
          )}
        </View>
        <View style={styles.zone}>
          {rightAction ?? (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel="الملف الشخصي"
              onPress={() => router.push('/(app)/profile')}
              style={({ pressed }) => [styles.button, pressed && styles.pressed]}
            >
              <Avatar name={profile?.full_name} uri={profile?.avatar_url} size={34} />
            </Pressable>
          )}
        </View>
      </View>
    </View>
  )
}

type HeaderButtonProps = {
  icon: IconName
  label: string
  onPress?: () => void
  size?: number
  children?: ReactNode
}

function HeaderButton({ icon, label, onPress, size = 22, children }: HeaderButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Icon name={icon} size={size} color="headerForeground" />
      {children}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  bar: { backgroundColor: Colors.light.headerBackground },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 60,
    paddingHorizontal: 8,
    paddingVertical: 4,
  },
  zone: { width: 44, flexDirection: 'row' },
  wide: { width: 88 },
  centre: { flex: 1, alignItems: 'center', paddingHorizontal: 8 },
  logo: { width: 80, height: 40 },
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  count: {
    position: 'absolute',
    top: 3,
    end: 2,
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    paddingHorizontal: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.light.danger,
  },
})
