/*
 * Narrows a customer list by status and branch, using chips in a bottom sheet. The parent holds
 * the filter value: each press hands `onChange` a full copy with one field replaced, while this
 * component keeps only whether the sheet is open. The word 'all' stands for no restriction in both
 * fields, and the button's label, colour and dot follow from it.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { Option } from '@/lib/labels'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { ChipPicker } from '@/ui/forms/chip-picker'
import { IconButton } from '@/ui/icon-button'
import { statusOptions } from '@/ui/status-badge'
import { CUSTOMER_STATUSES } from './customer'

/**
 * 'all' has to equal the value of the first chip in both pickers, or choosing that chip would
 * count as a filter.
 */
export const NO_FILTER = { status: 'all', branch_id: 'all' }

type Filter = typeof NO_FILTER

/**
 * One field other than 'all' is enough: { status: 'vip', branch_id: 'all' } gives true, NO_FILTER
 * gives false.
 */
export const isFiltered = ({ status, branch_id }: Filter) => status !== 'all' || branch_id !== 'all'

type CustomerFilterProps = {
  filter: Filter
  onChange: (filter: Filter) => void
  /** Empty for those who can filter by status only. */
  branches: readonly Option[]
}

/** The filter button beside the search, and its sheet. A chip filters the list at once. */
export function CustomerFilter({ filter, onChange, branches }: CustomerFilterProps) {
  const [open, setOpen] = useState(false)
  // Nothing is saved or undone here, because the chips have already reported their choice.
  const close = () => setOpen(false)
  const isActive = isFiltered(filter)
  return (
    <View style={styles.button}>
      <IconButton
        icon="sliders"
        label={isActive ? 'الفلتر (مفعّل)' : 'الفلتر'}
        color={isActive ? 'primary' : 'mutedForeground'}
        onPress={() => setOpen(true)}
      />
      {isActive ? <View style={styles.dot} /> : null}
      <BottomSheet
        visible={open}
        onClose={close}
        title="الفلتر"
        footer={<Button label="تطبيق الفلتر" onPress={close} />}
      >
        <ChipPicker
          keepsChoice
          label="فلتر الحالة"
          options={[{ value: 'all', label: 'كل الحالات' }, ...statusOptions(CUSTOMER_STATUSES)]}
          value={filter.status}
          onSelect={(status) => onChange({ ...filter, status })}
        />
        {branches.length > 0 ? (
          <ChipPicker
            keepsChoice
            label="فلتر الفرع"
            options={[{ value: 'all', label: 'كل الفروع' }, ...branches]}
            value={filter.branch_id}
            onSelect={(branch_id) => onChange({ ...filter, branch_id })}
          />
        ) : null}
      </BottomSheet>
    </View>
  )
}

const styles = StyleSheet.create({
  button: { paddingHorizontal: 4 },
  dot: {
    position: 'absolute',
    top: 6,
    end: 0,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: Colors.light.primary,
    pointerEvents: 'none',
  },
})
