/*
 * Draws farms as a list of rows, each with a picture, a name with its status, an area and a
 * description. A row that has a route can be pressed to open it. The status is shown as it is
 * stored, and the table of colours decides just how it is tinted.
 */
import { StyleSheet, View } from 'react-native'
import { Colors, HUES } from '../colors'
import { Icon } from '../icon'
import { Text } from '../text'
import { ListBlock, RoutePressable, StoredImage, Tinted } from './block-parts'
import type { BlockProps, StoredFields } from './stored-fields'

/**
 * Keys must match the stored status exactly, underscore included. A Map finds nothing but its own
 * entries, whereas a plain object would also answer to stored words such as "constructor".
 */
const statusColors = new Map([
  ['active', HUES.green],
  ['نشطة', HUES.green],
  ['inactive', HUES.grey],
  ['غير_نشطة', HUES.grey],
  ['suspended', HUES.red],
  ['موقوفة', HUES.red],
])

export function FarmShowcaseSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      {content.items.map((item, place) => (
        <ShownFarm key={place} item={item} />
      ))}
    </ListBlock>
  )
}

/**
 * The map icon stands in only for an empty image field. An address that is filled in but is no web
 * address goes to StoredImage, which leaves the 76 by 76 room empty.
 */
function ShownFarm({ item }: { item: StoredFields }) {
  const image = item.text('image_url')
  const status = item.text('status')
  const area = item.text('area')
  const description = item.shownText('description')
  // One value decides both whether the row can be pressed and whether it ends in a chevron, so the
  // two can't disagree. The chevron points left because that is forward when reading from right to
  // left.
  const route = item.text('route')
  // For example, "suspended" gives red, while "pending" is not in the table and gives primary,
  // with the word itself still shown. An empty status gets primary too, but its label is not
  // drawn.
  const statusColor = statusColors.get(status) ?? 'primary'
  return (
    <RoutePressable route={route} style={styles.card}>
      {image ? (
        <StoredImage address={image} style={styles.picture} />
      ) : (
        <Tinted color="primary" style={styles.picture}>
          <Icon name="map" size={26} color="primary" />
        </Tinted>
      )}
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text weight="bold" size={15} numberOfLines={1} style={styles.name}>
            {item.text('name')}
          </Text>
          {status !== '' && (
            <Tinted color={statusColor} style={styles.status}>
              <Text weight="semibold" size={11} color={statusColor}>
                {status}
              </Text>
            </Tinted>
          )}
        </View>
        {area !== '' && (
          <View style={styles.line}>
            <Icon name="maximize-2" size={13} color="mutedForeground" />
            <Text size={13} color="mutedForeground" style={styles.name}>
              {area}
            </Text>
          </View>
        )}
        {description !== '' && (
          <Text size={13} color="mutedForeground" numberOfLines={2}>
            {description}
          </Text>
        )}
      </View>
      {route !== '' && <Icon name="chevron-left" size={18} color="mutedForeground" />}
    </RoutePressable>
  )
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    backgroundColor: Colors.light.card,
    borderWidth: 1,
    borderColor: Colors.light.border,
    borderRadius: Colors.radius,
  },
  picture: { width: 76, height: 76, borderRadius: 8 },
  texts: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1 },
  status: { borderRadius: 999, paddingHorizontal: 8, paddingVertical: 1 },
})
