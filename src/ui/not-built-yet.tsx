import { StyleSheet, View } from 'react-native'
import { Text } from './text'

/** Stands in for a screen whose area is still to come. */
export function NotBuiltYet() {
  return (
    <View style={styles.place}>
      <Text color="mutedForeground" style={styles.line}>
        هذا القسم غير متاح بعد
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  place: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  line: { textAlign: 'center' },
})
