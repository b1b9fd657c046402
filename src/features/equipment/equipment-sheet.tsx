/*
 * Shows one piece of equipment in a sheet with two tabs, its details and its maintenance log, and
 * owns the form that changes it. The parent holds openId and the rows; the open piece is looked up
 * from them, and the sheet is visible while there is one. Editing closes the sheet and opens the
 * form on a kept copy, so the two are not open together. The log tab reads its own list and offers
 * a form that depends on what the person may do.
 */
import { useState } from 'react'
import { useRecordList, type Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import { getCurrencySymbol } from '@/lib/currencies'
import { DetailCard } from '@/ui/detail-row'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { formatDate, formatMoney } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { NotesCard } from '@/ui/notes-card'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { RecordSheet } from '@/ui/sheets/record-sheet'
import { StatusBadge } from '@/ui/status-badge'
import { TabPage } from '@/ui/bars/tab-page'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { EquipmentFormModal } from './equipment-form'
import { EQUIPMENT_STATUSES, getTypeLabel } from './equipment-words'
import {
  equipmentLogKind,
  type FarmEquipment,
  hasPrice,
  personOf,
  useEquipmentChanges,
} from './farm-equipment'
import { FaultReport, MaintenanceLogForm } from './log-forms'
import { MaintenanceLogList } from './maintenance-log-list'

/**
 * The ids are used as plain text below: 'info' is the tab at the start and 'log' picks the log
 * page.
 */
const tabs = [
  { id: 'info', label: 'المعلومات' },
  { id: 'log', label: 'سجل الصيانة' },
]

/** The farm whose equipment is shown, and what the person may do on it. */
export type EquipmentFarm = {
  /**
   * Both the equipment and its log are reached through this id.
   */
  farmId: string
  currency?: string | null
  canEdit: boolean
  /** Without `canEdit`: may report a fault. */
  isEmployee?: boolean
}

type EquipmentDetailModalProps = EquipmentFarm & {
  /** The farm's equipment as it was last read. */
  rows: readonly Waiting<FarmEquipment>[]
  /**
   * Null while no piece is open. The parent must clear it in onClose, because the sheet does not
   * close itself.
   */
  openId: string | null
  onClose: () => void
}

/** One piece of equipment with its log, and the form that changes it. */
export function EquipmentDetailModal({
  rows,
  openId,
  onClose,
  ...farm
}: EquipmentDetailModalProps) {
  const { farmId, currency, canEdit } = farm
  // Belongs to the sheet and not to a piece: nothing here sets it back when another piece is
  // opened.
  const [tab, setTab] = useState('info')
  // The piece in the form, or null while the form is closed. It is kept apart from item because
  // item goes away once the parent clears openId.
  const [edited, setEdited] = useState<FarmEquipment | null>(null)
  const { remove } = useEquipmentChanges(farmId)
  const item = useOpenRow(rows, openId)

  // Hands the open piece over from the sheet to the form. Keeping it in edited makes the form
  // visible, and onClose then closes the sheet.
  const edit = () => {
    setEdited(item ?? null)
    onClose()
  }
  // Nothing is removed until the person confirms. The id is passed in, so the deletion does not
  // depend on which piece is open by then.
  const askToDelete = (id: string) =>
    platformConfirm(
      'تأكيد الحذف',
      'هل أنت متأكد من حذف هذه المعدة؟ سيتم حذف جميع سجلات الصيانة معها، وتخرج تكاليفها من حسابات المزرعة. لإبقائها غيّر الحالة إلى «مسحوبة».',
      () => {
        // Closes before the removal starts, so the sheet does not stay open on a row that is about
        // to go. The removal is not awaited here; its promise goes to reportFailure.
        onClose()
        void reportFailure(remove(id))
      },
      'حذف',
      true,
    )

  // Both parameters hide the outer variables of the same name; item can't be missing here, since
  // the caller checks it first. A tab other than 'log' gets the details.
  const page = (tab: string, item: FarmEquipment) =>
    tab === 'log' ? (
      <EquipmentLog {...farm} id={item.id} />
    ) : (
      <TabPage>
        <EquipmentDetails item={item} symbol={getCurrencySymbol(currency)} />
        {canEdit ? (
          <Row>
            <Column grow>
              <Button label="تعديل" onPress={edit} />
            </Column>
            <Button
              label="حذف المعدة"
              variant="outline"
              color="danger"
              onPress={() => askToDelete(item.id)}
            />
          </Row>
        ) : null}
      </TabPage>
    )

  // The form gets the row as it was last read, found by the id of the edited piece, and falls back
  // to the kept copy if the row has left the list. While nothing is edited, both are missing and
  // the form is hidden.
  return (
    <>
      <RecordSheet
        visible={!!item}
        onClose={onClose}
        title={item?.name ?? ''}
        actions={canEdit ? [{ icon: 'edit-2', label: 'تعديل المعدة', onPress: edit }] : []}
        tabs={tabs}
        selectedTab={tab}
        onSelectTab={setTab}
      >
        {(tab) => item && page(tab, item)}
      </RecordSheet>
      <EquipmentFormModal
        farmId={farmId}
        visible={!!edited}
        equipment={rows.find(({ id }) => id === edited?.id) ?? edited}
        onClose={() => setEdited(null)}
      />
    </>
  )
}

/**
 * The price has three cases: undefined passes false instead of a text, a price that hasPrice
 * rejects gives a dash, and the others are formatted with the symbol. Missing words such as the
 * model also become a dash, while the dates are left to formatDate.
 */
function EquipmentDetails({ item, symbol }: { item: Waiting<FarmEquipment>; symbol: string }) {
  return (
    <>
      {item.waiting ? <WaitingBadge /> : null}
      <DetailCard
        icon="settings"
        title={item.name}
        action={<StatusBadge of={EQUIPMENT_STATUSES} status={item.status} size="md" />}
        rows={[
          { label: 'النوع', value: getTypeLabel(item.type) },
          { label: 'المشغّل / المسؤول', value: personOf(item) || '—' },
          { label: 'الموديل', value: item.model || '—' },
          { label: 'الرقم التسلسلي', value: item.serial_number || '—' },
          {
            label: 'السعر / التكلفة',
            value:
              item.price !== undefined && (hasPrice(item) ? formatMoney(item.price, symbol) : '—'),
          },
          { label: 'آخر صيانة', value: formatDate(item.last_maintenance) },
          { label: 'الصيانة القادمة', value: formatDate(item.next_maintenance) },
        ]}
      />
      <NotesCard notes={item.notes} />
    </>
  )
}

const faultWords = {
  title: 'تبليغ عن عطل',
  label: 'وصف العطل',
  placeholder: 'صِف المشكلة أو العطل...',
  missing: 'يرجى وصف المشكلة',
}
/**
 * Shown above the fault report to an employee who can't edit, to explain why no other kind of log
 * is offered.
 */
const FAULTS_ONLY = 'يمكنك تسجيل بلاغ عطل فقط. أنواع الصيانة الأخرى مخصصة للمشرف.'

/**
 * The list and the forms share one kind, so an entry is written to the same log that is read.
 * canEdit is tested first: a person with both rights gets the full form, an employee without it
 * gets the fault report, and anyone else can only read.
 */
function EquipmentLog({
  farmId,
  id,
  currency,
  canEdit,
  isEmployee,
}: EquipmentFarm & { id: string }) {
  const kind = equipmentLogKind(farmId, id)
  return (
    <MaintenanceLogList
      log={useRecordList(kind)}
      currencySymbol={getCurrencySymbol(currency)}
      emptyTitle="لا توجد سجلات صيانة"
      emptyText="لم يتم إضافة أي سجلات صيانة لهذه المعدة"
      nobody="غير محدد"
    >
      {canEdit ? (
        <MaintenanceLogForm log={kind} />
      ) : isEmployee ? (
        <>
          <Facts facts={[{ icon: 'info', text: FAULTS_ONLY, color: 'accent' }]} />
          <FaultReport log={kind} words={faultWords} />
        </>
      ) : null}
    </MaintenanceLogList>
  )
}
