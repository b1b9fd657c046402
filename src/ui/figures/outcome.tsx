import { StyleSheet } from 'react-native'
import { Colors, HUES } from '../colors'
import { Text } from '../text'

const COLORS = { gain: HUES.darkGreen, stock: HUES.azure, loss: HUES.red }

/** A sum or a remark that follows from the fields above it, shown while they are typed. */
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
