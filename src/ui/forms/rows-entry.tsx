import { type ReactNode, useState } from 'react'
import { useFieldArray } from 'react-hook-form'
import { Button } from '../button'
import { Card } from '../card'
import { QUIET_INK } from '../colors'
import { Icon } from '../icon'
import { IconButton } from '../icon-button'
import { Column, Row } from '../layout'
import { Text } from '../text'
import { RowTitleContext, useShownField } from './shown-fields'

type RowsEntryProps<Values> = {
  /** The form's list. */
  name: string
  label: string
  /** What one row is called, as in «علاج 2». */
  rowLabel: string
  addLabel: string
  /** What a new row begins with. */
  newRow: () => Values
  /** Said while there is no row. */
  emptyText?: string
  /** Stands between the label and the rows: what is stored already. */
  above?: ReactNode
  /** Stands under the button: other ways to add a row. */
  below?: (add: (row: Values) => void) => ReactNode
  /** Shows a row that came with the record in a line or two, in place of its fields. */
  summary?: (row: Values) => ReactNode
  canRemove?: (row: Values) => boolean
  /** The fields of one row, named `${name}.${index}.field`. */
  children: (index: number, row: Values) => ReactNode
}

/** A list in a form, to which people add rows and from which they take them. */
export function RowsEntry<Values extends object>({
  name,
  label,
  rowLabel,
  addLabel,
  newRow,
  emptyText,
  above,
  below,
  summary,
  canRemove = () => true,
  children,
}: RowsEntryProps<Values>) {
  // Under another name than `id`, which rows may have of their own.
  const { fields, append, remove } = useFieldArray({ name, keyName: 'rowKey' })
  const rows = fields as (Values & { rowKey: string })[]
  const [storedKeys] = useState(() => rows.map(({ rowKey }) => rowKey))
  useShownField(name, label, String(rows.length || ''))
  const add = (row: Values) => append(row, { shouldFocus: false })
  return (
    <Column role="group" aria-label={label}>
      <Text weight="semibold">{label}</Text>
      {above}
      {rows.length === 0 && emptyText ? <Text color={QUIET_INK}>{emptyText}</Text> : null}
      {rows.map((row, index) => {
        const title = `${rowLabel} ${index + 1}`
        const told = storedKeys.includes(row.rowKey) && summary?.(row)
        return (
          <Card key={row.rowKey} role="group" aria-label={title} elevation="none" padding={12}>
            <Column>
              <Row>
                <Column grow gap={0}>
                  {told || (
                    <Text weight="bold" color="primary">
                      {title}
                    </Text>
                  )}
                </Column>
                {canRemove(row) ? (
                  <IconButton
                    icon="trash-2"
                    color="danger"
                    label={`حذف ${title}`}
                    onPress={() => remove(index)}
                  />
                ) : null}
              </Row>
              {told ? null : (
                <RowTitleContext value={title}>{children(index, row)}</RowTitleContext>
              )}
            </Column>
          </Card>
        )
      })}
      <Button
        label={addLabel}
        variant="outline"
        icon={<Icon name="plus" size={16} color="primary" />}
        onPress={() => add(newRow())}
      />
      {below?.(add)}
    </Column>
  )
}
