/*
 * Shows the equipment assigned to an employee as cards, each opening a sheet with the item's state
 * and its maintenance log. The list is one record that spans several farms, while changes and logs
 * are addressed by farm, so `farm_id` is needed at each step from there on. Only the id of the
 * opened item is kept in state; the item itself is looked up in the current data.
 */
import { useState } from 'react'
import {
  EquipmentCard,
  equipmentLogKind,
  type FarmEquipment,
  FaultReport,
  lastMaintenanceOf,
  MaintenanceLogList,
} from '@/features/equipment'
import { useFarmDetail } from '@/features/farm-records'
import { leftToRight } from '@/lib/text/left-to-right'
import { readRows, useRecord, useRecordList, WEEK, withWaitingChange } from '@/lib/records'
import { Card } from '@/ui/card'
import { getCurrencySymbol } from '@/lib/currencies'
import { DetailRows } from '@/ui/detail-row'
import { EmptyState } from '@/ui/states/empty-state'
import { formatDate } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { Facts } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { ASSET_STATUS_CONFIG } from './asset'
import { useAssetRights } from './use-asset-rights'

type Assigned = FarmEquipment & {
  farm_id: string
  /**
   * May be missing, in which case the card has no farm name and the currency is sought in the
   * farm's own record.
   */
  farms?: { name: string; currency?: string } | null
}

/** The farms' equipment that is assigned to the signed-in person. */
export function AssignedEquipment() {
  const equipment = useRecord({
    key: ['assigned-equipment'],
    read: async () => (await readRows<Assigned>('/employee/farm-equipment')).rows,
    // Kept for a week: faults are found in the field.
    offlineCopy: { key: 'assigned_equipment', seconds: WEEK },
    // The rows are read from one path, but a waiting change belongs to the path of a single farm.
    // The path is therefore built for each item from its own `farm_id`.
    applyWrite: (items, write) =>
      items.map((item) => withWaitingChange(`/farms/${item.farm_id}/equipment`, item, write)),
  })
  const [openId, setOpenId] = useState<string | null>(null)
  const open = useOpenRow(equipment.data, openId)
  // Stays empty until there is data, while an empty list gives "(0)".
  const count = equipment.data ? ` (${equipment.data.length})` : ''

  // Model and serial number are taken out of the item to be joined into one fact. Filtering comes
  // before joining, so a missing part leaves no stray separator: model "X20" with serial "77"
  // reads "X20 · S/N: 77", and the serial alone reads "S/N: 77". The serial is wrapped because it
  // is Latin text among Arabic.
  const card = ({ model, serial_number: serial, ...item }: Assigned) => (
    <EquipmentCard
      key={item.id}
      item={item}
      statuses={ASSET_STATUS_CONFIG}
      about={item.farms?.name}
      facts={[
        { text: [model, serial && leftToRight(`S/N: ${serial}`)].filter(Boolean).join(' · ') },
        lastMaintenanceOf(item),
      ]}
      onPress={() => setOpenId(item.id)}
    />
  )
  return (
    <Column gap={12} style={{ marginTop: 24 }}>
      <Heading title={`معدات المزرعة المسندة إليّ${count}`} />
      <Loaded record={equipment} inline>
        {(items) =>
          items.length > 0 ? (
            items.map(card)
          ) : (
            <EmptyState
              icon="settings"
              title="لا توجد معدات مسندة لك"
              description="سيظهر هنا المعدات المخصصة لك من قِبَل المزرعة"
            />
          )
        }
      </Loaded>
      <AssignedEquipmentModal item={open} onClose={() => setOpenId(null)} />
    </Column>
  )
}

const faultWords = {
  title: 'إبلاغ عن مشكلة',
  label: 'وصف المشكلة',
  placeholder: 'وصف المشكلة...',
  missing: 'يرجى كتابة وصف المشكلة',
}

/**
 * The sheet's visibility follows the item, so clearing the id closes it. `StateAndLog` is mounted
 * only with an item, as its hooks need the ids of the farm and the equipment.
 */
const AssignedEquipmentModal = ({ item, onClose }: { item?: Assigned; onClose: () => void }) => (
  <PageSheet visible={!!item} onClose={onClose} title={item?.name} scrolls={false}>
    {item ? <StateAndLog item={item} /> : null}
  </PageSheet>
)

function StateAndLog({ item }: { item: Assigned }) {
  const { canReport } = useAssetRights()
  const { farms: farm, last_maintenance: last, next_maintenance: next } = item
  // The list and the fault report take the same kind, so both refer to the log of this one item at
  // this farm.
  const kind = equipmentLogKind(item.farm_id, item.id)
  // Some servers send no currency with the equipment, so it is read from the farm. If the person
  // may not read the farm, amounts show without a currency.
  const farmDetail = useFarmDetail(farm?.currency ? '' : item.farm_id).farm
  // The currency that came with the equipment wins over the one in the farm's record.
  const currency = farm?.currency ?? farmDetail?.currency
  // The symbol is looked up as soon as a currency is known or the farm has been read, even if that
  // farm names no currency. It is blank only while neither is there.
  return (
    <MaintenanceLogList
      log={useRecordList(kind)}
      currencySymbol={currency || farmDetail ? getCurrencySymbol(currency) : ''}
      emptyTitle="لا توجد سجلات"
    >
      <Card>
        <Column>
          <Row gap={12} wrap>
            <StatusBadge of={ASSET_STATUS_CONFIG} status={item.status} size="md" />
            <Facts facts={[{ icon: 'map-pin', text: farm?.name }]} />
          </Row>
          <DetailRows
            rows={[
              { label: 'الموديل', value: item.model },
              { label: 'الرقم التسلسلي', value: item.serial_number },
              { label: 'آخر صيانة', value: last && formatDate(last) },
              { label: 'الصيانة القادمة', value: next && formatDate(next) },
            ]}
          />
        </Column>
      </Card>
      {canReport ? <FaultReport log={kind} words={faultWords} /> : null}
      <Heading title="سجل الصيانة" />
    </MaintenanceLogList>
  )
}
