/*
 * Two controls for the same `TaskFilters`, which the caller owns and gets back through `onChange`.
 * `FilterButton` opens a sheet that edits a draft, and nothing reaches the caller until the draft
 * is applied. `ActiveFilterBar` has no draft: a tap on a chip sends a changed copy of the filters
 * at once. Both fall back to the same status options, so a status has the same label in the sheet
 * and in the bar.
 */
import { useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { type Option, optionsOf, toggled } from '@/lib/labels'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { DateField } from '@/ui/fields/date-field'
import { FilterChip, FilterChipRow } from '@/ui/lists/filter-chip'
import { formatDate } from '@/ui/format'
import { ChipPicker, MultiChipPicker } from '@/ui/forms/chip-picker'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { SelectField } from '@/ui/fields/select-field'
import { statusOptions as optionsOfTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import { useValidity } from '@/ui/fields/use-validity'
import { countActiveFilters, EMPTY_FILTERS, type TaskFilters } from './task-filters'
import { PRIORITIES, WORK_STATUS_LABELS } from './work'

/**
 * "overdue" is no stored status but is offered beside them; `applyTaskFilters` answers it with
 * `isLate` instead of comparing `status`.
 */
const defaultStatuses = optionsOf({ ...WORK_STATUS_LABELS, overdue: 'متأخر' })
const priorities = optionsOfTable(PRIORITIES)
/**
 * The choice that removes a filter. Its empty value is turned into undefined by `set`, and it is
 * also what a picker shows while nothing is chosen.
 */
const all = { value: '', label: 'الكل' }

/** For both `FilterButton` and `ActiveFilterBar`. */
export type TaskFilterProps = {
  filters: TaskFilters
  onChange: (filters: TaskFilters) => void
  taskTypeOptions: readonly Option[]
  statusOptions?: readonly Option[]
  /**
   * Without employees, or with an empty list, the sheet has no field for them.
   */
  employees?: readonly Option[]
  /** Offers no other filters. */
  statusAndTypeOnly?: boolean
}

/** Shows how many filters are set, and opens the sheet in which they are chosen. */
export function FilterButton(props: TaskFilterProps) {
  const [open, setOpen] = useState(false)
  // Counts the filters in force and not the draft, so the number on the button changes only after
  // the sheet is applied.
  const count = countActiveFilters(props.filters)
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={count ? `فلترة المهام (${count})` : 'فلترة المهام'}
        onPress={() => setOpen(true)}
        style={[styles.button, count > 0 && styles.active]}
      >
        <Icon name="filter" size={18} color={count ? 'primary' : 'mutedForeground'} />
        {count > 0 ? (
          <View style={styles.count}>
            <Text weight="bold" size={10} color="primaryForeground">
              {count}
            </Text>
          </View>
        ) : null}
      </Pressable>
      <TaskFilterSheet
        key={useOpeningKey(open)}
        {...props}
        visible={open}
        onClose={() => setOpen(false)}
      />
    </>
  )
}

/**
 * Edits a copy of the filters. `useState` takes `filters` only when the sheet is mounted, so
 * `FilterButton` gives it a key made from its opening; without a new key, an abandoned draft or
 * older filters would still be there. Closing without applying leaves the caller's filters as they
 * were.
 */
function TaskFilterSheet({
  visible,
  onClose,
  filters,
  onChange,
  taskTypeOptions,
  statusOptions = defaultStatuses,
  employees = [],
  statusAndTypeOnly,
}: TaskFilterProps & { visible: boolean; onClose: () => void }) {
  const [draft, setDraft] = useState(filters)
  // A new key also clears a half-typed date, which is not in `draft` yet.
  const [clearings, setClearings] = useState(0)
  // Each date field reports under its own name whether its text is valid, and the apply button is
  // disabled until `validity.ok` holds. Otherwise a date that is still being typed would be
  // silently missing from the applied draft.
  const validity = useValidity()
  const count = countActiveFilters(draft)
  const { taskTypes } = draft

  // An empty string becomes undefined, which means no filter. An empty array is truthy and stays,
  // as `taskTypes` must remain an array: its `length` is read here and in `applyTaskFilters`.
  const set = (name: keyof TaskFilters) => (value: string | readonly string[]) =>
    setDraft({ ...draft, [name]: value || undefined })
  // A missing filter is shown as the empty value, which selects the choice `all`.
  const chips = (name: 'status' | 'priority', label: string, options: readonly Option[]) => (
    <ChipPicker
      label={label}
      options={[all, ...options]}
      value={draft[name] ?? ''}
      onSelect={set(name)}
    />
  )
  // The key joins the name and the number of clearings: after one clearing "dateFrom 0" becomes
  // "dateFrom 1", and React mounts a new field in place of the old one.
  const date = (name: 'dateFrom' | 'dateTo', label: string) => (
    <DateField
      key={`${name} ${clearings}`}
      label={label}
      value={draft[name] ?? ''}
      onChange={set(name)}
      onValidity={validity.report(name)}
    />
  )
  // Empties only the draft. The list keeps its filters until the empty draft is applied too.
  const clear = () => {
    setDraft(EMPTY_FILTERS)
    setClearings(clearings + 1)
  }
  const apply = () => {
    onChange(draft)
    onClose()
  }

  // With no type chosen, the type picker marks `all`. Tapping `all` passes its empty value, which
  // sets the types to an empty array; another type goes through `toggled`, so several can be
  // chosen together. The number in the title follows the draft and can differ from the one on the
  // button.
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={count ? `فلترة المهام (${count})` : 'فلترة المهام'}
      action={<Button label="مسح الكل" size="sm" variant="ghost" color="danger" onPress={clear} />}
      footer={<Button label="تطبيق الفلاتر" disabled={!validity.ok} onPress={apply} />}
    >
      {chips('status', 'الحالة', statusOptions)}
      {statusAndTypeOnly ? null : chips('priority', 'الأولوية', priorities)}
      {taskTypeOptions.length > 0 ? (
        <MultiChipPicker
          label="نوع المهمة"
          options={[all, ...taskTypeOptions]}
          chosen={taskTypes.length > 0 ? taskTypes : [all.value]}
          onToggle={(type) => set('taskTypes')(type ? toggled(taskTypes, type) : [])}
        />
      ) : null}
      {employees.length > 0 ? (
        <SelectField
          label="الموظف"
          none={all.label}
          placeholder={all.label}
          options={employees}
          value={draft.employeeId ?? ''}
          onChange={set('employeeId')}
        />
      ) : null}
      {statusAndTypeOnly ? null : (
        <>
          <Heading title="نطاق التاريخ" />
          {date('dateFrom', 'من تاريخ')}
          {date('dateTo', 'إلى تاريخ')}
        </>
      )}
    </BottomSheet>
  )
}

