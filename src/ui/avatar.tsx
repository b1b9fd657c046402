import { StyleSheet, View } from 'react-native'
import { Colors } from './colors'
import { Picture } from './photos/picture'
import { Text } from './text'

/** The first letters of the first two words. */
export const initialsOf = (name?: string | null) =>
  name
    ? name
        .trim()
        .split(' ')
        .slice(0, 2)
        .map((piece) => [...piece][0] ?? '')
        .join('')
        .toUpperCase()
    : '?'

type AvatarProps = { name?: string | null; uri?: string | null; size?: number; color?: string }

/**
 * A person's picture, or their initials. Screen readers skip it, because it always comes with a
 * name or label.
 */
export function Avatar({ name, uri, size = 40, color }: AvatarProps) {
  const circle = { width: size, height: size, borderRadius: size / 2 }
  const initials = (
    <View
      aria-hidden
      style={[styles.initials, circle, !!color && { backgroundColor: `${color}1f` }]}
    >
      <Text weight="bold" size={size * 0.35} color={color ?? 'primary'} allowFontScaling={false}>
        {initialsOf(name)}
      </Text>
    </View>
  )
  if (!uri) return initials
  return <Picture uri={uri} style={circle} accessible={false} alt="" fallback={initials} />
}

const styles = StyleSheet.create({
  initials: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: Colors.light.primaryLight,
  },
})
