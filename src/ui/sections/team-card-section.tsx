/*
 * Draws stored people two to a line. `TeamCardSection` gives each item to a `Member`, which reads
 * the fields itself; a missing one comes as an empty text, so the role and the telephone link are
 * left out without leaving a gap.
 */
import { Pressable, StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { callNumber } from '@/platform/links'
import { Card } from '../card'
import { Text } from '../text'
import { ListBlock, StoredImage, Tinted, TwoToALine } from './block-parts'
import type { BlockProps, StoredFields } from './stored-fields'

export function TeamCardSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      <TwoToALine>
        {content.items.map((item, place) => (
          <Member key={place} item={item} />
        ))}
      </TwoToALine>
    </ListBlock>
  )
}

/**
 * Without a picture, the name's first character takes its place. Spreading the name splits it by
 * code point, so an emoji isn't cut into half a surrogate pair, and an empty name gives `؟`.
 */
function Member({ item }: { item: StoredFields }) {
  const name = item.text('name')
  const role = item.text('role')
  // Calling and the spoken label use the number as stored; only the visible text goes through
  // `leftToRight`.
  const phone = item.text('phone')
  const picture = item.text('avatar_url')
  return (
    <Card elevation="none" padding={12} style={styles.card}>
      {picture ? (
        <StoredImage address={picture} style={styles.picture} />
      ) : (
        <Tinted color="primary" style={styles.picture}>
          <Text weight="bold" size={20} color="primary">
            {[...name][0] ?? '؟'}
          </Text>
        </Tinted>
      )}
      <Text weight="semibold" numberOfLines={1}>
        {name}
      </Text>
      {role !== '' && (
        <Text size={12} color="mutedForeground" numberOfLines={1}>
          {role}
        </Text>
      )}
      {phone !== '' && (
        <Pressable
          accessibilityRole="link"
          accessibilityLabel={`اتصال: ${name} ${phone}`}
          hitSlop={8}
          onPress={() => void callNumber(phone)}
          style={({ pressed }) => pressed && styles.pressed}
        >
          <Text size={13} color="primary">
            {leftToRight(phone)}
          </Text>
        </Pressable>
      )}
    </Card>
  )
}

/**
 * Two cards take 94% of the line, which leaves 6% for the gap. The radius of 28 is half of 56,
 * which makes the picture a circle.
 */
const styles = StyleSheet.create({
  card: { width: '47%', alignItems: 'center', gap: 4 },
  picture: { width: 56, height: 56, borderRadius: 28 },
  pressed: { opacity: 0.75 },
})
