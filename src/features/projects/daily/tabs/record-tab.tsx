import type { ComponentProps, ReactElement, ReactNode } from 'react'
import type { DailyRecord, useDailyRecords } from '@/features/farm-records'
import type { Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import type { EmptyState } from '@/ui/states/empty-state'
import { type Figure, FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { NewestOnlyNote } from '../newest-only-note'
import type { RecordScreenProps } from '../recorded-project'

export type RecordTabProps = RecordScreenProps & {
  /** Opens the tab in which records are entered. */
  onRequestAdd: () => void
}

type FrameProps = Pick<RecordTabProps, 'canEdit' | 'onRequestAdd'> & {
  list: ReturnType<typeof useDailyRecords>
  /** The records of `list` that this tab shows. */
  rows: Waiting<DailyRecord>[]
  /** What the rows add up to. */
  totals?: Figure[]
  /** Shown instead of totals. */
  summary?: ReactNode
  addLabel: string
  empty: ComponentProps<typeof EmptyState> | null
  card: (record: Waiting<DailyRecord>) => ReactElement
  /** The heading of the records. */
  title?: string
  footer?: ReactElement
}

/** One view of a project's records: totals, a button for a new one, and the records. */
export const RecordTab = ({
  list,
  rows,
  totals,
  summary,
  canEdit,
  onRequestAdd,
  addLabel,
  title,
  ...rest
}: FrameProps) => (
  <RecordList
    {...rest}
    list={{ ...list, rows }}
    header={
      <Column gap={12} style={{ marginBottom: 12 }}>
        {totals && list.isKnown && rows.length > 0 ? (
          <>
            <FigureTiles figures={totals} />
            <NewestOnlyNote list={list} />
          </>
        ) : null}
        {summary}
        {canEdit ? (
          <Button
            variant="outline"
            label={addLabel}
            icon={<Icon name="plus" size={16} color="primary" />}
            onPress={onRequestAdd}
          />
        ) : null}
        {title && rows.length > 0 ? <Heading title={title} /> : null}
      </Column>
    }
  />
)

type FigureCardProps = {
  record: Waiting<DailyRecord>
  figure: string
  color: string
  children?: ReactNode
}

/** A record with the one figure that its tab is about. */
export const FigureCard = ({ record, figure, color, children }: FigureCardProps) => (
  <RecordCard waiting={record.waiting}>
    <Row>
      <Column grow>
        <Text weight="bold" size={15} color={color}>
          {figure}
        </Text>
      </Column>
      <Text size={13} color="mutedForeground">
        {formatDate(record.record_date)}
      </Text>
    </Row>
    {children}
  </RecordCard>
)
