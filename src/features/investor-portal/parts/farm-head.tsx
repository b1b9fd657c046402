/*
 * Draws the head of a farm's card, closed off by a thin line from what follows.
 */
import { StyleSheet } from 'react-native'
import { type Place, placeOf } from '@/features/farm-records'
import { Colors } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { CardTitle } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'

/**
 * `Place` brings the fields that `placeOf` joins into the note under the name. The caller supplies
 * the table of statuses, so the same head can serve cards with different wordings.
 */
type FarmHeadProps = { farm: Place & { name: string; status: string }; statuses: StatusTable }

/** The name, place and status of the farm that a card is about. */
export const FarmHead = ({ farm, statuses }: FarmHeadProps) => (
  <Row gap={12} style={styles.head}>
    <Icon name="map" size={22} color="primary" />
    <Column grow>
      <CardTitle title={farm.name} note={placeOf(farm, ' — ')} />
    </Column>
    <StatusBadge of={statuses} status={farm.status} />
  </Row>
)

const styles = StyleSheet.create({
  head: {
    paddingBottom: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.light.border,
  },
})
