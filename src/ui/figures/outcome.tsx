import { StyleSheet } from 'react-native'
import { Colors, HUES } from '../colors'
import { Text } from '../text'

const COLORS = { gain: HUES.darkGreen, stock: HUES.azure, loss: HUES.red }

/** What follows from the entries above it, while they are being typed. */
export const Outcome = ({ text, kind = 'gain' }: { text: string; kind?: keyof typeof COLORS }) => (
  <Text
    weight="semibold"
    color={COLORS[kind]}
    style={[styles.outcome, { backgroundColor: `${COLORS[kind]}14` }]}
  >
    {text}
  </Text>
)

const styles = StyleSheet.create({
  outcome: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: Colors.radius },
})
