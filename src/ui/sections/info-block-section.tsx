/*
 * Draws a card with a picture on top, then title, body and a button that opens a web address.
 */
import { StyleSheet, View } from 'react-native'
import { openWebAddress } from '@/lib/web-addresses'
import { Button } from '../button'
import { Colors } from '../colors'
import { Text } from '../text'
import { BlockCard, StoredImage } from './block-parts'
import type { BlockProps } from './stored-fields'

/**
 * The card has no padding, so that the picture can reach its edges; the texts bring their own 16
 * instead. The button needs both label and link: with either one empty it is left out, so it never
 * appears without something to open.
 */
export function InfoBlockSection({ title, content }: BlockProps) {
  const image = content.text('image_url')
  const body = content.shownText('body')
  const label = content.text('button_text')
  const link = content.text('button_link')
  return (
    <BlockCard padding={0}>
      {image !== '' && <StoredImage address={image} style={styles.image} />}
      <View style={styles.texts}>
        {title !== '' && (
          <Text weight="bold" size={15}>
            {title}
          </Text>
        )}
        {body !== '' && <Text>{body}</Text>}
        {label !== '' && link !== '' && (
          <Button
            label={label}
            accessibilityRole="link"
            onPress={() => void openWebAddress(link)}
          />
        )}
      </View>
    </BlockCard>
  )
}

const styles = StyleSheet.create({
  image: { width: '100%', height: 160, backgroundColor: Colors.light.muted },
  texts: { padding: 16, gap: 8 },
})
