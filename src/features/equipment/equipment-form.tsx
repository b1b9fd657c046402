/*
 * Shows one form for both adding and changing a piece of equipment. The schema checks the values
 * and also yields the empty form, from which the typed entries are made, so a field starts in the
 * schema. RecordForm hands the checked values and the changes to save, which updates the given
 * piece or creates a new one. The person in charge is kept in two fields, an id and a name, which
 * OperatorEntry changes together.
 */
import { useController } from 'react-hook-form'
import { z } from 'zod'
import { optionsOf } from '@/lib/labels'
import { useRecordWrites, type Waiting } from '@/lib/records'
import { entriesOf } from '@/ui/forms/entries'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import {
  amountNumber,
  emptyValues,
  optionalText,
  plainText,
  requiredText,
  withoutEmpty,
} from '@/ui/forms/value-kinds'
import { statusOptions } from '@/ui/status-badge'
import { EmployeePicker } from './employee-picker'
import { EQUIPMENT_STATUSES, EQUIPMENT_TYPES } from './equipment-words'
import {
  equipmentKind,
  type FarmEquipment,
  personOf,
  UNSET,
  useEquipmentChanges,
} from './farm-equipment'

/**
 * The name is the one field with a message for being left empty. A field added here needs an entry
 * in the form below for people to fill it in.
 */
const schema = z.object({
  type: z.string(),
  name: requiredText('يرجى إدخال اسم المعدة'),
  model: plainText,
  serial_number: plainText,
  price: amountNumber,
  status: z.string(),
  assigned_employee_id: optionalText,
  operator: plainText,
  notes: plainText,
})
/**
 * A new piece starts as an available tractor, so both chip rows have a choice from the beginning.
 */
const empty = emptyValues(schema, { type: 'tractor', status: 'available' })
const { TextEntry, AmountEntry, ChipEntry } = entriesOf<typeof empty>()

type EquipmentFormModalProps = {
  farmId: string
  visible: boolean
  /** The equipment to change; without it, a new piece is added. */
  equipment?: Waiting<FarmEquipment> | null
  onClose: () => void
}

/**
 * Without equipment, save creates: UNSET is spread first and the entered values override it. Empty
 * values are dropped before that, so a blank model keeps whatever UNSET holds for it. With
 * equipment, only the changes go to update, along with the record they were made on.
 */
export function EquipmentFormModal({ farmId, equipment, ...sheet }: EquipmentFormModalProps) {
  const { create } = useRecordWrites(equipmentKind(farmId))
  const { update } = useEquipmentChanges(farmId)
  // The operator field starts with the name that is shown elsewhere. A record with the operator
  // 'سالم' and the assigned employee 'حسن' opens with 'حسن'.
  const record = equipment && { ...equipment, operator: personOf(equipment) }
  return (
    <RecordForm
      {...sheet}
      title={equipment ? 'تعديل المعدة' : 'إضافة معدة'}
      saveLabel="حفظ"
      schema={schema}
      empty={empty}
      record={record}
      save={(values, changes) =>
        equipment
          ? update({ shown: equipment, changes })
          : create({ ...UNSET, ...withoutEmpty(values) })
      }
    >
      <ChipEntry
        name="type"
        label="نوع المعدة"
        options={optionsOf(EQUIPMENT_TYPES)}
        required
        keepsChoice
      />
      <TextEntry name="name" label="اسم المعدة" placeholder="مثال: جرار زراعي" required />
      <TextEntry name="model" label="الموديل" placeholder="الماركة / الموديل" />
      <TextEntry name="serial_number" label="الرقم التسلسلي" placeholder="S/N" />
      <AmountEntry name="price" label="السعر / التكلفة (اختياري)" placeholder="0.00" />
      <ChipEntry
        name="status"
        label="الحالة"
        options={statusOptions(EQUIPMENT_STATUSES)}
        keepsChoice
      />
      <OperatorEntry employeeId={equipment?.assigned_employee_id} />
      <InvestorVisibleNotes placeholder="ملاحظات إضافية" />
    </RecordForm>
  )
}

/** The employee's name is stored beside the id; an old record may have only a name. */
function OperatorEntry({ employeeId }: { employeeId?: string | null }) {
  // Reads the form from its context, so this has to be rendered inside RecordForm. A choice writes
  // the employee's label into operator, and removing the choice writes an empty text, so the name
  // does not outlast the id. A record with a name but no id has no current choice and shows the
  // name as the placeholder.
  const { value: name, onChange: setName } = useController({ name: 'operator' }).field
  return (
    <EmployeePicker
      name="assigned_employee_id"
      label="الموظف المسؤول / المشغّل"
      current={employeeId ? { value: employeeId, label: name || 'موظف' } : null}
      placeholder={name || 'اختر موظفاً...'}
      none="إلغاء التعيين"
      onChosen={(id, { label }) => setName(id ? label : '')}
    />
  )
}
