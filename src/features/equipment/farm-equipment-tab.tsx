/*
 * Renders the equipment of one farm as a list of cards, with a header that can add a piece and
 * show the total value. The records come from one useRecordList call, and the same rows feed the
 * header's sum, the cards and the detail modal. Two pieces of local state steer the modals: a flag
 * for the form, and the id of the piece whose details are open.
 */
import { useState } from 'react'
import { Button } from '@/ui/button'
import { getCurrencySymbol } from '@/lib/currencies'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatMoney } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { EquipmentCard, lastMaintenanceOf } from './equipment-card'
import { EquipmentFormModal } from './equipment-form'
import { EquipmentDetailModal, type EquipmentFarm } from './equipment-sheet'
import { EQUIPMENT_STATUSES, getTypeLabel } from './equipment-words'
import { personOf, priceText, useFarmEquipment, worthOf } from './farm-equipment'

export function FarmEquipmentTab(farm: EquipmentFarm) {
  const { farmId, currency, canEdit } = farm
  const list = useFarmEquipment(farmId)
  const [adding, setAdding] = useState(false)
  // The id is kept rather than the record, so the detail modal works on the current rows and not
  // on a copy taken when the card was pressed.
  const [openId, setOpenId] = useState<string | null>(null)
  const symbol = getCurrencySymbol(currency)
  // Counts priced pieces, not all rows: prices 100, 0 and null give a count of 2 and a total of
  // 100.
  const { count, total } = worthOf(list.rows)

  // The tile needs at least one price, so it also stays away when prices are hidden from the user
  // and the field is missing in each row. After a loading error it is left out even if rows with
  // prices are there.
  const header = (
    <Column gap={12} style={{ marginBottom: 12 }}>
      {canEdit ? (
        <Button
          label="إضافة معدة جديدة"
          icon={<Icon name="plus" size={18} color="primaryForeground" />}
          onPress={() => setAdding(true)}
        />
      ) : null}
      {count > 0 && !list.error ? (
        <FigureTiles
          figures={[
            {
              label: `إجمالي قيمة المعدات (${count})`,
              value: formatMoney(total, symbol),
              color: 'primary',
            },
          ]}
        />
      ) : null}
    </Column>
  )
  // Some fact texts can be false or null: priceText gives false for a missing price, but a dash
  // with the symbol for a null one. Both modals stand outside the list and are driven by the state
  // above.
  return (
    <>
      <RecordList
        list={list}
        loadingMessage="جار تحميل المعدات..."
        empty={{
          icon: 'settings',
          title: 'لا توجد معدات',
          description: canEdit
            ? 'اضغط على إضافة معدة جديدة للبدء'
            : 'لم يتم إضافة معدات لهذه المزرعة بعد',
        }}
        header={header}
        card={(item) => (
          <EquipmentCard
            item={item}
            statuses={EQUIPMENT_STATUSES}
            about={[getTypeLabel(item.type), item.model].filter(Boolean).join(' · ')}
            facts={[
              { icon: 'user', text: personOf(item) },
              { icon: 'tag', text: priceText(item, symbol) },
              lastMaintenanceOf(item),
              {
                icon: 'calendar',
                text: item.next_maintenance && `التالي: ${formatDate(item.next_maintenance)}`,
              },
              { icon: 'hash', text: item.serial_number },
            ]}
            hint="اضغط لعرض التفاصيل"
            onPress={() => setOpenId(item.id)}
          />
        )}
      />
      <EquipmentFormModal farmId={farmId} visible={adding} onClose={() => setAdding(false)} />
      <EquipmentDetailModal
        {...farm}
        rows={list.rows}
        openId={openId}
        onClose={() => setOpenId(null)}
      />
    </>
  )
}
