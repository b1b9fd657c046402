/*
 * Draws each stored item as a small centred card with a value above its label, in a row that
 * wraps. The icon appears only if something is stored for it, and shares the value's colour.
 */
import { StyleSheet, View } from 'react-native'
import { Card } from '../card'
import { Icon } from '../icon'
import { Text } from '../text'
import { ListBlock } from './block-parts'
import type { BlockProps } from './stored-fields'

export function StatsRowSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      <View style={styles.row}>
        {content.items.map((item, place) => {
          const color = item.color('color', 'primary')
          return (
            <Card key={place} elevation="none" padding={12} style={styles.card}>
              {item.text('icon') !== '' && (
                <Icon name={item.icon('icon', 'circle')} size={20} color={color} />
              )}
              <Text weight="bold" size={20} color={color} style={styles.text}>
                {item.text('value')}
              </Text>
              <Text size={12} color="mutedForeground" style={styles.text}>
                {item.text('label')}
              </Text>
            </Card>
          )
        })}
      </View>
    </ListBlock>
  )
}

/**
 * Cards start at a width of 80 and grow to fill the line. Three need 3 × 80 + 2 × 10 = 260, so in
 * a narrower row the third wraps.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  card: { flexGrow: 1, flexShrink: 1, flexBasis: 80, minWidth: 80, alignItems: 'center', gap: 2 },
  text: { textAlign: 'center' },
})
