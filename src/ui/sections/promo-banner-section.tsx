/*
 * Draws a banner with a title, a subtitle and a button over a stored background colour, with a
 * faint picture between that colour and the texts. One stored text colour serves all three texts.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { openWebAddress } from '@/lib/web-addresses'
import { Colors, colorOf } from '../colors'
import { Text } from '../text'
import { BLOCK_SPACE, StoredImage } from './block-parts'
import type { BlockProps } from './stored-fields'

/**
 * The picture has to stay the first child: it fills the banner, and later children are drawn over
 * it. An empty title becomes a space, so its line keeps its height.
 */
export function PromoBannerSection({ title, content }: BlockProps) {
  const image = content.text('image_url')
  const subtitle = content.shownText('subtitle')
  const label = content.text('button_text')
  // The label alone decides whether the button is drawn. With a link it is announced as a link and
  // opens it; without one it is announced as a button and a press opens nothing.
  const link = content.text('button_link')
  const textColor = content.color('text_color', 'primaryForeground')
  return (
    <View
      style={[styles.banner, { backgroundColor: colorOf(content.color('bg_color', 'primary')) }]}
    >
      {image !== '' && <StoredImage address={image} style={styles.image} />}
      <Text weight="bold" size={18} color={textColor}>
        {title || ' '}
      </Text>
      {subtitle !== '' && (
        <Text color={textColor} style={styles.subtitle}>
          {subtitle}
        </Text>
      )}
      {label !== '' && (
        <Pressable
          accessibilityRole={link ? 'link' : 'button'}
          onPress={() => link && void openWebAddress(link)}
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Text weight="semibold" color={textColor}>
            {label}
          </Text>
        </Pressable>
      )}
    </View>
  )
}

/**
 * The picture is positioned absolutely, so it adds no height: the texts set it, from 100 upwards.
 * Hiding the overflow clips the picture to the rounded corners.
 */
const styles = StyleSheet.create({
  banner: {
    minHeight: 100,
    justifyContent: 'center',
    gap: 4,
    padding: 16,
    borderRadius: Colors.radius,
    overflow: 'hidden',
    marginBottom: BLOCK_SPACE,
  },
  image: { ...StyleSheet.absoluteFill, opacity: 0.3 },
  subtitle: { opacity: 0.8 },
  button: {
    alignSelf: 'flex-start',
    marginTop: 8,
    paddingHorizontal: 18,
    paddingVertical: 8,
    borderRadius: 999,
    backgroundColor: '#ffffff30',
  },
  pressed: { opacity: 0.75 },
})
