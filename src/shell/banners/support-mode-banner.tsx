/*
 * Draws a yellow band with the name of the viewed user and a button that ends support mode;
 * outside that mode it draws nothing.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { useSupportMode } from '@/lib/support-mode'
import { Icon } from '@/ui/icon'
import { Text } from '@/ui/text'

/**
 * The button swaps the two colours, yellow on black, to stand out from the band.
 */
const YELLOW = '#FDE047'
const BLACK = '#000000'

/** Says whose account is being viewed, and leads back to the operator's own. */
export function SupportModeBanner() {
  const { isSupportMode, targetUser, exitSupportMode } = useSupportMode()
  // The band reaches up behind the phone's own status bar. An inset of 47 gives a top padding of
  // 51, which keeps the text below the clock.
  const { top } = useSafeAreaInsets()
  // Without a user there is no name to show, so the mode alone isn't enough.
  if (!isSupportMode || !targetUser) return null
  return (
    <View style={[styles.band, { paddingTop: top + 4 }]}>
      <Icon name="eye" size={16} color={BLACK} />
      <Text weight="bold" size={13} color={BLACK} numberOfLines={1} style={styles.text}>
        {`تصفح حساب: ${targetUser.full_name}`}
      </Text>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel="الرجوع"
        hitSlop={8}
        onPress={() => void exitSupportMode()}
        style={({ pressed }) => [styles.back, pressed && styles.pressed]}
      >
        <Icon name="arrow-right" size={14} color={YELLOW} />
        <Text weight="bold" size={12} color={YELLOW}>
          الرجوع
        </Text>
      </Pressable>
    </View>
  )
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    paddingBottom: 4,
    backgroundColor: YELLOW,
  },
  text: { flex: 1 },
  back: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 32,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: BLACK,
  },
  pressed: { opacity: 0.7 },
})
