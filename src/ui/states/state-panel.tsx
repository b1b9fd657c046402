/*
 * Stacks a tile, a title, an optional reason and whatever the caller passes as children, centred
 * in the space there is. The tone is the only choice of colours: it leads to the tile's background
 * through `tiles` and is itself the colour name of the icon.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Colors, type ColorName } from '../colors'
import { Icon, type IconName } from '../icon'
import { Text } from '../text'

type StatePanelProps = {
  icon: IconName
  /** Shown in place of the icon. */
  emoji?: string
  tone: 'primary' | 'danger'
  title: string
  description?: string
  /**
   * Comes last, below the reason, which suits a button.
   */
  children?: ReactNode
}

/**
 * The `Record` over the tones makes a new tone a type error until it has a tile colour here.
 */
const tiles: Record<StatePanelProps['tone'], ColorName> = {
  primary: 'primaryLight',
  danger: 'dangerLight',
}

/** The layout of empty and error states: a round tile, a title, a reason. */
export function StatePanel({ icon, emoji, tone, title, description, children }: StatePanelProps) {
  return (
    <View style={styles.panel}>
      <View style={[styles.tile, { backgroundColor: Colors.light[tiles[tone]] }]}>
        {emoji ? <Text size={32}>{emoji}</Text> : <Icon name={icon} size={32} color={tone} />}
      </View>
      <Text weight="bold" size={17} accessibilityRole="header" style={styles.text}>
        {title}
      </Text>
      {description ? (
        <Text color="mutedForeground" style={styles.text}>
          {description}
        </Text>
      ) : null}
      {children}
    </View>
  )
}

/**
 * The tile is round because its radius of 36 is half of its side of 72. With `flexGrow` the panel
 * fills spare room but can still grow beyond it with its content.
 */
const styles = StyleSheet.create({
  panel: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 32,
    gap: 10,
  },
  tile: {
    width: 72,
    height: 72,
    borderRadius: 36,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 6,
  },
  text: { textAlign: 'center' },
})
