import { StyleSheet } from 'react-native'
import { Colors } from './colors'
import { Text } from './text'

const COLORS = { gain: '#15803d', stock: '#2563eb', loss: '#dc2626' }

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
