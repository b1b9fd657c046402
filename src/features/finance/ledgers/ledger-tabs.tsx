/*
 * Lists a farm's daily records as sales, costs or production, with totals, counts and a filter
 * above the cards. The three exported tabs differ in the `Ledger` they pass to `LedgerTab`, which
 * supplies the wording, the test for inclusion and the figures. Records are loaded, given their
 * project, merged with the entries typed into projects and then narrowed by the ledger. Totals and
 * counts are taken from that result, while the cards are narrowed once more by the chosen group.
 * For a read-only viewer, the farm's visibility settings decide what is left out and which notes
 * explain it.
 */
import {
  NEWEST_ONLY_NOTE,
  type DailyRecord,
  dailyRecordKind,
  FARM_MONEY_KEYS,
  type FarmProject,
  HIDDEN_NOTE,
  hidesMoney,
  useFarmDailyRecords,
  useFarmRights,
  withProjectEntries,
} from '@/features/farm-records'
import { useFilter, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { getCurrencySymbol } from '@/lib/currencies'
import { DetailRow, DetailRows } from '@/ui/detail-row'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Segments } from '@/ui/segments'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { generalEntryKind } from '../general-entry'
import { COSTS, type Ledger, PRODUCTION, SALES } from './ledgers'

type TabProps = {
  farmId: string
  /** The costs and harvests typed into them are listed with the daily records. */
  projects?: FarmProject[]
  currency?: string | null
  /** Which of its sections the farm shows to its investor. */
  visibility?: Record<string, boolean> | null
}

export const FarmSalesTab = (props: TabProps) => <LedgerTab ledger={SALES} {...props} />
export const FarmCostsTab = (props: TabProps) => <LedgerTab ledger={COSTS} {...props} />
export const FarmProductionTab = (props: TabProps) => <LedgerTab ledger={PRODUCTION} {...props} />

/**
 * Works out what the viewer may see, then builds the records, the header and the list in that
 * order. The ledger supplies all that differs between sales, costs and production.
 */
