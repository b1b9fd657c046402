/*
 * Shows the number of chosen options in a box and opens a sheet with a searchable list of
 * checkboxes. Ticks go either straight to the caller or, with `needsConfirming`, into a draft that
 * the footer button hands over. The list works the same in both cases, because it receives
 * whichever pair of value and setter applies.
 */
import { useState } from 'react'
import { FlatList, Pressable, StyleSheet, useWindowDimensions } from 'react-native'
import { toggled } from '@/lib/labels'
import { matchesSearch } from '@/lib/text/search'
import { BottomSheet } from '../sheets/bottom-sheet'
import { Button } from '../button'
import { FieldFrame } from './field-frame'
import { Icon } from '../icon'
import { Column } from '../layout'
import { type BadgedOption, OptionWords, SEARCHABLE } from './option-sheet'
import { SearchBar } from './search-bar'
import { SelectBox } from './select-field'
import { Text } from '../text'

/**
 * The part of the props that the field passes on to the list unread, except that `value` and
 * `onChange` may be replaced by the draft and its setter.
 */
type ListProps = {
  options: readonly BadgedOption[]
  value: readonly string[]
  onChange: (value: string[]) => void
  /** Why there are no options. */
  failure?: string | null
  searchPlaceholder?: string
  withAvatars?: boolean
}

type MultiSelectFieldProps = ListProps & {
  label: string
  /** The field's text for the number of chosen options. */
  summary: (count: number) => string
  /**
   * Gets the number of current ticks, including unconfirmed ones, whereas `summary` counts the
   * caller's value.
   */
  title?: (count: number) => string
  confirmLabel?: (count: number) => string
  /** Ticks count only when they are confirmed: closing the sheet in another way drops them. */
  needsConfirming?: boolean
  /**
   * Adds a button to the sheet that ticks or unticks all options.
   */
  offersAll?: boolean
  loading?: boolean
}

/** Any number of choices from a list of any length, in the order in which they were ticked. */
export function MultiSelectField({
  label,
  value,
  onChange,
  summary,
  title = () => label,
  confirmLabel = (count) => `تأكيد (${count})`,
  needsConfirming,
  offersAll,
  loading,
  ...list
}: MultiSelectFieldProps) {
  const [open, setOpen] = useState(false)
  // Used only with `needsConfirming`. It may be out of date while the sheet is closed, because
  // opening fills it anew.
  const [draft, setDraft] = useState(value)
  // This and the next line pick the source and the target of ticks together; mixing them would
  // show ticks that go elsewhere. With value ["u5"] and a draft of ["u5", "u1"], the sheet counts
  // 2 while the box still says 1.
  const ticked = needsConfirming ? draft : value
  const tick = needsConfirming ? setDraft : onChange
  const ids = new Set(ticked)
  // Looks at all options, not just those that a search leaves in view. The button for all
  // therefore also ignores the search, and it replaces the ticks with the options' values in list
  // order.
  const hasAll = list.options.every((option) => ids.has(option.value))

  const confirm = () => {
    // Copied because the draft is a readonly array and `onChange` takes a mutable one. Without
    // `needsConfirming` each tick has already reached the caller, so the button merely closes the
    // sheet.
    if (needsConfirming) onChange([...draft])
    setOpen(false)
  }
  return (
    <FieldFrame label={label}>
      <SelectBox
        label={label}
        open={open}
        loading={loading}
        text={summary(value.length)}
        isChosen={value.length > 0}
        onPress={() => {
          // Drops the ticks of an earlier visit that was closed without confirming, and picks up a
          // value changed since then.
          setDraft(value)
          setOpen(true)
        }}
      />
      <BottomSheet
        visible={open}
        onClose={() => setOpen(false)}
        title={title(ticked.length)}
        reach={0.8}
        scrolls={false}
        action={
          offersAll ? (
            <Button
              variant="ghost"
              size="sm"
              label={hasAll ? 'إلغاء الكل' : 'تحديد الكل'}
              onPress={() => tick(hasAll ? [] : list.options.map((option) => option.value))}
            />
          ) : undefined
        }
        footer={
          <Button
            label={confirmLabel(ticked.length)}
            // Less prominent without a choice: that can be confirmed, but few people mean it.
            {...(needsConfirming &&
              ticked.length === 0 && { variant: 'outline', color: 'mutedForeground' })}
            onPress={confirm}
          />
        }
      >
        <TickList {...list} value={ticked} onChange={tick} />
      </BottomSheet>
    </FieldFrame>
  )
}

/**
 * Draws the checkboxes for the ticks it is given and reports the whole new selection on each
 * press, without knowing whether that goes to the draft or to the caller.
 */
function TickList({ options, value, onChange, failure, ...look }: ListProps) {
  const { height } = useWindowDimensions()
  const [search, setSearch] = useState('')
  // A search hides rows but does not touch `value`, so options that it filters out stay ticked.
  const found = options.filter(({ label, detail }) => matchesSearch(search, label, detail))
  // Measured on all options, not on `found`; otherwise the search bar would vanish as soon as a
  // search left fewer than ten rows.
  const isLong = options.length >= SEARCHABLE
  // Built once per render so that a row need not scan the array. `extraData` makes the list redraw
  // its rows when only the ticks have changed, since `data` alone would not show that.
  const ids = new Set(value)
  return (
    <>
      {isLong ? (
        <Column style={styles.search}>
          <SearchBar value={search} onChangeText={setSearch} placeholder={look.searchPlaceholder} />
        </Column>
      ) : null}
      <FlatList
        data={found}
        extraData={value}
        keyExtractor={(option) => option.value}
        keyboardShouldPersistTaps="handled"
        windowSize={5}
        // A fixed height, because otherwise the sheet would jump with every letter of a search.
        style={isLong && { height: height * 0.45 }}
        ListEmptyComponent={
          <Text color="mutedForeground" style={styles.nothing}>
            {failure ?? 'لا توجد نتائج'}
          </Text>
        }
        renderItem={({ item }) => {
          const isTicked = ids.has(item.value)
          return (
            <Pressable
              accessibilityRole="checkbox"
              accessibilityLabel={item.label}
              accessibilityHint={item.detail ?? undefined}
              aria-checked={isTicked}
              onPress={() => onChange(toggled(value, item.value))}
              style={styles.option}
            >
              <Icon
                name={isTicked ? 'check-square' : 'square'}
                color={isTicked ? 'primary' : 'mutedForeground'}
              />
              <OptionWords option={item} withAvatar={look.withAvatars} />
            </Pressable>
          )
        }}
      />
    </>
  )
}

const styles = StyleSheet.create({
  search: { padding: 12 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 4,
  },
  nothing: { textAlign: 'center', padding: 24 },
})
