import type { ImageStyle } from 'expo-image'
import { type Href, router } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { isWebAddress } from '@/lib/web-addresses'
import { Card } from '../card'
import { colorOf, type ColorName } from '../colors'
import { Picture } from '../photos/picture'
import { Text } from '../text'

/** The space below a block, so that a screen needs none between its sections. */
export const BLOCK_SPACE = 16

/** A list block: its heading, when it has one, above its entries. */
export function ListBlock({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.list}>
      {title !== '' && (
        <Text weight="bold" size={16} accessibilityRole="header">
          {title}
        </Text>
      )}
      {children}
    </View>
  )
}

/** Entries of nearly half the width, two to a line. */
export function TwoToALine({ children }: { children: ReactNode }) {
  return <View style={styles.twoToALine}>{children}</View>
}

type BlockCardProps = { children: ReactNode; padding?: number }

export function BlockCard({ children, padding }: BlockCardProps) {
  return (
    <Card elevation="none" padding={padding} style={styles.card}>
      {children}
    </Card>
  )
}

type EmojiLineProps = { emoji: string; text: string; color?: ColorName }

/** An emoji before a text, as two texts: in one, Latin letters would move the emoji to their left. */
export function EmojiLine({ emoji, text, color }: EmojiLineProps) {
  return (
    <View style={styles.emojiLine}>
      <Text aria-hidden>{emoji}</Text>
      <Text color={color} style={styles.lineText}>
        {text}
      </Text>
    </View>
  )
}

/** Content on a faint tint of a colour. */
export function Tinted(props: {
  color: string
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}) {
  return (
    <View style={[styles.tinted, props.style]}>
      <View style={[styles.tint, { backgroundColor: colorOf(props.color) }]} />
      {props.children}
    </View>
  )
}

type StoredImageProps = {
  address: string
  style: StyleProp<ImageStyle>
  fit?: 'cover' | 'contain'
}

/** A section's picture, which screen readers skip. Without a web address its room stays empty. */
export function StoredImage({ address, style, fit = 'cover' }: StoredImageProps) {
  if (!isWebAddress(address)) return <View style={style} />
  return <Picture uri={address} contentFit={fit} style={style} accessible={false} alt="" />
}

/** Opens a route that is stored in a section. If the app has no such screen, nothing happens. */
export function openRoute(route: string) {
  try {
    router.push(`/${route.replace(/^\/+/, '')}` as Href)
  } catch {
    // The person stays on this screen.
  }
}

type RoutePressableProps = {
  route: string
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** An entry that opens its route. Without a route, it can't be pressed. */
export function RoutePressable({ route, style, children }: RoutePressableProps) {
  if (!route) return <View style={style}>{children}</View>
  return (
    <Pressable
      accessibilityRole="link"
      onPress={() => openRoute(route)}
      style={({ pressed }) => [style, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  list: { gap: 10, marginBottom: BLOCK_SPACE },
  twoToALine: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    rowGap: 12,
  },
  card: { gap: 8, marginBottom: BLOCK_SPACE, overflow: 'hidden' },
  emojiLine: { flexDirection: 'row', gap: 6 },
  lineText: { flexShrink: 1, minWidth: 0 },
  tinted: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  tint: { ...StyleSheet.absoluteFill, opacity: 0.12 },
  pressed: { opacity: 0.75 },
})
