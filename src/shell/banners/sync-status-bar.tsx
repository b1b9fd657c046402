/*
 * Turns the state of connection, session and queue into at most one strip, and draws it.
 * `useStrip` picks the most pressing state and returns its look as plain data, which `StripRow`
 * shows as a button or as text. Pressing the strip for failed writes opens the sheet that lists
 * them, and this bar holds the sheet's open state. A context tells a bar that another one above it
 * already shows the same.
 */
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react'
import { Animated, Easing, Platform, Pressable, StyleSheet, View } from 'react-native'
import { clearSyncConflicts } from '@/lib/offline/store'
import { useSyncStatus } from '@/lib/offline/sync-status'
import { useAuth } from '@/lib/session'
import { HUES } from '@/ui/colors'
import { platformConfirm } from '@/ui/sheets/dialogs'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { RefusedWritesSheet } from './refused-writes-sheet'
import { useLastingSync } from './use-lasting-sync'

/**
 * `onPress` decides whether the strip is a button. `hint` is read out only then, so it has no
 * effect on a strip without a press.
 */
type Strip = {
  icon: IconName
  text: string
  band: string
  border: string
  color: string
  turning?: boolean
  hint?: string
  onPress?: () => void
}

/**
 * False unless a wrapper says otherwise, so a bar on its own shows without any provider.
 */
const HasBarAbove = createContext(false)

/** Wraps content below a status bar, so that a second bar in it doesn't show the same again. */
export const UnderSyncStatusBar = ({ children }: { children: ReactNode }) => (
  <HasBarAbove value={true}>{children}</HasBarAbove>
)

type SyncStatusBarProps = {
  /** Shows the bar in any case, because a sheet covers the one above the screens. */
  inSheet?: boolean
}

/** The state of the connection and of what this phone has to send; hidden when all is well. */
export function SyncStatusBar({ inSheet = false }: SyncStatusBarProps) {
  const hasBarAbove = useContext(HasBarAbove)
  const [isListOpen, setListOpen] = useState(false)
  const strip = useStrip(() => setListOpen(true))
  // Stands below the hooks, which React needs in the same order on every render. It hides the
  // sheet along with the strip.
  if (hasBarAbove && !inSheet) return null
  return (
    <>
      {strip && <StripRow {...strip} />}
      <RefusedWritesSheet visible={isListOpen} onClose={() => setListOpen(false)} />
    </>
  )
}

function StripRow({ band, border, color, icon, text, turning, hint, onPress }: Strip) {
  const content = (
    <>
      {turning ? (
        <TurningIcon icon={icon} color={color} />
      ) : (
        <Icon name={icon} size={13} color={color} />
      )}
      <Text weight="semibold" size={12} color={color} style={styles.text}>
        {text}
      </Text>
    </>
  )
  const style = [styles.strip, { backgroundColor: band, borderColor: border }]
  // A strip that can't be pressed is a live region instead, so that screen readers announce its
  // changes unasked.
  return onPress ? (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={text}
      accessibilityHint={hint}
      hitSlop={6}
      onPress={onPress}
      style={style}
    >
      {content}
    </Pressable>
  ) : (
    <View accessibilityLiveRegion="polite" style={style}>
      {content}
    </View>
  )
}

/**
 * The order of the checks is the order of importance, and the first match hides the rest: a phone
 * that is offline with two failed writes shows only that it is offline. Moving a check changes
 * what users get to see.
 */
function useStrip(listRefused: () => void): Strip | null {
  const { isSessionEnded, signOut } = useAuth()
  const status = useSyncStatus()
  const syncing = useLastingSync(status.isSyncing)
  const files = status.fileUploadPendingCount
  // Files count as changes too: three writes and one file give four, and the waiting strip then
  // names the one file in brackets.
  const waiting = status.pendingCount + files

  if (!status.isOnline) {
    return {
      icon: 'wifi-off',
      text: waiting > 0 ? `غير متصل — ${waiting} تغيير في الانتظار` : 'غير متصل',
      band: '#fef3c7',
      border: '#fde68a',
      color: HUES.brown,
    }
  }
  if (isSessionEnded) {
    return {
      icon: 'log-in',
      text: `انتهت الجلسة — سجّل الدخول مجدداً${waiting > 0 ? ` لإرسال ${waiting} تغيير` : ''}`,
      band: '#fee2e2',
      border: '#fecaca',
      color: HUES.darkRed,
      // Signing out is the way to the login screen, so the question first says that what was saved
      // stays on the phone.
      onPress: () =>
        platformConfirm(
          'انتهت الجلسة',
          'ما حفظته يبقى على هذا الهاتف، ويُرسل بعد أن تسجّل الدخول بالحساب نفسه.',
          () => void signOut({ source: 'user_action', reason: 'session_ended' }),
          'تسجيل الدخول',
        ),
    }
  }
  // Comes before the failed writes, so their warning gives way while a sync is running and returns
  // afterwards if any are left.
  if (syncing) {
    return {
      icon: 'refresh-cw',
      text: 'جار المزامنة...',
      band: '#dbeafe',
      border: '#bfdbfe',
      color: HUES.blue,
      turning: true,
    }
  }
  if (status.failedCount > 0) {
    return {
      icon: 'alert-triangle',
      text: `⚠ فشل مزامنة ${status.failedCount} عنصر`,
      band: '#fef3c7',
      border: '#fde68a',
      color: HUES.darkAmber,
      hint: 'يعرض السبب ويتيح إعادة الإرسال أو التجاهل',
      onPress: listRefused,
    }
  }
  if (waiting > 0) {
    return {
      icon: 'clock',
      text: `${waiting} تغيير${files > 0 ? ` (${files} ملف)` : ''} في الانتظار`,
      band: '#e0f2fe',
      border: '#bae6fd',
      color: HUES.darkSky,
    }
  }
  // Comes last because nothing is left to send or decide here; a press only clears the notice.
  if (status.conflictCount > 0) {
    return {
      icon: 'alert-circle',
      text: `${status.conflictCount} تعارض في المزامنة`,
      band: '#fff7ed',
      border: '#fed7aa',
      color: HUES.darkAmber,
      hint: 'يخفي هذا التنبيه',
      // The refresh waits for the clearing, or it could count the old conflicts again.
      onPress: () => void clearSyncConflicts().then(status.refresh),
    }
  }
  return null
}

function TurningIcon({ icon, color }: { icon: IconName; color: string }) {
  // Made once by the initializer and kept, so that a new render doesn't set the icon back to its
  // start.
  const [turn] = useState(() => new Animated.Value(0))
  useEffect(() => {
    // Linear easing and a full circle hide the seam: 360 degrees looks like 0, and the speed
    // doesn't change where a turn begins anew.
    const turning = Animated.loop(
      Animated.timing(turn, {
        toValue: 1,
        duration: 900,
        easing: Easing.linear,
        useNativeDriver: Platform.OS !== 'web',
      }),
    )
    turning.start()
    // The loop has no end of its own and has to be stopped when the icon goes.
    return () => turning.stop()
  }, [turn])
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] })
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <Icon name={icon} size={13} color={color} />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 16,
    paddingVertical: 5,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  text: { flexShrink: 1, textAlign: 'center' },
})
