/*
 * Lays out an asset's details and offers the changes that the viewer's rights allow. Editors may
 * pick among the statuses of the config, while people who may only report get a shorter choice;
 * reporting also opens the location and notes forms. The status chips and the text forms write
 * through the same record kind, each sending just the fields it changes.
 */
import { useState } from 'react'
import { z } from 'zod'
import { priceText } from '@/features/equipment'
import { useFarmChoices } from '@/lib/choices'
import { labelOf } from '@/lib/labels'
import { ownStep } from '@/lib/own-changes'
import { useRecordWrites, type Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { DetailRow, DetailRows } from '@/ui/detail-row'
import { reportFailure } from '@/ui/sheets/dialogs'
import { FilterChip } from '@/ui/lists/filter-chip'
import { formatDate } from '@/ui/format'
import { CardForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { NotesCard } from '@/ui/notes-card'
import { WaitingBadge } from '@/ui/record-card'
import { labelsOf, StatusBadge, statusOptions } from '@/ui/status-badge'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import {
  type Asset,
  ASSET_STATUS_CONFIG,
  ASSET_TYPE_LABELS,
  assetKind,
  investorHint,
} from '../asset'
import { EMPLOYEE_ASSET_STATUSES } from '../asset-rights'
import { useAssetRights } from '../use-asset-rights'

/** Refuses a tap if a colleague has meanwhile marked the asset as damaged or lost, for example. */
const statusStep = (shown: string, to: string) =>
  ownStep([shown, ...EMPLOYEE_ASSET_STATUSES], to, labelsOf(ASSET_STATUS_CONFIG))

/**
 * A missing day is passed on as it is, so `formatDate` is called only with a date.
 */
const dated = (label: string, day?: string | null) => ({ label, value: day && formatDate(day) })

/**
 * Shared by two rows that exclude each other: the ordinary one has a value only if the farm's name
 * came with the asset, and `NamelessFarm` appears only if there is a farm id without a name.
 */
const FARM_LABEL = 'المزرعة المرتبطة'

/** Looks the name up in the choices, because the asset came without it. */
function NamelessFarm({ id }: { id: string }) {
  // Until the choices contain the farm, or if they never do, the row shows the general word for a
  // farm.
  const farm = useFarmChoices().options.find(({ value }) => value === id)
  return <DetailRow label={FARM_LABEL} value={farm?.label ?? 'مزرعة'} />
}

export function InfoTab({ asset }: { asset: Waiting<Asset> }) {
  const { isEmployeeView, canEdit, canReport } = useAssetRights()
  const farmName = asset.farms?.name
  // The farm comes last here so that `NamelessFarm`, rendered right after these rows, takes the
  // same place on the card.
  const rows = [
    { label: 'الرمز', value: asset.asset_code },
    { label: 'النوع', value: labelOf(ASSET_TYPE_LABELS, asset.asset_type) },
    { label: 'الموديل', value: asset.model },
    { label: 'الرقم التسلسلي', value: asset.serial_number },
    { label: 'الموقع الحالي', value: asset.current_location },
    { label: FARM_LABEL, value: asset.farm_id && farmName },
  ]
  // For an employee the price is false instead of a text, so the amount does not reach the row.
  // The person in charge is given only with `assigned_to`, and a missing name becomes the general
  // word for an employee.
  const furtherRows = [
    { label: 'السعر / التكلفة', value: !isEmployeeView && priceText(asset, CURRENCY_LABEL) },
    { label: 'الموظف المسؤول', value: asset.assigned_to && (asset.assigned_to_name || 'موظف') },
    dated('تاريخ الإسناد', asset.assigned_date),
    dated('آخر صيانة', asset.last_maintenance),
    dated('الصيانة القادمة', asset.next_maintenance),
  ]
  // `offersAll` follows `canEdit`, so someone who may both edit and report gets the full choice of
  // statuses. The text forms depend on `canReport` alone, so editing rights by themselves do not
  // bring them up.
  return (
    <TabPage>
      <Card>
        <Column>
          <DetailRows rows={rows} />
          {asset.farm_id && !farmName ? <NamelessFarm id={asset.farm_id} /> : null}
          <DetailRows rows={furtherRows} />
          <Row role="group" aria-label="الحالة">
            <Column grow>
              <Text color="mutedForeground">الحالة</Text>
            </Column>
            {asset.waiting ? <WaitingBadge /> : null}
            <StatusBadge of={ASSET_STATUS_CONFIG} status={asset.status} />
          </Row>
        </Column>
      </Card>
      <NotesCard notes={asset.notes} />
      {canEdit || canReport ? <StatusChips asset={asset} offersAll={canEdit} /> : null}
      {canReport ? <HoldersTexts asset={asset} /> : null}
    </TabPage>
  )
}

function StatusChips({ asset: { id, status }, offersAll }: { asset: Asset; offersAll: boolean }) {
  const { update, isBusy } = useRecordWrites(assetKind)
  // The present status is left out in either case, as choosing it would change nothing. For an
  // `in_use` asset an editor is offered the rest of the config, and others only those of the rest
  // that `EMPLOYEE_ASSET_STATUSES` contains.
  const offered = statusOptions(ASSET_STATUS_CONFIG).filter(
    ({ value }) => value !== status && (offersAll || EMPLOYEE_ASSET_STATUSES.includes(value)),
  )
  // While a write for this asset is running, a spinner replaces the chips, so a second status
  // cannot be tapped on top of the first. Each tap sends the status shown at that moment along
  // with the new one, which `statusStep` needs for its check.
  return (
    <Column gap={0}>
      <Heading title={offersAll ? 'تغيير الحالة' : 'تغيير حالة المعدة'} />
      {isBusy(id) ? (
        <LoadingSpinner size="small" fullScreen={false} />
      ) : (
        <Row wrap>
          {offered.map(({ value, label }) => (
            <FilterChip
              key={value}
              label={label}
              onPress={() => void reportFailure(update(id, { status: statusStep(status, value) }))}
            />
          ))}
        </Row>
      )}
    </Column>
  )
}

/**
 * Each `name` must be a key of the schema below. `as const` keeps the names as literal types,
 * without which they would widen to string and no longer fit the typed `TextEntry`.
 */
const editors = [
  {
    name: 'current_location',
    icon: 'map-pin',
    title: 'تحديث الموقع',
    saveLabel: 'حفظ الموقع',
    field: { label: 'الموقع الحالي', placeholder: 'أدخل الموقع...' },
  },
  {
    name: 'notes',
    icon: 'edit-3',
    title: 'إضافة ملاحظة',
    saveLabel: 'حفظ الملاحظة',
    field: { label: 'ملاحظاتك على المعدة', placeholder: 'أضف ملاحظاتك...', multiline: true },
  },
] as const

/**
 * Covers both texts although the form shows one at a time. Neither is required, so a text can also
 * be cleared.
 */
const schema = z.object({ current_location: z.string().trim(), notes: z.string().trim() })
const { TextEntry } = entriesOf<z.input<typeof schema>>()

/** The asset's location and notes, which the employee who has it may change. */
function HoldersTexts({ asset }: { asset: Asset }) {
  const { update } = useRecordWrites(assetKind)
  // Holds the whole entry of `editors`, from which the form takes its title, save label and field;
  // null shows the buttons.
  const [open, setOpen] = useState<(typeof editors)[number] | null>(null)
  const close = () => setOpen(null)
  if (open) {
    // The form starts from the asset's own values, and `save` ignores its first argument and sends
    // only the changes. Editing the location therefore need not send the notes as well. Saving and
    // cancelling both lead back to the buttons.
    return (
      <CardForm
        title={open.title}
        saveLabel={open.saveLabel}
        schema={schema}
        empty={{ current_location: '', notes: '' }}
        record={asset}
        shared={asset}
        save={(_, changes) => update(asset.id, changes)}
        onClose={close}
        onCancel={close}
      >
        <TextEntry
          name={open.name}
          {...open.field}
          hint={open.name === 'notes' ? investorHint(asset.farm_id) : undefined}
          autoFocus
        />
      </CardForm>
    )
  }
  return (
    <Row>
      {editors.map((editor) => (
        <Column grow key={editor.name}>
          <Button
            label={editor.title}
            variant="outline"
            icon={<Icon name={editor.icon} size={16} color="primary" />}
            onPress={() => setOpen(editor)}
          />
        </Column>
      ))}
    </Row>
  )
}
