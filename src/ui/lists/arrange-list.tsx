/*
 * Shows entries as rows with a switch, arrows and an optional pencil, and hands every edit to the
 * parent. The list keeps no copy of the order: switching, moving and renaming each build a new
 * array from `items` and pass it to `onChange`, and the rows change once the parent gives it back.
 * Only the entry being renamed is held in state, which also opens the sheet with `RenameForm`.
 */
import { useEffect, useRef, useState } from 'react'
import { StyleSheet, type TextInput, View } from 'react-native'
import { BottomSheet } from '../sheets/bottom-sheet'
import { Button } from '../button'
import { Colors, QUIET_INK } from '../colors'
import { FormField } from '../fields/form-field'
import { Icon, type IconName } from '../icon'
import { IconButton } from '../icon-button'
import { Switch } from '../fields/switch'
import { Text } from '../text'

type ArrangedItem = { id: string; label: string; visible: boolean }

/**
 * What a row shows besides the entry's own fields. It is asked for anew at each render, so it can
 * follow the entry's present state.
 */
type ArrangedRow = {
  icon: IconName
  note?: string
  /** Opens the entry's own settings. */
  link?: { label: string; onPress: () => void }
}

/**
 * `disabled` locks the switches, arrows and pencils, but a row's `link` can still be pressed.
 */
type ArrangeListProps<T extends ArrangedItem> = {
  items: readonly T[]
  onChange: (items: T[]) => void
  row: (item: T) => ArrangedRow
  canRename?: boolean
  /** The order and the switches are shown, but can't be changed. */
  disabled?: boolean
}

/** A list whose entries people sort, switch on and off and, with `canRename`, rename. */
export function ArrangeList<T extends ArrangedItem>({
  items,
  onChange,
  row,
  canRename = false,
  disabled = false,
}: ArrangeListProps<T>) {
  // The entry as it was when its pencil was pressed; null keeps the sheet closed.
  const [renamed, setRenamed] = useState<T | null>(null)

  // Entries are found by `id`, so ids must be unique: two entries with the same one would both
  // change. The others are passed on as the same objects.
  const change = (id: string, changes: Partial<ArrangedItem>) =>
    onChange(items.map((item) => (item.id === id ? { ...item, ...changes } : item)))

  // Called only with neighbouring places, because the arrow up is disabled on the first row and
  // the arrow down on the last.
  const move = (from: number, to: number) => {
    const moved = [...items]
    // The inner `splice` runs first, so `to` counts in the list without the moved entry. With a,
    // b, c and a move from 0 to 1, a is taken out, b and c are left, and a goes in at 1: b, a, c.
    // It works on a copy, because `items` belongs to the parent.
    moved.splice(to, 0, ...moved.splice(from, 1))
    onChange(moved)
  }

  return (
    <View style={styles.list}>
      {items.map((item, index) => {
        const { id, label, visible } = item
        const { icon, note, link } = row(item)
        return (
          <View key={id} style={[styles.row, !visible && styles.hidden]}>
            <View style={styles.line}>
              <Icon name={icon} size={18} color={visible ? 'primary' : 'mutedForeground'} />
              <View style={styles.texts}>
                <Text weight="semibold">{label}</Text>
                {note ? (
                  <Text size={12} color={QUIET_INK}>
                    {note}
                  </Text>
                ) : null}
              </View>
              <Switch
                label={`إظهار ${label}`}
                value={visible}
                disabled={disabled}
                onChange={(value) => change(id, { visible: value })}
              />
            </View>
            <View style={styles.line}>
              {link ? (
                <Button
                  size="sm"
                  variant="ghost"
                  label={link.label}
                  onPress={link.onPress}
                  style={styles.link}
                />
              ) : null}
              <View style={styles.tools}>
                {canRename ? (
                  <IconButton
                    icon="edit-2"
                    label={`تعديل اسم ${label}`}
                    disabled={disabled}
                    onPress={() => setRenamed(item)}
                  />
                ) : null}
                <IconButton
                  icon="arrow-up"
                  label={`نقل ${label} للأعلى`}
                  disabled={disabled || index === 0}
                  onPress={() => move(index, index - 1)}
                />
                <IconButton
                  icon="arrow-down"
                  label={`نقل ${label} للأسفل`}
                  disabled={disabled || index === items.length - 1}
                  onPress={() => move(index, index + 1)}
                />
              </View>
            </View>
          </View>
        )
      })}
      <BottomSheet visible={renamed !== null} onClose={() => setRenamed(null)} title="تعديل الاسم">
        {renamed ? (
          <RenameForm
            label={renamed.label}
            onCancel={() => setRenamed(null)}
            onSave={(label) => {
              // Only the id and the new label are used, so what else changed in the entry while
              // the sheet was open is kept.
              change(renamed.id, { label })
              setRenamed(null)
            }}
          />
        ) : null}
      </BottomSheet>
    </View>
  )
}

type RenameFormProps = { label: string; onSave: (label: string) => void; onCancel: () => void }

function RenameForm({ label, onSave, onCancel }: RenameFormProps) {
  // The label is read only when the form mounts. Since it is mounted only while an entry is being
  // renamed, each opening starts from that entry's label and drops a text that was cancelled
  // before.
  const [text, setText] = useState(label)
  const field = useRef<TextInput>(null)
  // Blanks around the name are cut off for the check and for saving, while the field keeps them as
  // typed. A name of blanks alone counts as empty.
  const name = text.trim()

  // After a moment, because the sheet takes the focus while it opens.
  useEffect(() => {
    // The cleanup stops the timer if the form is gone before the 300 ms are over.
    const opened = setTimeout(() => field.current?.focus(), 300)
    return () => clearTimeout(opened)
  }, [])

  // The keyboard's done key comes here too, past the disabled button, so an empty name has to be
  // stopped here as well.
  const save = () => {
    if (name) onSave(name)
  }
  return (
    <>
      <FormField
        ref={field}
        label="الاسم"
        value={text}
        onChangeText={setText}
        returnKeyType="done"
        onSubmitEditing={save}
      />
      <View style={styles.answers}>
        <Button variant="outline" label="إلغاء" onPress={onCancel} style={styles.answer} />
        <Button label="حفظ" disabled={!name} onPress={save} style={styles.answer} />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  list: { gap: 8 },
  row: {
    gap: 2,
    paddingHorizontal: 12,
    paddingTop: 8,
    borderWidth: 1,
    borderColor: Colors.light.border,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.card,
  },
  hidden: { opacity: 0.6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1 },
  link: { flexShrink: 1, paddingHorizontal: 0 },
  tools: { flexDirection: 'row', gap: 12, marginStart: 'auto', paddingHorizontal: 8 },
  answers: { flexDirection: 'row', gap: 10 },
  answer: { flex: 1 },
})
