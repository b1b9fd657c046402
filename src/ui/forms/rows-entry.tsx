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
  /** The name of the list in the form's values. */
  name: string
  label: string
  /** What one row is called, as in «علاج 2». */
  rowLabel: string
  addLabel: string
  /** What a new row begins with. */
  newRow: () => Values
  /** Shown while there is no row. */
  emptyText?: string
  /** Shown between the label and the rows: what is stored already. */
  above?: ReactNode
  /** Shown under the button: other ways to add a row. */
  below?: (add: (row: Values) => void) => ReactNode
  /** For the rows with which the form began: a line or two in place of their fields. */
  summary?: (row: Values) => ReactNode
  canRemove?: (row: Values) => boolean
  /** The fields of one row, named `${name}.${index}.field`. */
  children: (index: number, row: Values) => ReactNode
}

/** A list in a form, with buttons to add and remove rows. */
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
  // Not `id`, because the rows may have an `id` of their own.
  const { fields, append, remove } = useFieldArray({ name, keyName: 'rowKey' })
  const rows = fields as (Values & { rowKey: string })[]
  const [firstKeys] = useState(() => rows.map(({ rowKey }) => rowKey))
  useShownField(name, label, String(rows.length || ''))
  const add = (row: Values) => append(row, { shouldFocus: false })
  return (
    <Column role="group" aria-label={label}>
      <Text weight="semibold">{label}</Text>
      {above}
      {rows.length === 0 && emptyText ? <Text color={QUIET_INK}>{emptyText}</Text> : null}
      {rows.map((row, index) => {
        const title = `${rowLabel} ${index + 1}`
        const shortText = firstKeys.includes(row.rowKey) && summary?.(row)
        return (
          <Card key={row.rowKey} role="group" aria-label={title} elevation="none" padding={12}>
            <Column>
              <Row>
                <Column grow gap={0}>
                  {shortText || (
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
              {shortText ? null : (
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
