/*
 * Draws one announcement as a bordered box: an icon, and beside it a bold title over a muted
 * message, with fill and icon read from the block's stored content.
 */
import { StyleSheet, View } from 'react-native'
import { Colors, colorOf } from '../colors'
import { Icon } from '../icon'
import { Text } from '../text'
import { BLOCK_SPACE } from './block-parts'
import type { BlockProps } from './stored-fields'

/**
 * The border stays primary whatever fill is stored. Empty texts are left out one by one, so with
 * neither title nor message the box still shows its icon.
 */
export function AnnouncementSection({ title, content }: BlockProps) {
  const message = content.shownText('message')
  return (
    <View
      style={[styles.box, { backgroundColor: colorOf(content.color('color', 'primaryLight')) }]}
    >
      <Icon name={content.icon('icon', 'bell')} size={22} color="primary" />
      <View style={styles.texts}>
        {title !== '' && (
          <Text weight="bold" size={15}>
            {title}
          </Text>
        )}
        {message !== '' && <Text color="mutedForeground">{message}</Text>}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderColor: Colors.light.primary,
    borderRadius: Colors.radius,
    marginBottom: BLOCK_SPACE,
  },
  texts: { flex: 1, gap: 2 },
})
