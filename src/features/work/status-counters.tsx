/*
 * Turns a list of work into three coloured tiles, one for each of three statuses. Counting is left
 * to `countWithStatus`, and the numbers are formatted before they reach the tiles.
 */
import { StyleSheet, View } from 'react-native'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatNumber } from '@/ui/format'
import { countWithStatus, type Work } from './work'

/** How much work is pending, in progress and completed; nothing until `works` are loaded. */
export function StatusCounters({ works }: { works: readonly Work[] | null }) {
  // Only null hides the tiles. An empty array is a loaded answer and still shows them.
  if (!works) return null
  const count = (status: string) => formatNumber(countWithStatus(works, status))
  return (
    <View style={styles.counters}>
      <FigureTiles
        figures={[
          { label: 'معلقة', value: count('pending'), color: 'warning' },
          { label: 'جارية', value: count('in_progress'), color: 'info' },
          { label: 'منجزة', value: count('completed'), color: 'success' },
        ]}
      />
    </View>
  )
}

const styles = StyleSheet.create({ counters: { marginBottom: 12 } })
