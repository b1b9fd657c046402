/*
 * Shows a farm's archive as one list, whose header holds the entry buttons, the segments, the
 * filters, the sums and the stock. `useFarmArchive` supplies the filters, the page and the data;
 * the screen itself keeps only the chosen segment and the position of the heading. Switching the
 * segment swaps the rows without a new request, since one answer brings both records and programs.
 * Only the records are counted and paged. A turn of the page goes through the local `turnTo`,
 * which also scrolls.
 */
import type { FlashListRef } from '@shopify/flash-list'
import { useRef, useState } from 'react'
import {
  type DailyRecord,
  type FarmProject,
  farmRights,
  useFarmRights,
} from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { useAuth } from '@/lib/session'
import { Badge } from '@/ui/badge'
import { getCurrencySymbol } from '@/lib/currencies'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatMoney } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { PageSections } from '@/ui/sections/page-sections'
import { Segments } from '@/ui/segments'
import { Text } from '@/ui/text'
import { GeneralFarmEntryButtons } from '../general-entry'
import { NET_NOTE } from '../money-card'
import { MONEY_COLORS, netColor } from '../money-colors'
import { StockCard } from '../stock-card'
import { ArchivedRecordCard, ProgramCard } from './archive-cards'
import {
  type ArchivedProgram,
  type FarmArchivePage,
  PAGE_SIZE,
  useFarmArchive,
} from './farm-archive'
import { FilterCard } from './filter-card'

/**
 * Each `value` is also the name of the archive's field with the segment's rows, because the list
 * reads `archive[segment]`. Renaming one side alone breaks that lookup. `as const` keeps the
 * values literal, so that the type of the `segment` state can be derived from them.
 */
const SEGMENTS = [
  {
    value: 'records',
    label: 'السجلات التاريخية',
    icon: 'file-text',
    heading: 'السجلات التاريخية',
    empty: { title: 'لا توجد سجلات', description: 'لا توجد سجلات للفترة المحددة' },
  },
  {
    value: 'programs',
    label: 'برامج الرعاية',
    icon: 'clipboard',
    heading: 'برامج الرعاية الشهرية',
    empty: { title: 'لا توجد برامج', description: 'لا توجد برامج رعاية للفترة المحددة' },
  },
] as const

/**
 * Both kinds go through the same list. Its `card` function tells them apart by `year_month`, so a
 * daily record must not gain a field of that name.
 */
type Entry = DailyRecord | ArchivedProgram

type FarmArchiveScreenProps = { farmId: string; projects: FarmProject[]; currency?: string | null }

