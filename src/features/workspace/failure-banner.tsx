/*
 * Shows a red card that offers another read when the data on the screen is outdated, and nothing
 * otherwise. It knows no more of the data than the three fields of `Read`, so the result of any
 * read that has them can be passed in.
 */
import { ActivityIndicator, StyleSheet } from 'react-native'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { Text } from '@/ui/text'

export const LOAD_FAILED = 'تعذّر تحميل البيانات'

export type Read = { isOutdated: boolean; refreshing: boolean; refresh: () => unknown }

/** Stands above an earlier answer while the newest read has failed; a tap reads again. */
export function FailureBanner({ read: { isOutdated, refreshing, refresh } }: { read: Read }) {
  // `refreshing` alone shows nothing. It only swaps the icon for a spinner, and the card stays
  // until `isOutdated` turns false.
  if (!isOutdated) return null
  return (
    <Card padding={12} elevation="none" onPress={() => refresh()} style={styles.banner}>
      {refreshing ? (
        <ActivityIndicator size={18} color={Colors.light.danger} />
      ) : (
        <Icon name="refresh-cw" size={18} color="danger" />
      )}
      <Column grow gap={0}>
        <Text weight="bold" color="danger">
          {LOAD_FAILED}
        </Text>
        <Text size={12} color="danger">
          تحقّق من اتصال الإنترنت ثم اضغط للمحاولة مرة أخرى
        </Text>
      </Column>
    </Card>
  )
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderColor: Colors.light.danger,
    backgroundColor: Colors.light.dangerLight,
  },
})
