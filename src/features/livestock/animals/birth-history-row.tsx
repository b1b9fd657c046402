/*
 * Draws one line of a mother's birth history from values that the caller has already put into
 * display form, apart from the date, which is formatted here.
 */
import { StyleSheet, View } from 'react-native'
import { HUES, tintOf } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { Facts } from '@/ui/record-card'

type BirthHistoryRowProps = {
  /**
   * The place in the history, from 1, not a stored birth number.
   */
  num: number
  date: string
  /**
   * Zero or null gives `false` as the text instead of a count of 0.
   */
  count?: number | null
  status?: string | null
  tags?: string | null
}

/** One of a mother's stored births. */
export const BirthHistoryRow = ({ num, date, count, status, tags }: BirthHistoryRowProps) => (
  <View style={styles.row}>
    <Facts
      facts={[
        { text: `ولادة ${num}`, color: HUES.violet },
        { text: formatDate(date) },
        { text: !!count && `${count} مواليد`, color: HUES.green },
        { text: status },
        { text: tags, icon: 'tag', color: HUES.sky },
      ]}
    />
  </View>
)

const styles = StyleSheet.create({
  row: { padding: 8, borderRadius: 8, backgroundColor: tintOf(HUES.violet) },
})
