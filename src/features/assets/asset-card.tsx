/*
 * Draws one asset as a card with its badges, main facts and actions. The rights from
 * `useAssetRights` decide what is shown: the employee view hides the price and the holder, and the
 * edit and delete buttons need `canEdit`. Due maintenance is marked twice, by a badge and by a
 * coloured bar.
 */
import { StyleSheet, View } from 'react-native'
import { isMaintenanceDue, priceText } from '@/features/equipment'
import { labelOf } from '@/lib/labels'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Colors } from '@/ui/colors'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { EditAndDelete, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { type Asset, ASSET_STATUS_CONFIG, ASSET_TYPE_LABELS } from './asset'
import { useAssetRights } from './use-asset-rights'

type AssetCardProps = {
  asset: Waiting<Asset>
  onPress: () => void
  onEdit: () => void
  onDelete: () => void
}

export function AssetCard({ asset, onPress, onEdit, onDelete }: AssetCardProps) {
  const { isEmployeeView, canEdit } = useAssetRights()
  const isDue = isMaintenanceDue(asset)
  // The id decides whether there is a holder, so a name without an id is not shown. An id without
  // a name gets a general label, which happens while a change of holder is waiting, because
  // `assetKind` then clears the name.
  const holder = asset.assigned_to && (asset.assigned_to_name || 'موظف مسؤول')
  return (
    <View>
      <RecordCard
        waiting={asset.waiting}
        onPress={onPress}
        badges={
          <>
            <Badge
              size="sm"
              variant="primary"
              label={labelOf(ASSET_TYPE_LABELS, asset.asset_type)}
            />
            <StatusBadge of={ASSET_STATUS_CONFIG} status={asset.status} />
            {isDue ? <Badge size="sm" variant="warning" label="صيانة مستحقة" /> : null}
          </>
        }
        actions={canEdit && <EditAndDelete name={asset.name} onEdit={onEdit} onDelete={onDelete} />}
      >
        <Row>
          <Column grow gap={4}>
            <Text weight="bold" size={16}>
              {asset.name}
            </Text>
            <Facts
              facts={[
                { icon: 'hash', text: asset.asset_code },
                { icon: 'map-pin', text: asset.current_location },
                { icon: 'tag', text: !isEmployeeView && priceText(asset, CURRENCY_LABEL) },
                { icon: 'user', text: !isEmployeeView && holder },
              ]}
            />
          </Column>
          {isOnServer(asset) ? <Icon name="chevron-left" color="mutedForeground" /> : null}
        </Row>
      </RecordCard>
      {isDue ? <View style={styles.dueBar} /> : null}
    </View>
  )
}

/**
 * The bar lies over the card's starting edge, relative to the wrapping view, and follows the
 * reading direction. Insetting it by the radius at the top and bottom keeps it off the rounded
 * corners.
 */
const styles = StyleSheet.create({
  dueBar: {
    position: 'absolute',
    insetInlineStart: 0,
    top: Colors.radius,
    bottom: Colors.radius,
    width: 4,
    borderRadius: 2,
    backgroundColor: Colors.light.accent,
  },
})
