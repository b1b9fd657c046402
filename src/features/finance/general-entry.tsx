/*
 * Shows two buttons, one for a cost and one for a revenue, that each open a short form and book
 * the entry on the whole farm. The kind picks its wording, icon and colour from `KINDS` and is
 * also sent with the entry. What is typed passes through `schema`, whose output is posted together
 * with the farm, the kind and the day. Each button holds its own form state, so the two forms open
 * and close independently.
 */
import { useState } from 'react'
import { z } from 'zod'
import { apiPost } from '@/lib/api'
import { today } from '@/lib/dates'
import { useWrite } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { Button } from '@/ui/button'
import { getCurrencySymbol } from '@/lib/currencies'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { positiveAmount, requiredText } from '@/ui/forms/value-kinds'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'

const KINDS = {
  cost: {
    title: 'إضافة تكاليف عامة',
    icon: 'minus-circle',
    color: 'danger',
    example: 'مثال: فاتورة كهرباء، راتب موظف، صيانة…',
    saved: 'تم تسجيل التكلفة العامة بنجاح',
  },
  revenue: {
    title: 'إضافة إيرادات عامة',
    icon: 'plus-circle',
    color: 'primary',
    example: 'مثال: بيع جرار، إيجار أرض…',
    saved: 'تم تسجيل الإيراد العام بنجاح',
  },
} as const

/**
 * The form begins with empty texts, which is why `AmountEntry` and `TextEntry` are typed by the
 * schema's input, while the write takes its output.
 */
const schema = z.object({
  amount: positiveAmount('الرجاء إدخال مبلغ صحيح أكبر من صفر'),
  note: requiredText('الرجاء إدخال البيان'),
})

const { AmountEntry, TextEntry } = entriesOf<z.input<typeof schema>>()

/**
 * The ledger tabs pass this same object to their filter, and `refused.ts` repeats the path as a
 * key, so a changed path has to be changed there too.
 */
export const generalEntryKind = { path: '/general-daily-entry' }

type GeneralEntryProps = {
  farmId: string
  /** Shown in the form if several farms have these buttons. */
  farmName?: string
  currency?: string | null
  onAdded?: () => void
}

/** Enters a cost or a revenue of the whole farm that belongs to none of its projects. */
export function GeneralFarmEntryButtons(props: GeneralEntryProps) {
  // The hook runs before the early return, so it is called on every render. In support mode
  // neither button is rendered.
  if (useSupportMode().isSupportMode) return null
  return (
    <TitledCard title="قيود عامة على المزرعة">
      <Row wrap>
        <EntryButton kind="cost" {...props} />
        <EntryButton kind="revenue" {...props} />
      </Row>
      <Text size={12} color="mutedForeground">
        مثال: فاتورة كهرباء، صيانة، تعبئة وقود، راتب موظف، بيع جرار، حصاد عام للمزرعة…
      </Text>
    </TitledCard>
  )
}

/**
 * `farm` collects what is left of the props: the farm's id, name and currency. `onAdded` stays
 * outside it, so it is read from the current props and isn't frozen with an open form.
 */
function EntryButton({ kind, onAdded, ...farm }: GeneralEntryProps & { kind: keyof typeof KINDS }) {
  const { title, icon, color, example, saved } = KINDS[kind]
  // An open form keeps its farm, because a list may reuse this button for another farm.
  const [{ farmId, farmName, currency, visible }, setEntry] = useState({ ...farm, visible: false })
  // `run` is handed to the form as its `save`. The date is written after the spread entry, so
  // nothing in the entry can replace it.
  const creation = useWrite(
    (entry: z.output<typeof schema>) =>
      // Without a date, an entry that waits would get the day on which it is booked.
      apiPost(generalEntryKind.path, { farm_id: farmId, kind, ...entry, date: today() }),
    { fallback: 'فشل الحفظ' },
  )
  // Pressing the button copies the current farm into the state and shows the form. Closing changes
  // just `visible`, so the name and currency don't switch while the form goes away.
  return (
    <>
      <Button
        label={title}
        variant="outline"
        size="sm"
        color={color}
        icon={<Icon name={icon} size={15} color={color} />}
        style={{ flexGrow: 1, minHeight: 44, paddingHorizontal: 4, gap: 4 }}
        onPress={() => setEntry({ ...farm, visible: true })}
      />
      <RecordForm
        short
        visible={visible}
        title={title}
        subtitle={farmName}
        saveLabel="حفظ"
        saveVariant={color}
        cancellable
        savedMessage={saved}
        schema={schema}
        empty={{ amount: '', note: '' }}
        save={creation.run}
        onSaved={onAdded}
        onClose={() => setEntry((entry) => ({ ...entry, visible: false }))}
      >
        <AmountEntry
          name="amount"
          label={`المبلغ (${getCurrencySymbol(currency)})`}
          placeholder="0.00"
        />
        <TextEntry name="note" label="البيان" placeholder={example} multiline />
      </RecordForm>
    </>
  )
}
