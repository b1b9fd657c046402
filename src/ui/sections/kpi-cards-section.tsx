import { StyleSheet, View } from 'react-native'
import { Colors, colorOf } from '../colors'
import { Icon } from '../icon'
import { Text } from '../text'
import { ListBlock, RoutePressable, Tinted, TwoToALine } from './block-parts'
import type { BlockProps } from './stored-fields'

export function KpiCardsSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      <TwoToALine>
        {content.items.map((item, place) => {
          const color = item.color('color', 'primary')
          const subtitle = item.text('subtitle')
          const route = item.text('route')
          return (
            <RoutePressable
              key={place}
              route={route}
              style={[styles.card, { borderTopColor: colorOf(color) }]}
            >
              <Tinted color={color} style={styles.tile}>
                <Icon name={item.icon('icon', 'bar-chart-2')} size={18} color={color} />
              </Tinted>
              <Text weight="bold" size={20} numberOfLines={1} adjustsFontSizeToFit>
                {item.text('value')}
              </Text>
              <Text size={13} color="mutedForeground" numberOfLines={2}>
                {item.text('label')}
              </Text>
              {subtitle !== '' && (
                <Text size={12} color="mutedForeground" numberOfLines={1}>
                  {subtitle}
                </Text>
              )}
              {route !== '' && (
                <View style={styles.hint}>
                  <Text weight="semibold" size={12} color={color}>
                    عرض
                  </Text>
                  <Icon name="chevron-left" size={14} color={color} />
                </View>
              )}
            </RoutePressable>
          )
        })}
      </TwoToALine>
    </ListBlock>
  )
}

const styles = StyleSheet.create({
  card: {
    width: '47.5%',
    gap: 4,
    padding: 12,
    backgroundColor: Colors.light.card,
    borderWidth: 1,
    borderTopWidth: 4,
    borderColor: Colors.light.border,
    borderRadius: Colors.radius,
  },
  tile: { width: 36, height: 36, borderRadius: 18 },
  hint: { flexDirection: 'row', alignItems: 'center', gap: 2, marginTop: 'auto' },
})
