/*
 * Renders the More screen from the data that moreMenu builds. MoreScreen collects the role,
 * modules and request counts from hooks, passes them on and lays the resulting blocks out between
 * the profile card and the sign-out button. Which rows appear is decided in moreMenu, so this code
 * checks no permissions itself.
 */
import { router } from 'expo-router'
import { ScrollView, StyleSheet, View } from 'react-native'
import { ROLE_LABELS } from '@/lib/roles'
import { useAppSections } from '@/lib/sections'
import { useAuth } from '@/lib/session'
import { runningUpdate } from '@/platform/updates'
import { Avatar } from '@/ui/avatar'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { SectionRenderer } from '@/ui/sections/section-renderer'
import { Text } from '@/ui/text'
import { useEmployeeRequestsCount, useInvestorRequestsCount } from './badge-counts'
import { useUserModules } from '../navigation/user-modules'
import { APP_VERSION } from '../updates/app-version'
import { shortUpdateId, UpdateChecker } from '../updates/update-checker'
import { SectionBlock } from './menu-row'
import { moreMenu } from './more-menu'

/** Everything that is no bottom tab: modules, tools, settings, the version and signing out. */
export function MoreScreen() {
  const { role, signOut } = useAuth()
  // The modules can be null or empty, which moreMenu reads as the role's defaults.
  const { modules } = useUserModules()
  const { sections } = useAppSections('settings')
  // Both counts are read for every role, because hooks can't depend on a condition. They show only
  // where the role has the matching inbox row.
  const { pendingCount } = useEmployeeRequestsCount()
  const { newCount } = useInvestorRequestsCount()
  // The menu is derived while rendering and not kept in state, so a changed count or role reaches
  // the rows with the next render.
  const menu = moreMenu(role, modules, {
    employeeRequests: pendingCount,
    investorRequests: newCount,
  })

  // The sections scroll together with the menu below them. A tool block's title is also its key,
  // so titles must stay unique within a role. The last line shows the short id of the running
  // update, or a word for built-in when it has no id.
  return (
    <ScrollView style={styles.screen} contentContainerStyle={styles.content}>
      {sections.map((section) => (
        <SectionRenderer key={section.id} section={section} />
      ))}
      <View style={styles.menu}>
        <ProfileCard />
        <SectionBlock title="الوحدات" rows={menu.modules} />
        {menu.hasAssistant ? <AssistantCard /> : null}
        {menu.tools.map((block) => (
          <SectionBlock key={block.title} {...block} />
        ))}
        <SectionBlock title="الإعدادات" rows={menu.settings} iconColor="mutedForeground" />
        <UpdateChecker />
        <Button
          label="تسجيل الخروج"
          variant="danger"
          size="lg"
          fullWidth
          icon={<Icon name="log-out" color="#ffffff" />}
          onPress={() => void signOut({ source: 'user_action', reason: 'more_screen_button' })}
        />
        <View>
          <Text size={12} color="mutedForeground" style={styles.centred}>
            ترفيو — الإصدار {APP_VERSION}
          </Text>
          <Text size={12} color="mutedForeground" style={styles.centred}>
            تحديث: {runningUpdate.id ? shortUpdateId(runningUpdate.id) : 'مدمج'}
          </Text>
        </View>
      </View>
    </ScrollView>
  )
}

/**
 * Reads the profile itself, so it takes no props. A missing or empty name falls back to a general
 * word for user, because || also replaces an empty string; the role line stays blank without a
 * role.
 */
function ProfileCard() {
  const { profile, role } = useAuth()
  return (
    <Card style={styles.card} onPress={() => router.push('/(app)/profile')}>
      <Avatar name={profile?.full_name} uri={profile?.avatar_url} size={56} />
      <View style={styles.texts}>
        <Text weight="bold" size={16}>
          {profile?.full_name || 'مستخدم'}
        </Text>
        <Text size={13} color="mutedForeground">
          {profile?.email}
        </Text>
        <Text weight="semibold" size={13} color="primary">
          {role && ROLE_LABELS[role]}
        </Text>
      </View>
      <Icon name="chevron-left" color="mutedForeground" />
    </Card>
  )
}

/**
 * Stands apart from the module rows because moreMenu takes the assistant out of them and reports
 * it as hasAssistant.
 */
function AssistantCard() {
  return (
    <View style={styles.block}>
      <Text weight="bold" size={15} accessibilityRole="header">
        المساعد الذكي
      </Text>
      <Card style={styles.card} onPress={() => router.push('/(app)/ai-assistant')}>
        <View style={styles.tile}>
          <Icon name="cpu" size={22} color="primaryForeground" />
        </View>
        <View style={styles.texts}>
          <Text weight="bold" size={15}>
            مساعد ترفيو الذكي
          </Text>
          <Text size={13} color="mutedForeground">
            اسألني عن مزارعك ومهامك وأي شيء زراعي
          </Text>
        </View>
        <Icon name="chevron-left" color="mutedForeground" />
      </Card>
    </View>
  )
}

/**
 * Both cards share card and texts; the flexible texts column takes the free width and keeps the
 * chevron at the edge.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.light.background },
  content: { padding: 16, paddingBottom: 40 },
  menu: { gap: 20 },
  block: { gap: 8 },
  card: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 2 },
  tile: {
    width: 46,
    height: 46,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.light.primary,
  },
  centred: { textAlign: 'center' },
})
