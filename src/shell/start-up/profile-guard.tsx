/*
 * Stands between the session and the screens, and swaps them for a problem panel in two cases. A
 * profile that the server reports missing counts at once; a missing role counts only after the
 * time limit. The panel reads the session itself to choose its text and buttons. The reason also
 * outlives the guard in a module variable, for the login form.
 */
import { type ReactNode, useEffect, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { dlog } from '@/lib/log'
import { useAuth } from '@/lib/session'
import { Button } from '@/ui/button'
import { useColors } from '@/ui/colors'
import { StatePanel } from '@/ui/states/state-panel'

const TIMEOUT_MS = 15_000

const NO_PROFILE = 'لم يتم العثور على ملفك الشخصي أو صلاحياتك. يرجى التواصل مع مدير النظام.'

/**
 * Kept outside React, because it is read after the sign-out, when the guard's own state may be
 * gone.
 */
let lastPersonHadNoProfile = false

/** `keepCatchingUp` soon signs out somebody without a profile. Then the login form says why. */
export const whySignedOut = () => (lastPersonHadNoProfile ? NO_PROFILE : '')

/**
 * Shows its children, until the server says that the person has no profile, or their role has been
 * missing for a while. Then it says what went wrong, and offers a way out.
 */
export function ProfileGuard({ children }: { children: ReactNode }) {
  const { role, isAuthenticated, isProfileMissing } = useAuth()
  useEffect(() => {
    // Written only while somebody is signed in. Signing out therefore leaves the last answer in
    // place, and the next person's session overwrites it.
    if (isAuthenticated) lastPersonHadNoProfile = isProfileMissing
  }, [isAuthenticated, isProfileMissing])

  const [overdue, setOverdue] = useState(false)
  // The cleanup runs as soon as a role arrives: it stops a running timer and also takes back
  // `overdue`, so the screens return. A role that is lost again gets the full 15 seconds.
  useEffect(() => {
    if (role) return
    const timer = setTimeout(() => setOverdue(true), TIMEOUT_MS)
    return () => {
      clearTimeout(timer)
      setOverdue(false)
    }
  }, [role])
  return overdue || isProfileMissing ? <ProfileProblem /> : children
}

function ProfileProblem() {
  const { background } = useColors()
  const { profile, isProfileLoading, isProfileMissing, refreshProfile, signOut } = useAuth()
  // No profile, yet no word from the server that there is none: only then can asking again help. A
  // profile without a role gets the text about the administrator and just the sign-out button.
  const unanswered = !profile && !isProfileMissing

  useEffect(() => {
    dlog('FULLSCREEN_LOADING_RENDERED', { reason: 'profile_timeout' })
  }, [])

  return (
    <ScrollView
      contentContainerStyle={styles.content}
      style={{ backgroundColor: background }}
      alwaysBounceVertical={false}
    >
      <StatePanel
        icon="alert-circle"
        tone="danger"
        title="تعذّر تحميل الملف الشخصي"
        description={
          unanswered ? 'لم يصل رد من الخادم. تحقق من اتصالك بالإنترنت ثم أعد المحاولة.' : NO_PROFILE
        }
      >
        <View style={styles.actions}>
          {unanswered ? (
            <Button
              label="إعادة المحاولة"
              variant="outline"
              loading={isProfileLoading}
              onPress={() => void refreshProfile()}
            />
          ) : null}
          <Button
            label="تسجيل الخروج"
            onPress={() =>
              void signOut({ source: 'user_action', reason: 'profile_load_failed_screen_button' })
            }
          />
        </View>
      </StatePanel>
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 12,
    marginTop: 12,
  },
})
