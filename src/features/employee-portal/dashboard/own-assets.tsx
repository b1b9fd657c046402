/*
 * Shows an asset of the employee and lets them log maintenance on it. `AssetCard` only reports
 * that its button was pressed; the modal opens once its parent passes it an asset. The form checks
 * the entries against `schema` and then creates a maintenance record under that asset's id.
 */
import { z } from 'zod'
import {
  type Asset,
  ASSET_STATUS_CONFIG,
  ASSET_TYPE_LABELS,
  assetMaintenanceKind,
  investorHint,
} from '@/features/assets'
import { today } from '@/lib/dates'
import { labelOf } from '@/lib/labels'
import { useRecordWrites, type Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { ActionButton } from '@/ui/action-button'
import { Card } from '@/ui/card'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { withWhatFailed } from '@/ui/sheets/dialogs'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { amountText, requiredText } from '@/ui/forms/value-kinds'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'

/**
 * Entries after the spread replace shared ones with the same key, so these six labels win on the
 * dashboard and other statuses keep the shared look. Spreading last would let the shared entries
 * win instead.
 */
const DASHBOARD_ASSET_STATUS_LABELS: StatusTable = {
  ...ASSET_STATUS_CONFIG,
  in_use: { label: 'قيد الاستخدام', variant: 'accent' },
  maintenance: { label: 'صيانة', variant: 'warning' },
  under_maintenance: { label: 'تحت الصيانة', variant: 'warning' },
  retired: { label: 'متقاعد', variant: 'warning' },
  damaged: { label: 'تالف', variant: 'warning' },
  out_of_service: { label: 'خارج الخدمة', variant: 'warning' },
}

/**
 * Drops null, undefined and empty parts first, so no stray separator is left: ('A-1', null) gives
 * 'A-1', and ('A-1', 'Pump') gives 'A-1 · Pump'.
 */
const joined = (...parts: (string | null | undefined)[]) => parts.filter(Boolean).join(' · ')

type AssetCardProps = { asset: Waiting<Asset>; onMaintenance: () => void }

export function AssetCard({ asset, onMaintenance }: AssetCardProps) {
  const { isSupportMode } = useSupportMode()
  // An asset without a type keeps its empty value instead of going through the label lookup, and
  // `joined` then leaves it out.
  const type = asset.asset_type && labelOf(ASSET_TYPE_LABELS, asset.asset_type)
  return (
    <Card role="group" aria-label={asset.name} style={{ gap: 12 }}>
      <Row gap={12}>
        <Icon name="tool" size={20} color="warning" />
        <Column grow gap={2}>
          <Text weight="bold" size={15} numberOfLines={1}>
            {asset.name}
          </Text>
          <Facts facts={[{ text: joined(asset.asset_code, type) }]} />
          <Facts facts={[{ text: asset.current_location && `📍 ${asset.current_location}` }]} />
          {asset.waiting ? <WaitingBadge /> : null}
        </Column>
        <StatusBadge of={DASHBOARD_ASSET_STATUS_LABELS} status={asset.status} />
      </Row>
      {isSupportMode ? null : (
        <ActionButton icon="tool" color="warning" label="تسجيل صيانة" onPress={onMaintenance} />
      )}
    </Card>
  )
}

const schema = z.object({ description: requiredText('وصف الصيانة مطلوب'), cost: amountText })
/**
 * These starting values also give `entriesOf` its type, so a new field of the form belongs both
 * here and in `schema`.
 */
const empty = { description: '', cost: '' }

const { TextEntry, AmountEntry } = entriesOf<typeof empty>()

type MaintenanceLogModalProps = { asset: Asset | null; onClose: () => void }

/**
 * The maintenance type is fixed and the date is the day of saving: `today()` runs inside `save`,
 * so a form left open past midnight records the new day. A null cost is passed on as undefined.
 */
export function MaintenanceLogModal({ asset, onClose }: MaintenanceLogModalProps) {
  // The hook has to run on every render, also while `asset` is null, hence the fallback for the
  // id. The form is visible only when there is an asset.
  const { create } = useRecordWrites(assetMaintenanceKind(asset?.id ?? ''))
  return (
    <RecordForm
      short
      schema={schema}
      empty={empty}
      onClose={onClose}
      visible={asset !== null}
      title="تسجيل صيانة"
      subtitle={joined(asset?.name, asset?.asset_code)}
      saveLabel="حفظ سجل الصيانة"
      savedMessage="تم تسجيل سجل الصيانة بنجاح"
      save={({ description, cost }) =>
        withWhatFailed(
          create({
            description,
            cost: cost ?? undefined,
            maintenance_type: 'maintenance',
            maintenance_date: today(),
          }),
          'فشل تسجيل الصيانة',
        )
      }
    >
      <TextEntry
        name="description"
        label="وصف الصيانة"
        placeholder="اكتب وصف عملية الصيانة..."
        hint={investorHint(asset?.farm_id)}
        required
        multiline
      />
      <AmountEntry name="cost" label={`التكلفة (${CURRENCY_LABEL}) - اختياري`} placeholder="0.00" />
    </RecordForm>
  )
}
