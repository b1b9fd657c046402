/*
 * Draws an investor's assets and equipment as cards that fold open. AssetCard and EquipmentCard
 * each map their own record to FoldingCard, which draws the heading, status, facts and maintenance
 * warning in one way for both. The open state is not kept here: isOpen and onToggle come from the
 * caller and pass straight through. The two history components are handed over as children, so
 * their hooks first run when FoldingCard places them in the footer of an open card.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import {
  type Asset,
  ASSET_STATUS_CONFIG,
  ASSET_TYPE_LABELS,
  useAssetDetail,
} from '@/features/assets'
import { EQUIPMENT_TYPES, equipmentLogKind, isMaintenanceDue, personOf } from '@/features/equipment'
import { labelOf } from '@/lib/labels'
import { leftToRight, withNumbersInOrder } from '@/lib/text/left-to-right'
import { useRecordList } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { CURRENCY_LABEL, getCurrencySymbol } from '@/lib/currencies'
import { DetailRow } from '@/ui/detail-row'
import { formatDate } from '@/ui/format'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { CardTitle, type Fact, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { useInvestorFarms } from '../farm-list/investor-farms'
import type { InvestorEquipment } from './asset-lines'
import { MaintenanceHistory } from './maintenance-history'

/**
 * The entries after the spread win over shared ones with the same key, and EQUIPMENT_TYPES itself
 * stays unchanged.
 */
const INVESTOR_EQUIPMENT_TYPE_LABELS = { ...EQUIPMENT_TYPES, irrigation: 'ري', loader: 'لودر' }

type Fold = { isOpen: boolean; onToggle: () => void }

/**
 * The two person facts test different fields: the green one shows assigned_to_name, the other has
 * text only if assigned_to is empty. An asset with an assignee but no name therefore gets text in
 * neither.
 */
export const AssetCard = ({ asset, ...fold }: Fold & { asset: Asset }) => (
  <FoldingCard
    {...fold}
    thing={asset}
    icon="package"
    type={labelOf(ASSET_TYPE_LABELS, asset.asset_type)}
    facts={[
      { icon: 'hash', text: asset.asset_code },
      { icon: 'map-pin', text: asset.current_location },
      { icon: 'user', text: asset.assigned_to_name, color: HUES.green },
      { icon: 'user-x', text: !asset.assigned_to && 'غير مسند' },
    ]}
    brief={asset.notes}
  >
    <AssetHistory asset={asset} />
    <DetailRow
      label="تاريخ الإسناد"
      value={asset.assigned_date && formatDate(asset.assigned_date)}
    />
    <DetailRow
      label="آخر صيانة"
      value={asset.last_maintenance && formatDate(asset.last_maintenance)}
    />
  </FoldingCard>
)

function AssetHistory({ asset }: { asset: Asset }) {
  const { rows, ...state } = useAssetDetail(asset).maintenance
  // Asset rows carry maintenance_type and maintenance_date, but MaintenanceHistory reads type and
  // date, so both are copied under those names. The spread keeps the id, cost and other fields it
  // also needs.
  const entries = rows.map((row) => ({
    ...row,
    type: row.maintenance_type,
    date: row.maintenance_date,
  }))
  // Costs of an asset take one fixed label, while those of equipment take the symbol of the farm's
  // currency.
  return <MaintenanceHistory log={{ ...state, rows: entries }} symbol={CURRENCY_LABEL} />
}

/**
 * Serial number and last date are tested before they are put into text, so a missing one does not
 * leave a label with nothing after it. Notes belong to the open part here, whereas an asset's
 * notes are its brief.
 */
export function EquipmentCard({ equipment, ...fold }: Fold & { equipment: InvestorEquipment }) {
  const { serial_number: serial, last_maintenance: last, notes } = equipment
  return (
    <FoldingCard
      {...fold}
      thing={equipment}
      icon="settings"
      type={labelOf(INVESTOR_EQUIPMENT_TYPE_LABELS, equipment.type)}
      facts={[
        // A single piece of equipment has no heading with its farm's name above it.
        { icon: 'map-pin', text: equipment.farms?.name },
        { icon: 'hash', text: serial && leftToRight(`S/N: ${serial}`) },
        { icon: 'user', text: personOf(equipment), color: HUES.green },
        { icon: 'clock', text: last && `آخر صيانة: ${formatDate(last)}` },
      ]}
    >
      <EquipmentHistory equipment={equipment} />
      {notes ? <Text color="mutedForeground">{withNumbersInOrder(notes)}</Text> : null}
    </FoldingCard>
  )
}

function EquipmentHistory({ equipment: { id, farm_id } }: { equipment: InvestorEquipment }) {
  // Hooks must run on every render, so a missing farm_id becomes '' to build the key, and enabled
  // is then false.
  const log = useRecordList(equipmentLogKind(farm_id ?? '', id), {}, { enabled: !!farm_id })
  const own = useInvestorFarms()
  // The currency is looked up by id in the investor's own farms. It is undefined while they load
  // or if the farm is not among them.
  const farm = own.data?.farms.find((listed) => listed.id === farm_id)
  // Counting the farms' loading too keeps the spinner up until the currency can be known. Rows
  // that have already come are drawn meanwhile.
  return (
    <MaintenanceHistory
      log={{ ...log, loading: log.loading || own.loading }}
      symbol={getCurrencySymbol(farm?.currency)}
    />
  )
}

/**
 * From the record itself only these four fields are needed, so assets and equipment can both be
 * passed without conversion.
 */
type FoldingCardProps = Fold & {
  thing: Pick<Asset, 'name' | 'model' | 'status' | 'next_maintenance'>
  icon: IconName
  type: string
  facts: Fact[]
  /** Two lines at most, hidden while the card is open. */
  brief?: string | null
  /** Drawn, and so loaded, only while the card is open. */
  children: ReactNode
}

function FoldingCard({
  thing,
  icon,
  type,
  facts,
  brief,
  isOpen,
  onToggle,
  children,
}: FoldingCardProps) {
  // Either falsy or the finished warning, and used twice: it switches on the gold edge and is the
  // text of the alert fact, so the two cannot disagree.
  const due = isMaintenanceDue(thing) && `صيانة مستحقة: ${formatDate(thing.next_maintenance)}`
  // Closing replaces the footer with false, which unmounts the history. In the title note,
  // filter(Boolean) drops a missing model before the join, so no separator is left dangling.
  return (
    <RecordCard
      label={thing.name}
      style={due ? styles.due : undefined}
      onPress={onToggle}
      footer={isOpen && children}
    >
      <Row gap={10}>
        <Icon name={icon} size={22} color="primary" />
        <Column grow>
          <CardTitle title={thing.name} note={[type, thing.model].filter(Boolean).join(' · ')} />
        </Column>
        <StatusBadge of={ASSET_STATUS_CONFIG} status={thing.status} />
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={18} color="mutedForeground" />
      </Row>
      <Facts facts={facts} />
      <Facts facts={[{ icon: 'alert-triangle', text: due, color: HUES.gold }]} />
      {brief && !isOpen ? (
        <Text size={13} color="mutedForeground" numberOfLines={2}>
          {brief}
        </Text>
      ) : null}
    </RecordCard>
  )
}

/**
 * The start edge follows the writing direction: it is the right edge in a right-to-left layout.
 */
const styles = StyleSheet.create({ due: { borderStartWidth: 3, borderStartColor: HUES.gold } })
