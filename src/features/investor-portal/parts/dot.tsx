/*
 * Draws coloured dots, alone or as a legend that wraps onto further lines. The text of an entry is
 * also its React key, so the texts within one legend must differ.
 */
import { StyleSheet, View } from 'react-native'
import { colorOf } from '@/ui/colors'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

export const Dot = ({ color }: { color: string }) => (
  <View style={[styles.dot, { backgroundColor: colorOf(color) }]} />
)

/** Short texts side by side, each behind a dot of its colour. */
export const Legend = ({ entries }: { entries: { text: string; color: string }[] }) => (
  <Row gap={12} wrap>
    {entries.map(({ text, color }) => (
      <Row key={text} gap={5}>
        <Dot color={color} />
        <Text size={12} color="mutedForeground">
          {text}
        </Text>
      </Row>
    ))}
  </Row>
)

/**
 * The radius is half the side, which makes the square a circle.
 */
const styles = StyleSheet.create({ dot: { width: 8, height: 8, borderRadius: 4 } })