function LedgerTab(props: TabProps & { ledger: Ledger }) {
  const { ledger, farmId, projects = [], currency, visibility } = props
  // What remains in `list` goes on to `RecordList` unread, with its rows replaced by the filtered
  // ones.
  const { rows, isKnown, mayLackOldest, ...list } = useFarmDailyRecords(farmId)
  const { isReadOnly } = useFarmRights()
  const [group, setGroup] = useFilter<'all' | 'first' | 'other'>(
    'all',
    dailyRecordKind,
    generalEntryKind,
  )

  // `money` is undefined for production, which lists quantities. The money checks below are then
  // all false.
  const { money, groups } = ledger
  const symbol = getCurrencySymbol(currency)
  const mayLackMoney = isReadOnly && !!money && hidesMoney(visibility, projects)
  // Without `money` this falls to the revenue key, which has no effect because `mayLackMoney` is
  // false in that case.
  const section = FARM_MONEY_KEYS[money === 'costs_amount' ? 'costs' : 'revenue']
  // Just an explicit `false` hides the section. A missing key, or no visibility at all, leaves it
  // shown.
  const isHidden = mayLackMoney && visibility?.[section] === false
  // If the projects are hidden, so are the harvests that were typed into them.
  const lacksHarvests = isReadOnly && !money && visibility?.projects === false
  // Until the records are known, or if the section is hidden, no project entries are merged in, so
  // they can't appear alone or reveal hidden amounts.
  const shownProjects = isKnown && !isHidden ? projects : []
  // Some servers send only the name of a record's project.
  const withProjects = rows.map((record) => ({
    ...record,
    project: projects.find(({ id }) => id === record.project_id) ?? record.project,
  }))
  // The ledger's test comes after the merge, so entries from projects have to pass it just like
  // the daily records.
  const records = withProjectEntries(withProjects, shownProjects, isReadOnly).filter(
    ledger.includes,
  )
  // `isFirst` may return undefined, which equals neither true nor false. A general revenue in the
  // sales ledger is therefore listed under 'all' but under neither of the two groups.
  const listed =
    group === 'all'
      ? records
      : records.filter((record) => groups.isFirst(record) === (group === 'first'))

  // Totals and counts use `records`, not `listed`, so they stay the same when a group is chosen.
  // The filter also depends on `records`: if it depended on `listed`, an empty group would remove
  // the control needed to leave it.
  const header = (
    <Column gap={12} style={{ marginBottom: 12 }}>
      <TitledCard title={ledger.title}>
        {isHidden ? null : (
          <>
            <Totals ledger={ledger} records={records} symbol={symbol} />
            <Counts ledger={ledger} records={records} />
          </>
        )}
        <Facts
          size={12}
          facts={[
            { icon: 'alert-triangle', text: mayLackOldest && NEWEST_ONLY_NOTE, color: 'warning' },
            { icon: 'eye-off', text: mayLackMoney && HIDDEN_NOTE },
            {
              icon: 'eye-off',
              text: lacksHarvests && 'قد لا تشمل هذه الكميات كل إنتاج المزرعة',
            },
          ]}
        />
      </TitledCard>
      {records.length > 0 ? (
        <Segments
          value={group}
          onChange={setGroup}
          options={[
            { value: 'all', label: 'الكل' },
            { value: 'first', label: groups.first },
            { value: 'other', label: groups.other },
          ]}
        />
      ) : null}
    </Column>
  )
  // The header waits until the records are known, as its totals would otherwise be those of an
  // empty list. A hidden section gets its own empty text, so that it doesn't claim that nothing
  // was recorded.
  return (
    <RecordList
      list={{ ...list, rows: listed }}
      header={isKnown ? header : undefined}
      empty={isHidden ? { icon: 'eye-off', title: 'لا يوجد ما يُعرض' } : ledger.empty}
      card={(record) => <LedgerCard ledger={ledger} record={record} symbol={symbol} />}
    />
  )
}

type SummaryProps = { ledger: Ledger; records: DailyRecord[] }

/**
 * Each inner array becomes one row of tiles. An empty one is replaced by the ledger's
 * `withoutTotals` text, which happens in production when there is nothing to add up.
 */
const Totals = ({ ledger, records, symbol }: SummaryProps & { symbol: string }) =>
  ledger
    .totals(records, symbol)
    .map((figures, line) =>
      figures.length > 0 ? (
        <FigureTiles key={line} figures={figures} />
      ) : (
        <Facts key={line} facts={[{ text: ledger.withoutTotals }]} />
      ),
    )

/**
 * The badges are counted separately and needn't add up to the number of records. With 10 costs of
 * which 3 are general, the badges read 10 and 3, because the first one matches every entry.
 */
const Counts = ({ ledger, records }: SummaryProps) => (
  <Row wrap>
    {ledger.counts.map(({ label, color, matches }) => (
      <Badge key={label} color={color} label={`${label} (${records.filter(matches).length})`} />
    ))}
  </Row>
)

type LedgerCardProps = { ledger: Ledger; record: Waiting<DailyRecord>; symbol: string }

/**
 * Badges that don't apply arrive as `false` and are skipped in place, so the others keep their
 * index as key.
 */
const LedgerCard = ({ ledger, record, symbol }: LedgerCardProps) => (
  <RecordCard
    waiting={record.waiting}
    badges={ledger
      .badges(record)
      .map((badge, index) => badge && <Badge key={index} size="sm" {...badge} />)}
    aside={
      <Text size={12} color="mutedForeground">
        {formatDate(record.record_date)}
      </Text>
    }
  >
    <Column gap={0}>
      <DetailRows rows={ledger.lines(record, symbol)} />
      <DetailRow
        icon="edit-3"
        label="أدخله"
        value={record.entered_by_profile?.full_name}
        color="mutedForeground"
      />
    </Column>
  </RecordCard>
)
