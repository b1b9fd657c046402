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
import { CutOffNote } from '../cut-off-note'
import type { RecordScreenProps } from '../recorded-project'

export type RecordTabProps = RecordScreenProps & {
  /** Leads to the tab in which records are entered. */
  onRequestAdd: () => void
}

type FrameProps = Pick<RecordTabProps, 'canEdit' | 'onRequestAdd'> & {
  list: ReturnType<typeof useDailyRecords>
  /** Those of the list's records that this tab is about. */
  rows: Waiting<DailyRecord>[]
  /** What they add up to. */
  totals?: Figure[]
  /** Stands in the place of totals. */
  summary?: ReactNode
  addLabel: string
  empty: ComponentProps<typeof EmptyState> | null
  card: (record: Waiting<DailyRecord>) => ReactElement
  /** Names the records, under the button. */
  title?: string
  footer?: ReactElement
}

/** One view of a project's records: totals, the way to a new one, and the records themselves. */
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
            <CutOffNote list={list} />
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

/** A record by the one figure that matters in a tab. */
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
