/*
 * Draws a coloured bar with a back button, a title on one line and an empty view that mirrors the
 * button. The title is cut off when it is too long, so the bar keeps its height.
 */
import { StyleSheet, View } from 'react-native'
import { Colors } from './colors'
import { goBack } from './go-back'
import { IconButton } from './icon-button'
import { Text } from './text'

/** The bar of a screen that was opened from another one, with the way back. */
export function TitleBar({ title }: { title: string }) {
  return (
    <View style={styles.bar}>
      <IconButton
        icon="chevron-right"
        label="رجوع"
        size={24}
        color="primaryForeground"
        onPress={goBack}
        style={styles.back}
      />
      <Text
        weight="bold"
        size={17}
        color="primaryForeground"
        numberOfLines={1}
        accessibilityRole="header"
        style={styles.title}
      >
        {title}
      </Text>
      <View style={styles.back} />
    </View>
  )
}

/**
 * `back` is worn by the button and by the empty view at the other end. Both are 44 wide, so the
 * title between them is centred on the whole bar; change them together.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: 8,
    backgroundColor: Colors.light.primary,
  },
  back: { width: 44, marginHorizontal: 0 },
  title: { flex: 1, textAlign: 'center' },
})
