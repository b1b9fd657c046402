/*
 * Puts the profile together: picture, name and role at the top, then the cards for contact
 * details, name, password and account, and last the sign-out button. The screen reads the session
 * for what it shows itself, while the cards that can change something read it again and do their
 * own saving. What the screen hands down to them is a single flag that turns editing off in
 * support mode.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { leftToRight } from '@/lib/text/left-to-right'
import { ROLE_LABELS } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { platformConfirm } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { KeyboardAwareScrollView } from '@/ui/keyboard'
import { Text } from '@/ui/text'
import { TitleBar } from '@/ui/bars/title-bar'
import { AccountCard } from './account-card'
import { NameCard } from './name-card'
import { PasswordCard } from './password-card'
import { ProfileCard } from './profile-card'
import { ProfilePicture } from './profile-picture'

export function ProfileScreen() {
  // `role` and `profile` may both be missing. The role's label is then empty, and the name falls
  // back to a general word.
  const { profile, role, signOut } = useAuth()
  // The inset is added to the padding so that the last button clears the system's bottom bar: an
  // inset of 34 gives 66.
  const { bottom } = useSafeAreaInsets()
  // Decided once here, so the picture and the three cards cannot disagree about it.
  const readOnly = useSupportMode().isSupportMode

  // `finally` opens the login screen even when signing out fails. `replace` takes the profile out
  // of the history, so going back from the login form does not return to it.
  const leave = () =>
    void signOut({ source: 'user_action', reason: 'profile_screen_button' }).finally(() =>
      router.replace('/login'),
    )

  // Email and phone have no link and can't be edited here by anyone, while signing out stays
  // possible in support mode. With 'handled', a tap on a save button works while the keyboard is
  // open; otherwise the first tap would only close the keyboard.
  return (
    <View style={styles.screen}>
      <TitleBar title="الملف الشخصي" />
      <KeyboardAwareScrollView
        keyboardShouldPersistTaps="handled"
        bottomOffset={24}
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 32 }]}
      >
        <View style={styles.person}>
          <ProfilePicture readOnly={readOnly} />
          <Text weight="bold" size={19} style={styles.centred}>
            {profile?.full_name || 'مستخدم'}
          </Text>
          <View style={styles.role}>
            <Text weight="semibold" size={13} color="primary">
              {role && ROLE_LABELS[role]}
            </Text>
          </View>
        </View>
        <ProfileCard icon="mail" label="البريد الإلكتروني">
          <Text size={15}>{profile?.email || '—'}</Text>
        </ProfileCard>
        <ProfileCard icon="phone" label="رقم الهاتف">
          <Text size={15} color={profile?.phone ? 'foreground' : 'mutedForeground'}>
            {profile?.phone ? leftToRight(profile.phone) : '—'}
          </Text>
        </ProfileCard>
        <NameCard readOnly={readOnly} />
        <PasswordCard readOnly={readOnly} />
        <AccountCard readOnly={readOnly} />
        <Button
          label="تسجيل الخروج"
          variant="outline"
          color="destructive"
          icon={<Icon name="log-out" color="destructive" />}
          onPress={() => platformConfirm('تسجيل الخروج', 'هل أنت متأكد من تسجيل الخروج؟', leave)}
        />
      </KeyboardAwareScrollView>
    </View>
  )
}

/**
 * The radius of 999 is far more than half the label's height, which makes its ends fully round
 * whatever the text size.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.light.background },
  content: { gap: 12, padding: 16 },
  person: { alignItems: 'center', gap: 8, paddingVertical: 8 },
  centred: { textAlign: 'center' },
  role: {
    paddingHorizontal: 14,
    paddingVertical: 3,
    borderRadius: 999,
    backgroundColor: Colors.light.primaryLight,
  },
})
