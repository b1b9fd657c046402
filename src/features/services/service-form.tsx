/*
 * Creates or edits a service in one form, depending on whether `service` is given. The schema
 * defines the values, `RecordForm` holds them, and the entries inside it connect to them by
 * `name`. On saving, an edit sends its changes while a new service sends its filled-in values with
 * the branch added. The farm choice also reaches the cost entry, whose label follows that farm's
 * currency.
 */
import { useWatch } from 'react-hook-form'
import { z } from 'zod'
import { AssigneeEntry, SERVICE_TYPE_LABELS, WORK_STATUS_LABELS } from '@/features/work'
import { useFarmChoices } from '@/lib/choices'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { useAuth } from '@/lib/session'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import {
  amountText,
  emptyValues,
  optionalText,
  requiredText,
  withoutEmpty,
} from '@/ui/forms/value-kinds'
import { type AgriculturalService, serviceKind, useServiceWrites } from './service'
import { costSymbol } from './service-card'

/**
 * Title and date share one message because it names both. Each `name` used by an entry below has
 * to match a key here, and so does any value meant to be saved.
 */
const schema = z.object({
  service_type: z.string(),
  farm_id: optionalText,
  title: requiredText('يرجى ملء العنوان والتاريخ'),
  description: optionalText,
  location: optionalText,
  scheduled_date: requiredText('يرجى ملء العنوان والتاريخ'),
  cost: amountText,
  assigned_to: optionalText,
  status: z.string(),
  notes: optionalText,
})

/**
 * Binding the entries to the schema's input type, the values before validation, fits what is held
 * while someone is still typing.
 */
const { AmountEntry, ChipEntry, DateEntry, SelectEntry, TextEntry } =
  entriesOf<z.input<typeof schema>>()

type ServiceFormProps = NewRecordFormProps<AgriculturalService> & { service?: AgriculturalService }

/**
 * A new service starts as pruning, dated today and pending; for an edit these defaults are left
 * out, so they can't stand in for stored values. The branch is added on creation alone, so an edit
 * doesn't send it.
 */
export function ServiceForm({ service, ...sheet }: ServiceFormProps) {
  const { create, update } = useServiceWrites()
  const branch_id = useAuth().profile?.branch_id ?? ''
  return (
    <RecordForm
      {...sheet}
      title={service ? 'تعديل خدمة' : 'إضافة خدمة زراعية'}
      saveLabel="حفظ الخدمة"
      invalidTitle="خطأ"
      schema={schema}
      empty={() =>
        emptyValues(
          schema,
          service ? {} : { service_type: 'pruning', scheduled_date: today(), status: 'pending' },
        )
      }
      record={service}
      save={(values, changes) =>
        service ? update(service.id, changes) : create({ branch_id, ...withoutEmpty(values) })
      }
    >
      <ChipEntry
        name="service_type"
        label="نوع الخدمة"
        options={optionsOf(SERVICE_TYPE_LABELS)}
        oneRow
        keepsChoice
        required
      />
      <FarmPicker service={service} />
      <TextEntry name="title" label="العنوان" placeholder="عنوان الخدمة" required />
      <TextEntry name="description" label="الوصف" placeholder="وصف تفصيلي للخدمة" multiline />
      <TextEntry name="location" label="الموقع" placeholder="موقع تنفيذ الخدمة" />
      <DateEntry name="scheduled_date" label="تاريخ التنفيذ" required />
      <CostEntry />
      <AssigneeEntry
        label="تعيين إلى موظف"
        placeholder="اختر موظفاً (اختياري)"
        title="اختر موظفاً"
        storedName={service?.assigned_name}
      />
      <ChipEntry name="status" label="الحالة" options={optionsOf(WORK_STATUS_LABELS)} keepsChoice />
      <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات إضافية" multiline />
    </RecordForm>
  )
}

/**
 * The list's empty text tells two cases apart: farms exist but none matches the search, or there
 * are no farms to choose from. `current` carries the stored farm's id and name, with a general
 * label for a farm whose name isn't known.
 */
function FarmPicker({ service }: Pick<ServiceFormProps, 'service'>) {
  const farms = useFarmChoices()
  return (
    <SelectEntry
      {...farms}
      name="farm_id"
      label="المزرعة المرتبطة"
      title="اختر مزرعة"
      placeholder="اختر مزرعة (اختياري)"
      none="بدون مزرعة"
      searchPlaceholder="بحث بالاسم أو المالك..."
      emptyText={farms.options.length > 0 ? 'لا توجد مزارع تطابق البحث' : 'لا توجد مزارع متاحة'}
      current={{ value: service?.farm_id ?? '', label: service?.farm_name ?? 'المزرعة الحالية' }}
    />
  )
}

/**
 * Watches `farm_id` so that the symbol changes as soon as another farm is picked. `useWatch` gets
 * no `control` here, so this must be rendered inside the form's provider.
 */
function CostEntry() {
  const farm_id: string = useWatch({ name: 'farm_id' })
  // A chosen farm that isn't among the choices leaves `farm` undefined, and `costSymbol` then
  // shows the unknown currency. With no farm chosen it falls back to the symbol for an undefined
  // currency.
  const farm = useFarmChoices().options.find(({ value }) => value === farm_id)
  const symbol = costSymbol({ farm_id, currency: farm?.currency })
  return <AmountEntry name="cost" label={`التكلفة (${symbol})`} placeholder="0" />
}

/**
 * Hands the refused record's form props straight to `ServiceForm`, so a reopened service has the
 * same fields and saving as a new one.
 */
export const RefusedService = () => (
  <ReopenRefused kind={serviceKind}>{(form) => <ServiceForm {...form} />}</ReopenRefused>
)
