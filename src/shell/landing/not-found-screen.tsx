/*
 * Tells people that their address leads nowhere and offers a link to the start. Pressing it runs
 * two steps in order: the handler closes the screens underneath, then the link replaces the
 * remaining one with `/`.
 */
import { Link, Stack, useRouter } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { useColors } from '@/ui/colors'
import { fontFamilies } from '@/ui/fonts'
import { Text } from '@/ui/text'

export function NotFoundScreen() {
  const { background, primary } = useColors()
  const router = useRouter()
  // The screens under this page are closed too; otherwise the app would be mounted twice.
  const leaveAll = () => {
    // When this page is the only screen, there is nothing to dismiss and the navigator couldn't
    // handle the request, so it is asked first.
    if (router.canDismiss()) router.dismissAll()
  }
  return (
    <View style={[styles.screen, { backgroundColor: background }]}>
      <Stack.Screen options={{ title: 'الصفحة غير موجودة' }} />
      <Text weight="bold" size={18} accessibilityRole="header" style={styles.text}>
        هذه الصفحة غير موجودة
      </Text>
      <Link href="/" replace onPress={leaveAll} style={[styles.link, { color: primary }]}>
        العودة إلى الصفحة الرئيسية
      </Link>
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 16 },
  text: { textAlign: 'center' },
  link: { fontFamily: fontFamilies.semibold, fontSize: 15, padding: 8, textAlign: 'center' },
})
