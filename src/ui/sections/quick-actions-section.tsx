import { Pressable, StyleSheet } from 'react-native'
import { Colors } from '../colors'
import { Icon } from '../icon'
import { Text } from '../text'
import { BlockCard, ListBlock, openRoute, Tinted } from './block-parts'
import type { BlockProps } from './stored-fields'

export function QuickActionsSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      <BlockCard padding={0} style={styles.card}>
        {content.items.map((item, place) => {
          const color = item.color('color', 'primary')
          const route = item.text('route')
          return (
            <Pressable
              key={place}
              accessibilityRole="link"
              onPress={() => route && openRoute(route)}
              style={({ pressed }) => [
                styles.row,
                place > 0 && styles.divided,
                pressed && styles.pressed,
              ]}
            >
              <Tinted color={color} style={styles.tile}>
                <Icon name={item.icon('icon', 'zap')} size={18} color={color} />
              </Tinted>
              <Text weight="semibold" numberOfLines={1} style={styles.label}>
                {item.text('label')}
              </Text>
              <Icon name="chevron-left" size={18} color="mutedForeground" />
            </Pressable>
          )
        })}
      </BlockCard>
    </ListBlock>
  )
}

const styles = StyleSheet.create({
  card: { gap: 0, marginBottom: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, padding: 12 },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: Colors.light.border },
  tile: { width: 34, height: 34, borderRadius: 8 },
  label: { flex: 1 },
  pressed: { opacity: 0.75 },
})
