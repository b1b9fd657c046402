import { StyleSheet } from 'react-native'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

export type Source<Item> = { name: string; read: () => Promise<Item[]> }

/** Reads side by side what one list is made of, and names what failed. It fails when all of them do. */
export async function readEach<Item>(sources: readonly Source<Item>[]) {
  const answers = await Promise.allSettled(sources.map(({ read }) => read()))
  const failures = answers.filter((answer) => answer.status === 'rejected')
  if (failures.length === sources.length) throw failures[0]?.reason
  return {
    rows: answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : [])),
    failed: sources.flatMap(({ name }, index) =>
      answers[index]!.status === 'rejected' ? name : [],
    ),
  }
}

export const failedReadsText = (failed: readonly string[] = []) =>
  failed.length > 0 ? `تعذّر تحميل: ${failed.join('، ')}` : null

/** Says that what stands under it is not all there is. */
export function FailureLine({ text, onRetry }: { text: string | null; onRetry: () => void }) {
  if (!text) return null
  return (
    <Row style={styles.line}>
      <Text role="alert" size={13} color="danger" style={styles.text}>
        {text}
      </Text>
      <Button label="إعادة المحاولة" size="sm" variant="outline" color="danger" onPress={onRetry} />
    </Row>
  )
}

const styles = StyleSheet.create({
  line: { paddingHorizontal: 16, paddingVertical: 6, backgroundColor: Colors.light.dangerLight },
  text: { flex: 1 },
})
