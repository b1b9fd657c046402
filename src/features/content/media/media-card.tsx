/*
 * Draws one media file as a card with its thumbnail, name and up to three lines of notes. The card
 * keeps no state: a press calls `onPress`, and the parent answers through `selected`, which
 * colours the border and shows the actions. Copying the address is done here, while deletion is
 * left to the caller.
 */
import { Pressable, StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import type { MediaItem } from '@/lib/sections'
import { copyText } from '@/platform/clipboard'
import { ActionButton } from '@/ui/action-button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { platformAlert } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import { formatBytes } from './media-item'
import { SourceBadge, Thumbnail } from './media-parts'

type MediaCardProps = {
  item: MediaItem
  selected: boolean
  onPress: () => void
  /**
   * Left out when this file can't be deleted by the person; the card then offers only the copy
   * action.
   */
  onDelete?: () => void
}

/**
 * If copying fails, the dialog shows the address itself, so it can still be read.
 */
const copyAddress = ({ url }: MediaItem) =>
  copyText(url).then(
    () => platformAlert('تم النسخ', 'تم نسخ الرابط إلى الحافظة'),
    () => platformAlert('الرابط', url),
  )

export function MediaCard({ item, selected, onPress, onDelete }: MediaCardProps) {
  const { name, size, createdAt, uploadedByName, context } = item
  // Empty parts are dropped at both levels: without a date the first line is just the size, and a
  // missing uploader or context leaves no blank line.
  const notes = [
    [leftToRight(formatBytes(size)), createdAt && formatDate(createdAt)]
      .filter(Boolean)
      .join('  ·  '),
    uploadedByName && `رفعه: ${uploadedByName}`,
    context,
  ].filter(Boolean)
  return (
    <Card
      padding={0}
      role="group"
      aria-label={name}
      style={[styles.card, selected && styles.selected]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={name}
        accessibilityState={{ selected }}
        aria-pressed={selected}
        onPress={onPress}
        style={styles.body}
      >
        <SourceBadge item={item} />
        <Thumbnail item={item} style={styles.thumbnail} />
        <Text weight="semibold" size={13} numberOfLines={1}>
          {name}
        </Text>
        {notes.map((note, line) => (
          <Text key={line} size={11} color="mutedForeground" numberOfLines={1}>
            {note}
          </Text>
        ))}
      </Pressable>
      {selected ? (
        <Row gap={4} style={styles.actions}>
          <ActionButton
            label="نسخ الرابط"
            style={styles.action}
            onPress={() => copyAddress(item)}
          />
          {onDelete ? (
            <ActionButton label="حذف" color="danger" style={styles.action} onPress={onDelete} />
          ) : null}
        </Row>
      ) : null}
    </Card>
  )
}

/**
 * The border is 2 wide in both states, so selecting changes only its colour and shifts nothing.
 * `actions` is placed absolutely and covers the card's lower edge without making it taller.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, borderWidth: 2, overflow: 'hidden' },
  selected: { borderColor: Colors.light.primary },
  body: { flexGrow: 1, padding: 8 },
  thumbnail: { height: 110, marginVertical: 6 },
  actions: {
    position: 'absolute',
    start: 0,
    end: 0,
    bottom: 0,
    padding: 4,
    backgroundColor: Colors.light.background,
  },
  action: { flexGrow: 1, minHeight: 44, paddingHorizontal: 4 },
})
