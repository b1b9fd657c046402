/*
 * Draws one notification as a card with two separate targets: the body, which reports a tap, and a
 * button that deletes. The type supplies the icon and the badge through `metaOf`, and `read_at`
 * decides whether the row stands out as unread. The row changes nothing itself; marking, opening
 * and deleting are left to the callbacks.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { AppNotification } from '@/lib/notifications/list'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Colors, tintOf } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import { timeAgo } from '@/ui/time-ago'
import { metaOf } from './notification-type'

type NotificationRowProps = {
  /**
   * When true, the title is cut to one line and the body to two, as the rest can be read
   * elsewhere.
   */
  notification: AppNotification
  /** Whether a tap opens a screen. If not, the row shows its whole text. */
  opensScreen: boolean
  /**
   * Also runs when no screen opens, so the caller can still mark the row as read.
   */
  onPress: () => void
  /**
   * Its button sits beside the pressable area, not inside it, so that deleting does not count as a
   * tap on the notification.
   */
  onDelete: () => void
}

export function NotificationRow({
  notification,
  opensScreen,
  onPress,
  onDelete,
}: NotificationRowProps) {
  const { type, title, body, read_at, created_at } = notification
  // A type without an entry gets the general bell and label, so the row needs no case for it. The
  // label also names the notification on the delete button when the title is empty.
  const { icon, label, variant } = metaOf(type)
  // Drives every unread sign together: card tint, circle and icon colour, bold title and dot. The
  // dot has a spoken label, because colour and weight tell a screen reader nothing. The hint to
  // tap needs `opensScreen` as well.
  const isUnread = !read_at
  return (
    <Card padding={0} elevation="none" style={[styles.card, isUnread && styles.unread]}>
      <Pressable
        accessibilityRole="button"
        onPress={onPress}
        style={({ pressed }) => [styles.target, pressed && styles.pressed]}
      >
        <View style={[styles.circle, isUnread && styles.unreadCircle]}>
          <Icon name={icon} size={18} color={isUnread ? 'primary' : 'mutedForeground'} />
        </View>
        <Column grow gap={2}>
          <Row>
            <Badge size="sm" label={label} variant={variant} />
            {isUnread ? <View role="img" aria-label="غير مقروء" style={styles.dot} /> : null}
          </Row>
          {title ? (
            <Text
              weight={isUnread ? 'bold' : 'semibold'}
              numberOfLines={opensScreen ? 1 : undefined}
            >
              {withNumbersInOrder(title)}
            </Text>
          ) : null}
          {body ? (
            <Text size={13} color="mutedForeground" numberOfLines={opensScreen ? 2 : undefined}>
              {withNumbersInOrder(body)}
            </Text>
          ) : null}
          <Row style={styles.foot}>
            <Text size={11} color="mutedForeground">
              {timeAgo(created_at)}
            </Text>
            {isUnread && opensScreen ? (
              <Text weight="semibold" size={11} color="primary">
                اضغط للانتقال ←
              </Text>
            ) : null}
          </Row>
        </Column>
      </Pressable>
      <IconButton
        icon="x"
        size={16}
        label={`حذف الإشعار: ${title || label}`}
        onPress={onDelete}
        style={styles.delete}
      />
    </Card>
  )
}

const { primary, primaryLight, muted } = Colors.light

/**
 * `target` takes all the width that the delete button leaves, and is padded at the start but not
 * at the end, where that button follows. The circle and the dot are round because their radius is
 * half their side: 20 of 40, and 4 of 8.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row' },
  unread: { backgroundColor: primaryLight },
  target: { flex: 1, flexDirection: 'row', gap: 12, paddingVertical: 12, paddingStart: 12 },
  pressed: { opacity: 0.6 },
  circle: {
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: muted,
  },
  unreadCircle: { backgroundColor: tintOf(primary) },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: primary },
  foot: { justifyContent: 'space-between' },
  delete: { marginHorizontal: 0 },
})
