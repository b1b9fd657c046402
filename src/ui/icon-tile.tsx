/*
 * Lays an icon over a layer filled with its colour. The layer is a sibling of the icon, not its
 * parent, so its opacity of 0.12 leaves the icon at full strength.
 */
import { StyleSheet, View } from 'react-native'
import { colorOf } from './colors'
import { Icon, type IconName } from './icon'

type IconTileProps = { icon: IconName; color?: string; round?: boolean }

/** An icon on a faint tint of its colour, which need not be #rrggbb. */
export const IconTile = ({ icon, color = 'primary', round }: IconTileProps) => (
  <View style={[styles.tile, round && styles.round]}>
    <View style={[styles.tint, { backgroundColor: colorOf(color) }]} />
    <Icon name={icon} size={18} color={color} />
  </View>
)

/**
 * `overflow` cuts the tint to the tile's corners, and a radius of 18 makes a circle of 36.
 */
const styles = StyleSheet.create({
  tile: {
    width: 36,
    height: 36,
    borderRadius: 8,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  round: { borderRadius: 18 },
  tint: { ...StyleSheet.absoluteFill, opacity: 0.12 },
})