/** The filters that are set. A tap removes one. */
export function ActiveFilterBar({
  filters,
  onChange,
  taskTypeOptions,
  statusOptions = defaultStatuses,
  employees = [],
  statusAndTypeOnly,
}: TaskFilterProps) {
  if (countActiveFilters(filters) === 0) return null
  // Falls back to the value itself, so a filter whose option is no longer offered still gets a
  // chip and can be removed.
  const named = (options: readonly Option[]) => (value: string) =>
    options.find((option) => option.value === value)?.label ?? value
  // `without` is spread last and so overrides the one filter that the chip stands for; the others
  // are sent on unchanged.
  const chip = (label: string, without: Partial<TaskFilters>) => (
    <FilterChip
      key={label}
      icon="x"
      label={label}
      onPress={() => onChange({ ...filters, ...without })}
    />
  )
  // Gives a chip such as "label: text", or a falsy value for a filter that is not set, which
  // `filter(Boolean)` drops below. `taskTypes` is excluded because it is an array and gets a chip
  // for each type.
  const criterion = (
    name: Exclude<keyof TaskFilters, 'taskTypes'>,
    label: string,
    text: (value: string) => string,
  ) => filters[name] && chip(`${label}: ${text(filters[name])}`, { [name]: undefined })

  if (statusAndTypeOnly) {
    const [type] = filters.taskTypes
    return (
      <FilterChipRow plain>
        {filters.status ? chip(named(statusOptions)(filters.status), { status: undefined }) : null}
        {type ? chip(named(taskTypeOptions)(type), { taskTypes: [] }) : null}
      </FilterChipRow>
    )
  }
  // Removing a type leaves the other types: with "report" and "urgent" chosen, a tap on the chip
  // of "report" sends only "urgent".
  return (
    <FilterChipRow plain>
      {[
        criterion('status', 'الحالة', named(statusOptions)),
        criterion('priority', 'الأولوية', named(priorities)),
        ...filters.taskTypes.map((type) =>
          chip(named(taskTypeOptions)(type), {
            taskTypes: filters.taskTypes.filter((other) => other !== type),
          }),
        ),
        criterion('employeeId', 'الموظف', named(employees)),
        criterion('dateFrom', 'من', formatDate),
        criterion('dateTo', 'إلى', formatDate),
      ].filter(Boolean)}
      <Button
        label="مسح الكل"
        size="sm"
        variant="ghost"
        color="danger"
        onPress={() => onChange(EMPTY_FILTERS)}
      />
    </FilterChipRow>
  )
}

/**
 * `end` follows the reading direction, so the number sits on the left corner of the button in a
 * right-to-left layout. A radius of 9 makes its 18 by 18 box a circle.
 */
const styles = StyleSheet.create({
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: Colors.radius,
    borderColor: Colors.light.border,
    backgroundColor: Colors.light.card,
  },
  active: { borderColor: Colors.light.primary, backgroundColor: Colors.light.primaryLight },
  count: {
    position: 'absolute',
    top: -6,
    end: -6,
    width: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 9,
    backgroundColor: Colors.light.primary,
  },
})
