import { StyleSheet, View } from 'react-native'
import { Colors } from '../colors'

type ProgressBarProps = { value: number; max: number; color: string; bgColor?: string }

/** A share as a bar. Screen readers skip it, because its card says the same in numbers. */
export function ProgressBar({
  value,
  max,
  color,
  bgColor = Colors.light.border,
}: ProgressBarProps) {
  const share = max > 0 ? Math.min(1, Math.max(0, value / max)) : 0
  return (
    <View aria-hidden style={[styles.track, { backgroundColor: bgColor }]}>
      <View style={[styles.fill, { backgroundColor: color, width: `${share * 100}%` }]} />
    </View>
  )
}

const styles = StyleSheet.create({
  track: { height: 8, borderRadius: 4, overflow: 'hidden' },
  fill: { height: '100%', borderRadius: 4 },
})
