/*
 * Reads and saves one person's notification switches, which are rows of one of two tables, one row
 * for each person and type. A PreferenceTable names the table and its flag column, and readChoices
 * and storeChoice build their queries from it. usePreferences lays two maps over each other: the
 * taps in flipped win over the stored rows, and on is the default beneath both. toggle shows a tap
 * first, then saves it, and reads the table again if the save fails.
 */
import { useState } from 'react'
import { useOnComingIntoView, useRecord, useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import { answerOf } from '@/lib/tables/answer-of'
import { platformAlert } from '@/ui/sheets/dialogs'
import { MAY_BE_DONE } from '@/lib/errors'
import type { NotificationType } from './notification-type'

/** The types that have a switch, in the order of the rows. */
export const PREFERENCE_TYPE_LABELS = {
  task_assigned: 'مهمة جديدة مُسندة',
  task_delayed: 'مهمة متأخرة',
  care_task_delayed: 'برنامج رعاية متأخر',
  contract_expiring: 'عقد على وشك الانتهاء',
  maintenance_reminder: 'تذكير صيانة',
  asset_maintenance_approaching: 'صيانة أصل وشيكة',
  sales_followup: 'متابعة مبيعات',
  project_delay: 'تأخر مشروع',
  investor_request: 'طلب عميل / مستثمر جديد',
  new_invoice: 'فاتورة جديدة',
  new_offer: 'عرض جديد',
  irrigation_due: 'موعد ري',
  fertilization_due: 'موعد تسميد',
  spraying_due: 'موعد رش',
  harvest_approaching: 'موسم الحصاد قريب',
  installment_due_reminder: 'تذكير دفعة عقد — 15 يوم',
  installment_due_3days: 'تذكير دفعة عقد — 3 أيام',
  installment_due_today: 'دفعة عقد مستحقة اليوم',
  installment_overdue: 'دفعة عقد متأخرة',
  installment_paid: 'تأكيد استلام دفعة',
  contract_expiring_15days: 'عقد ينتهي — 15 يوم',
  contract_expiring_3days: 'عقد ينتهي — 3 أيام',
  contract_expiring_today: 'عقد ينتهي اليوم',
} satisfies Partial<Record<NotificationType, string>>

/**
 * The two unions are independent, so the compiler does not check that the flag is a column of the
 * named table. Whoever makes a value must pair them.
 */
export type PreferenceTable = {
  name: 'notification_preferences' | 'email_preferences'
  flag: 'push_enabled' | 'email_enabled'
  /** Its rows have `updated_at`. */
  isDated?: boolean
}

type Choices = Record<string, boolean>
type Flip = { type: string; isOn: boolean }

/**
 * Turns the rows into a map by type, so a row for new_offer with a false flag gives { new_offer:
 * false }. A type without a row is absent from the map, not false, and isOn relies on that for its
 * default.
 */
async function readChoices({ name, flag }: PreferenceTable, userId?: string): Promise<Choices> {
  const { data } = await answerOf(
    getSupabase()
      .from(name)
      .select<string, { notification_type: string } & Record<typeof flag, boolean>>(
        `notification_type, ${flag}`,
      )
      .eq('user_id', userId),
    name,
  )
  return Object.fromEntries(data.map((row) => [row.notification_type, row[flag]]))
}

function storeChoice({ name, flag, isDated }: PreferenceTable, user_id: unknown, flip: Flip) {
  // The flag's column name is a computed key. Spreading undefined or false adds nothing, so a
  // table that is not dated is sent no updated_at.
  const row = {
    user_id,
    notification_type: flip.type,
    [flag]: flip.isOn,
    ...(isDated && { updated_at: new Date().toISOString() }),
  }
  // A second choice for the same person and type overwrites the first row. Postgres accepts this
  // conflict target only with a unique index or constraint on the two columns.
  const upsert = getSupabase().from(name).upsert(row, { onConflict: 'user_id,notification_type' })
  return answerOf(upsert, name)
}

/** The signed-in person's own switches, even in support mode. A type without a row is on. */
export function usePreferences(table: PreferenceTable) {
  const userId = useAuth().user?.id
  const { data: stored, ...reading } = useRecord({
    key: [table.name],
    read: () => readChoices(table, userId),
    noReloadAfterWrites: true,
  })
  const saving = useWrite((flip: Flip) => storeChoice(table, userId, flip), {
    record: ({ type }) => type,
    quiet: true,
  })

  // A switch shows what was tapped until a read arrives that began after its save.
  const [flipped, setFlipped] = useState<Choices>({})
  // Taps are dropped only if the read succeeded, no save is running and flipped is still the same
  // object. A tap during the read makes a new object, so the comparison fails and the newer tap
  // stays visible.
  useOnComingIntoView(async () => {
    const { error } = await reading.refresh()
    if (!error && !saving.running) setFlipped((now) => (now === flipped ? {} : now))
  })

  async function toggle(type: string, isOn: boolean) {
    setFlipped((others) => ({ ...others, [type]: isOn }))
    const { error } = await saving.run({ type, isOn })
    // After a successful save the entry stays in flipped, since toggle has not refreshed the
    // stored rows and they may still hold the old value.
    if (error === null) return
    // Perhaps only the answer was lost, so read what is stored. If that fails, switch back.
    const { error: readError } = await reading.refresh()
    // Takes out this type alone, so other switches keep their taps. After a good read the stored
    // value shows through; after a failed one, a switch that was tapped off (isOn false) is set
    // back to true.
    setFlipped(({ [type]: _, ...others }) => (readError ? { ...others, [type]: !isOn } : others))
    platformAlert('خطأ', error === MAY_BE_DONE ? error : 'فشل حفظ الإعداد')
  }

  return {
    ...reading,
    // Needs ?? rather than ||, because false is a real choice: a tap to off must win over a stored
    // true. Before the first read stored is undefined, and untapped switches show as on.
    isOn: (type: string) => flipped[type] ?? stored?.[type] ?? true,
    isSaving: saving.isRunning,
    toggle,
  }
}
