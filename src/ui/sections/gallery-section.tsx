/*
 * Draws pictures two to a line, each with an optional centred caption below it.
 */
import { StyleSheet, View } from 'react-native'
import { Colors } from '../colors'
import { Text } from '../text'
import { ListBlock, StoredImage, TwoToALine } from './block-parts'
import type { BlockProps } from './stored-fields'

export function GallerySection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      <TwoToALine>
        {content.items.map((item, place) => {
          // An empty caption draws no text, so such an entry is just its picture, 110 high.
          const caption = item.text('caption')
          return (
            <View key={place} style={styles.entry}>
              <StoredImage address={item.text('url')} style={styles.image} />
              {caption !== '' && (
                <Text size={12} color="mutedForeground" style={styles.caption}>
                  {caption}
                </Text>
              )}
            </View>
          )
        })}
      </TwoToALine>
    </ListBlock>
  )
}

/**
 * Two entries of 47% take 94% of the line and leave 6% between them; a third would need 141%, so
 * it wraps. The muted background fills the picture's room when the address is no web address.
 */
const styles = StyleSheet.create({
  entry: { width: '47%', gap: 4 },
  image: {
    width: '100%',
    height: 110,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.muted,
  },
  caption: { textAlign: 'center' },
})
