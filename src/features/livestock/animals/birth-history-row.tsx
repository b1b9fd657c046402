import { StyleSheet, View } from 'react-native'
import { formatDate } from '@/ui/format'
import { Facts } from '@/ui/record-card'
import { INKS } from '../register/inks'
import { tintOf } from '../register/pieces'

type BirthHistoryRowProps = {
  num: number
  date: string
  count?: number | null
  status?: string | null
  tags?: string | null
}

/** One of a mother's stored births. */
export const BirthHistoryRow = ({ num, date, count, status, tags }: BirthHistoryRowProps) => (
  <View style={styles.row}>
    <Facts
      facts={[
        { text: `ولادة ${num}`, color: INKS.violet },
        { text: formatDate(date) },
        { text: !!count && `${count} مواليد`, color: INKS.green },
        { text: status },
        { text: tags, icon: 'tag', color: INKS.sky },
      ]}
    />
  </View>
)

const styles = StyleSheet.create({
  row: { padding: 8, borderRadius: 8, backgroundColor: tintOf(INKS.violet) },
})
