/*
 * Shows twelve month cells for one animal or birth and opens an editor below them for the pressed
 * one. `useMonthlyWeights` supplies the stored weights and the write. The panel keeps which month
 * is open, and the editor keeps the typed text. A saved number goes from the editor through `save`
 * to `saving.run`, and the editor closes if that succeeds.
 */
import { useState } from 'react'
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native'
import type { Amount } from '@/lib/amount'
import { Colors, HUES, tintOf } from '@/ui/colors'
import { reportFailure } from '@/ui/sheets/dialogs'
import { FailureLine } from '@/ui/states/failure-line'
import { FormField } from '@/ui/fields/form-field'
import { amountNumber } from '@/ui/forms/value-kinds'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { useMonthlyWeights } from './use-monthly-weights'

/**
 * Indexes 0 to 11 become months 1 to 12.
 */
const MONTHS = Array.from({ length: 12 }, (_, index) => index + 1)

type MonthlyWeightsPanelProps = {
  /** Of the animal or the birth that was weighed. */
  path: string
  isBirth?: boolean
  canEdit: boolean
}

/** The twelve monthly weights of an animal or a birth. */
export function MonthlyWeightsPanel({ path, isBirth = false, canEdit }: MonthlyWeightsPanelProps) {
  // Both the cells and the editor read through `weightOf`, so they show the same stored value.
  const { isWaiting, loading, error, refresh, weightOf, saving } = useMonthlyWeights(path, isBirth)
  // The list reuses a card, and with it this panel, for other rows.
  const [editing, setEditing] = useState<{ path: string; month: number } | null>(null)
  // The open month counts only for the path it was opened on: with month 3 open on one animal, the
  // panel reused for another gets null and shows no editor.
  const edited = editing?.path === path ? editing.month : null
  // After a failure the editor stays open and keeps the typed text, so the user can try again.
  const save = async (month_num: number, weight_kg: number | null) => {
    if (await reportFailure(saving.run({ month_num, weight_kg }))) setEditing(null)
  }
  // A weight can be entered even if the earlier ones could not be loaded.
  const blank = loading ? '…' : error ? '؟' : '+'
  // The cells can't be pressed while weights load, so an editor doesn't open before the stored
  // value is there. Its key is the month, so choosing another month mounts a new editor with that
  // month's weight.
  return (
    <Column gap={6} style={styles.panel}>
      <Row>
        <Text weight="semibold" size={13} color="mutedForeground">
          الأوزان الشهرية (كغ)
        </Text>
        {loading || saving.running ? <ActivityIndicator size={14} color={HUES.cyan} /> : null}
        {isWaiting ? <WaitingBadge /> : null}
      </Row>
      {/* The cells are drawn before the weights arrive, so that no card changes its height. */}
      <Row wrap gap={4}>
        {MONTHS.map((month) => {
          const weight = weightOf(month)
          // A missing entry and an entry without a weight both become null and show `blank`; a
          // weight of 0 is still shown as a number.
          const kilograms = weight?.weight_kg ?? null
          return (
            <Pressable
              key={month}
              accessibilityRole="button"
              accessibilityLabel={`الشهر ${month}${kilograms === null ? '' : `: ${kilograms} كغ`}`}
              disabled={!canEdit || loading || saving.running}
              onPress={() => setEditing({ path, month })}
              style={[styles.cell, weight && styles.weighed, month === edited && styles.edited]}
            >
              <Text size={11} color="mutedForeground">{`ش${month}`}</Text>
              <Text
                weight="bold"
                size={13}
                numberOfLines={1}
                color={kilograms === null ? HUES.grey : HUES.cyan}
              >
                {kilograms ?? blank}
              </Text>
            </Pressable>
          )
        })}
      </Row>
      {error ? <FailureLine text="تعذّر تحميل الأوزان السابقة" onRetry={refresh} /> : null}
      {edited === null ? null : (
        <WeightEditor
          key={edited}
          month={edited}
          stored={weightOf(edited)?.weight_kg}
          isSaving={saving.running}
          onSave={(kilograms) => save(edited, kilograms)}
          onCancel={() => setEditing(null)}
        />
      )}
    </Column>
  )
}

type WeightEditorProps = {
  month: number
  /**
   * Missing if the month has no entry.
   */
  stored?: Amount
  isSaving: boolean
  onSave: (kilograms: number | null) => void
  onCancel: () => void
}

function WeightEditor({ month, stored, isSaving, onSave, onCancel }: WeightEditorProps) {
  // Read once, when the editor mounts; a later change of `stored` doesn't overwrite what is being
  // typed. A missing weight starts as an empty field and 0 as "0".
  const [text, setText] = useState(String(stored ?? ''))
  // Parsed on every render, so the error text, the save button and the saved number all come from
  // the same reading.
  const reading = amountNumber.safeParse(text)
  // The keyboard's submit key calls this too, past the disabled button, so it must check the
  // reading itself.
  const save = () => reading.success && onSave(reading.data)
  return (
    <Row gap={16} style={styles.editor}>
      <Column grow>
        <FormField
          label={`وزن الشهر ${month}`}
          placeholder="كغ"
          keyboardType="decimal-pad"
          autoFocus
          value={text}
          error={reading.error?.issues[0]?.message}
          onChangeText={setText}
          onSubmitEditing={save}
        />
      </Column>
      <Row gap={16} style={styles.besideField}>
        <IconButton
          icon="check"
          color="primary"
          label="حفظ الوزن"
          disabled={isSaving || !reading.success}
          onPress={save}
        />
        <IconButton icon="x" label="إلغاء" disabled={isSaving} onPress={onCancel} />
      </Row>
    </Row>
  )
}

/**
 * At most six cells fit in a row, since seven at 15% would need 105%; `flexGrow` shares out the
 * rest. `edited` comes after `weighed` in the cell's style array, so the open month keeps its own
 * colours even if it has a weight.
 */
const styles = StyleSheet.create({
  panel: { paddingTop: 8, borderTopWidth: 1, borderColor: Colors.light.border },
  cell: {
    flexGrow: 1,
    flexBasis: '15%',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 44,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Colors.light.border,
    backgroundColor: Colors.light.background,
  },
  weighed: { borderColor: HUES.cyan, backgroundColor: tintOf(HUES.cyan) },
  edited: { borderColor: Colors.light.primary, backgroundColor: Colors.light.primaryLight },
  editor: { alignItems: 'flex-start' },
  besideField: { marginTop: 32 },
})
