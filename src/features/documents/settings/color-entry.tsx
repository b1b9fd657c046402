/*
 * Offers eight fixed hues as a radio group and writes the pressed one straight into the
 * `primary_color` field. It reads and changes that field through `useEntry`, so it has to be drawn
 * inside a form, and the choice is stored only when that form is saved. Someone who may not manage
 * still sees the chosen colour but cannot press another.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { useMayManage } from '@/lib/use-may-manage'
import { Colors, HUES } from '@/ui/colors'
import { labelIn, useEntry } from '@/ui/forms/entries'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'

const TITLE = 'اللون الأساسي للوثيقة'

/**
 * The hue is both the stored value and the React key, so no two entries may share one. Selection
 * compares strings exactly: a stored colour that equals none of these leaves every circle
 * unmarked.
 */
const DOCUMENT_COLORS = [
  { label: 'أخضر', value: HUES.green },
  { label: 'أزرق', value: HUES.blue },
  { label: 'سماوي', value: HUES.cyan },
  { label: 'بنفسجي', value: HUES.violet },
  { label: 'برتقالي', value: HUES.orange },
  { label: 'أحمر', value: HUES.red },
  { label: 'رمادي', value: HUES.darkSlate },
  { label: 'بني', value: HUES.brown },
]

export function ColorEntry() {
  const mayChange = useMayManage()
  const { value: chosen, onChange } = useEntry('primary_color', TITLE, labelIn(DOCUMENT_COLORS))
  return (
    <TitledCard title={TITLE}>
      <Row wrap gap={0} role="radiogroup" aria-label={TITLE}>
        {DOCUMENT_COLORS.map(({ label, value }) => (
          <Pressable
            key={value}
            accessibilityRole="radio"
            accessibilityLabel={label}
            aria-checked={value === chosen}
            disabled={!mayChange}
            onPress={() => onChange(value)}
            style={styles.choice}
          >
            <View
              style={[styles.circle, { backgroundColor: value }, value === chosen && styles.chosen]}
            />
            <Text size={12} weight={value === chosen ? 'bold' : 'regular'}>
              {label}
            </Text>
          </Pressable>
        ))}
      </Row>
    </TitledCard>
  )
}

/**
 * At 25% each, four choices fill a row and the eight make two rows. This depends on the row's gap
 * of 0, since a gap would push the fourth choice onto the next line.
 */
const styles = StyleSheet.create({
  choice: { width: '25%', alignItems: 'center', gap: 2, paddingVertical: 6 },
  circle: { width: 40, height: 40, borderRadius: 20 },
  chosen: { borderWidth: 4, borderColor: Colors.light.foreground },
})
