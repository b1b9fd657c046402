/*
 * Offers two full-screen error views whose button restarts the app. Both hand their resetError to
 * the same restart function, which closes the offline store, reloads the app and, if that fails,
 * opens the store again and lets the boundary draw its children once more. One view uses the app's
 * own text component, the other the plain one from React Native.
 */
import { reloadAppAsync } from 'expo'
import { Pressable, StyleSheet, Text as PlainText, View } from 'react-native'
import { within } from '@/lib/api/time-limits'
import { closeDb, reopenDb } from '@/lib/offline/database'
import { Colors } from '../colors'
import { Text } from '../text'

/**
 * The error is there for fallbacks that want to show it; the two below draw fixed text only.
 */
export type FallbackProps = { error: Error; resetError: () => void }

/** Restarts the app. If that fails or takes over three seconds, it draws the failed part again. */
async function restart(resetError: () => void) {
  // A store that is still opening can't be closed yet, and must not delay the restart.
  const reload = within(1000, closeDb(), () => {}).then(() => reloadAppAsync())
  // The three seconds cover closing and reloading together. If closing uses up its full 1000 ms,
  // about 2000 ms remain for the reload. A reload that never settles is turned into a rejection,
  // so it ends in the same catch as one that fails.
  try {
    await within(3000, reload, () => Promise.reject(new Error('reload timeout')))
  } catch (failure) {
    console.error('Failed to restart app:', failure)
    // The store comes first, because the part that is drawn again may read from it at once.
    reopenDb()
    resetError()
  }
}

export function ErrorFallback({ resetError }: FallbackProps) {
  // The press does not wait for the restart. That leaves no unhandled rejection from a failed
  // reload, since restart catches it itself.
  return (
    <View style={[styles.screen, { backgroundColor: Colors.light.background }]}>
      <View style={styles.content}>
        <Text weight="bold" size={22} accessibilityRole="header" style={styles.text}>
          حدث خطأ غير متوقع
        </Text>
        <Text size={16} color="mutedForeground" style={styles.text}>
          يرجى إعادة تشغيل التطبيق للمتابعة.
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="إعادة المحاولة"
          onPress={() => void restart(resetError)}
          style={({ pressed }) => [
            styles.button,
            { backgroundColor: Colors.light.primary },
            pressed && styles.pressed,
          ]}
        >
          <Text weight="semibold" size={16} color="primaryForeground">
            إعادة المحاولة
          </Text>
        </Pressable>
      </View>
    </View>
  )
}

/** Uses neither palette nor typeface, since these may be what failed. */
export function RootErrorFallback({ resetError }: FallbackProps) {
  // Text and colours are written out here, so a change of the app's palette or text component has
  // to be repeated by hand if this view should match.
  return (
    <View style={[styles.screen, { backgroundColor: '#ffffff' }]}>
      <View style={styles.content}>
        <PlainText accessibilityRole="header" style={styles.rootTitle}>
          حدث خطأ غير متوقع
        </PlainText>
        <PlainText style={styles.rootText}>اضغط لإعادة المحاولة. لن يتوقف التطبيق.</PlainText>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel="إعادة المحاولة"
          onPress={() => void restart(resetError)}
          style={[styles.button, { backgroundColor: '#2D6A4F' }]}
        >
          <PlainText style={styles.rootLabel}>إعادة المحاولة</PlainText>
        </Pressable>
      </View>
    </View>
  )
}

/**
 * Both views share the screen, content and button styles. The root styles also set size, weight
 * and colour, which the other view passes to its text component as props. The button keeps a
 * minimum size, so a short label still leaves a large area to press.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  content: { width: '100%', maxWidth: 600, alignItems: 'center', gap: 14 },
  text: { textAlign: 'center' },
  button: {
    minWidth: 200,
    minHeight: 48,
    marginTop: 10,
    paddingHorizontal: 24,
    paddingVertical: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Colors.radius,
  },
  pressed: { opacity: 0.9, transform: [{ scale: 0.98 }] },
  rootTitle: { fontSize: 22, fontWeight: 'bold', textAlign: 'center', color: '#1A1A1A' },
  rootText: { fontSize: 16, textAlign: 'center', color: '#555555' },
  rootLabel: { fontSize: 16, fontWeight: '600', color: '#ffffff' },
})
