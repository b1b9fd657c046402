/*
 * Edits the switches and texts of one document kind beside a live preview. The values come from
 * the surrounding form, so the preview shows unsaved changes, and the parent owns the choice of
 * kind. The card is keyed by the prefix: changing the kind mounts new entries instead of handing
 * the old ones another field's name.
 */
import { useWatch } from 'react-hook-form'
import { useMayManage } from '@/lib/use-may-manage'
import { Card } from '@/ui/card'
import { Heading } from '@/ui/heading'
import { Column } from '@/ui/layout'
import { Segments } from '@/ui/segments'
import {
  documentColor,
  layoutOf,
  type LayoutPrefix,
  type SettingsFields,
} from '../company-settings'
import { PrintedText } from '../printed-text'
import { DocumentPreview } from './document-preview'
import { LAYOUTS, SECTION_LABELS } from './section-labels'
import { SettingsSwitch } from './settings-page'

/**
 * Shown only as placeholders in an empty field; they are not stored as its value.
 */
const USUAL_TERMS = {
  inv_: 'الدفع خلال 30 يوماً من تاريخ الفاتورة',
  off_: 'يُعتبر هذا العرض ساري المفعول لمدة 15 يوماً',
}

type DocumentTabProps = { prefix: LayoutPrefix; onPrefix: (prefix: LayoutPrefix) => void }

/** The layout of invoices or of offers. The form keeps both, and also a text whose switch is off. */
export function DocumentTab({ prefix, onPrefix }: DocumentTabProps) {
  // Watches every field, because the preview needs the switches, the colour and the logo at once.
  // The price is that this tab draws again with each change in the form.
  const typed = useWatch<SettingsFields>()
  const mayChange = useMayManage()
  // The layout's keys carry no prefix, so the code below can ask for `layout.show_bank_details`
  // whether the field behind it is `inv_show_bank_details` or `off_show_bank_details`.
  const layout = layoutOf(typed, prefix)
  const color = documentColor(typed.primary_color)
  return (
    <>
      <Segments
        options={LAYOUTS.map((option) => ({ ...option, color }))}
        value={prefix}
        onChange={onPrefix}
      />
      <Card key={prefix}>
        <Column>
          <Heading title="معاينة مبسطة" />
          <DocumentPreview layout={layout} color={color} logo={typed.logo_url} />
          <Heading title="أقسام الوثيقة" />
          <Column gap={0}>
            {SECTION_LABELS.map(([name, label]) => (
              <SettingsSwitch key={name} name={`${prefix}${name}`} label={label} />
            ))}
          </Column>
          {layout.show_payment_terms ? (
            <PrintedText
              name={`${prefix}payment_terms`}
              label="نص شروط الدفع"
              editable={mayChange}
              placeholder={USUAL_TERMS[prefix]}
            />
          ) : null}
          {layout.show_bank_details ? (
            <PrintedText
              name={`${prefix}bank_details`}
              label="نص البيانات البنكية"
              editable={mayChange}
              placeholder={'اسم البنك: ...\nرقم الحساب: ...\nرقم الآيبان: ...'}
            />
          ) : null}
        </Column>
      </Card>
    </>
  )
}
