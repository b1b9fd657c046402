/*
 * Shows one fixed text, whose appearance the benchmark waits for.
 */
import { Text } from 'react-native'

export default function First() {
  return <Text>First screen</Text>
}