/** A farm's records and care programs of one year or month, page by page. */
export function FarmArchiveScreen({ farmId, projects, currency }: FarmArchiveScreenProps) {
  const archive = useFarmArchive(farmId, projects)
  const [segment, setSegment] = useState<(typeof SEGMENTS)[number]['value']>('records')
  const list = useRef<FlashListRef<Entry>>(null)
  // A ref and not state, because a new layout needs no new render: only `turnTo` reads the
  // position, when it is called.
  const headingAt = useRef(0)
  const { canConfigure } = useFarmRights()
  // By the role alone: `useFarmRights` would hide the money in support mode, where nobody may manage.
  const { isReadOnly, canManage } = farmRights(useAuth().role)

  const { summary, total, page } = archive
  // For a read-only role the answer itself decides: a missing `total_revenue` hides the money, and
  // so does a summary that hasn't arrived. A revenue of 0 still counts as visible. Other roles
  // need the right to manage.
  const showsMoney = isReadOnly ? summary?.total_revenue !== undefined : canManage
  const { heading, empty } = SEGMENTS.find(({ value }) => value === segment)!
  // Undefined for programs, which hides both the count and the pager. `total` leaves out the
  // entries typed into projects, so the heading prefers the summary's number, while the pager
  // needs this one because the server pages its own records.
  const count = segment === 'records' ? total : undefined

  const turnTo = (next: number) => {
    archive.turnTo(next)
    // Goes to the heading above the rows and not to the top of the list, so that the reader sees
    // the start of the new page instead of the filters.
    list.current?.scrollToOffset({ offset: headingAt.current, animated: false })
  }

  const header = (
    <Column gap={12} style={{ marginBottom: 12 }}>
      <PageSections page="farm_archive" />
      {canConfigure ? (
        <GeneralFarmEntryButtons
          farmId={farmId}
          currency={currency}
          onAdded={() => archive.turnTo(0)}
        />
      ) : null}
      <Segments options={SEGMENTS} value={segment} onChange={setSegment} />
      <FilterCard
        filters={archive.filters}
        projects={projects}
        employees={archive.employees}
        onChange={archive.filter}
      />
      {summary ? <Summary summary={summary} showsMoney={showsMoney} currency={currency} /> : null}
      <StockCard stock={archive.inventory ?? []} projects={projects} />
      <Row
        style={{ justifyContent: 'space-between' }}
        onLayout={({ nativeEvent }) => (headingAt.current = nativeEvent.layout.y)}
      >
        <Heading title={heading} />
        {count === undefined ? null : (
          <Text color="mutedForeground">{`${summary?.total_records ?? count} سجل`}</Text>
        )}
      </Row>
    </Column>
  )
  // The rows are empty while another page loads, because the hook drops the old records on a turn.
  // The header and the pager stay, since the sums and the total are kept.
  return (
    <RecordList<Entry>
      ref={list}
      list={{ ...archive.state, rows: archive[segment] ?? [] }}
      loadingMessage="جار التحميل..."
      empty={empty}
      header={header}
      // A later page may have lost its records meanwhile, but still needs the way back.
      footer={
        count !== undefined && (count > PAGE_SIZE || page > 0) ? (
          <Pager page={page} pages={Math.ceil(count / PAGE_SIZE)} onTurn={turnTo} />
        ) : undefined
      }
      shapeOf={() => segment}
      card={(entry) =>
        'year_month' in entry ? (
          <ProgramCard program={entry} />
        ) : (
          <ArchivedRecordCard
            record={entry}
            projectName={projects.find(({ id }) => id === entry.project_id)?.name}
            showsMoney={showsMoney}
            symbol={getCurrencySymbol(currency)}
          />
        )
      }
    />
  )
}

type SummaryProps = {
  summary: NonNullable<FarmArchivePage['summary']>
  showsMoney: boolean
  currency?: string | null
}

function Summary({ summary, showsMoney, currency }: SummaryProps) {
  const amounts = [
    { label: 'الإيرادات', amount: summary.total_revenue, color: 'accent' },
    {
      label: 'صافي الربح',
      amount: summary.net_profit,
      color: netColor(amountOf(summary.net_profit)),
    },
  ]
  // The number of records has a tile in any case. An amount gets one only if money is shown and
  // the amount is neither missing, null nor the number 0. The note about the net follows the same
  // condition.
  return (
    <>
      <FigureTiles
        figures={[
          { label: 'السجلات', value: summary.total_records, color: MONEY_COLORS.revenue },
          ...amounts
            .filter(({ amount }) => showsMoney && amount)
            .map(({ amount, ...figure }) => ({
              ...figure,
              value: formatMoney(amount, getCurrencySymbol(currency), 0),
            })),
        ]}
      />
      <Facts size={12} facts={[{ text: showsMoney && summary.net_profit ? NET_NOTE : null }]} />
    </>
  )
}

type PagerProps = { page: number; pages: number; onTurn: (page: number) => void }

/**
 * Pages count from 0 but are shown from 1: 45 records make 3 pages, and page 2 reads 3/3. If only
 * 20 records remain while page 1 is open, `pages` is 1; the badge then reads 2/2, and only the way
 * back is enabled. The chevron for the previous page points right, as in text read from right to
 * left.
 */
const Pager = ({ page, pages, onTurn }: PagerProps) => (
  <Row gap={24} style={{ justifyContent: 'center', marginTop: 12 }}>
    <IconButton
      icon="chevron-right"
      label="الصفحة السابقة"
      color="primary"
      disabled={page === 0}
      onPress={() => onTurn(page - 1)}
    />
    <Badge
      variant="primary"
      label={`${page + 1}/${Math.max(pages, page + 1)}`}
      style={{ alignSelf: 'center' }}
    />
    <IconButton
      icon="chevron-left"
      label="الصفحة التالية"
      color="primary"
      disabled={page + 1 >= pages}
      onPress={() => onTurn(page + 1)}
    />
  </Row>
)
