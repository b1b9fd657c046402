/*
 * Shows a coloured band for the current banner mode and fades it in and out. The mode comes from
 * `useBannerMode`; a copy of the last one is kept in state, because the band still needs its
 * colour and text while it fades away after the mode has become null.
 */
import { useEffect, useState } from 'react'
import { Animated, Platform, StyleSheet } from 'react-native'
import { HUES } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { motionTime } from '@/ui/motion'
import { Text } from '@/ui/text'
import { type BannerMode, useBannerMode } from './use-banner-mode'

const looks: Record<
  BannerMode,
  { band: string; icon: IconName; text: (waiting: number) => string }
> = {
  offline: {
    band: HUES.red,
    icon: 'wifi-off',
    text: (waiting) =>
      waiting > 0
        ? `وضع بلا إنترنت — تم حفظ ${waiting} عملية وستُزامَن عند الاتصال`
        : 'لا يوجد اتصال بالإنترنت — يعمل التطبيق في وضع البيانات المؤقتة',
  },
  syncing: { band: HUES.amber, icon: 'refresh-cw', text: () => 'جارٍ مزامنة البيانات المحفوظة…' },
  synced: { band: HUES.green, icon: 'check-circle', text: () => 'تمت المزامنة بنجاح' },
}

/** Announces the loss of the connection, and the sending of what was saved once it is back. */
export function OfflineBanner() {
  const { mode, waiting } = useBannerMode()
  // The look on screen, which outlives `mode` until the fade-out has ended.
  const [shown, setShown] = useState(mode)
  const [opacity] = useState(() => new Animated.Value(0))
  // Set while rendering, so that a new mode never appears with the old look for a frame. The
  // comparison ends the repetition.
  if (mode && mode !== shown) setShown(mode)

  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: mode ? 1 : 0,
      duration: motionTime(mode ? 250 : 300),
      useNativeDriver: Platform.OS !== 'web',
    })
    fade.start(({ finished }) => {
      // A fade stopped by a new mode reports `finished` as false and must not remove the band that
      // is coming back.
      if (finished && !mode) setShown(null)
    })
    return () => fade.stop()
  }, [mode, opacity])

  if (!shown) return null
  const { band, icon, text } = looks[shown]
  return (
    <Animated.View
      accessibilityLiveRegion="polite"
      style={[styles.band, { backgroundColor: band, opacity }]}
    >
      <Icon name={icon} size={14} color={HUES.white} />
      <Text weight="semibold" size={12} color={HUES.white} style={styles.text}>
        {text(waiting)}
      </Text>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 6,
  },
  text: { flexShrink: 1, textAlign: 'center' },
})
