/*
 * Shows one kind of an employee's work as a searchable, filterable list of cards. `OwnWorkList`
 * takes the loaded rows and a `WorkKind`, narrows and sorts the rows for display, and hands each
 * one to `WorkCard`. Pressing a card's button stores its row in `chosen`, which opens the kind's
 * own sheet; closing the sheet sets it back to null. The counters are fed from the unfiltered
 * rows, so searching does not change them.
 */
import { type ComponentProps, type ComponentType, useState } from 'react'
import {
  ActiveFilterBar,
  applyTaskFilters,
  byUrgency,
  countActiveFilters,
  countWithStatus,
  EMPTY_FILTERS,
  FilterButton,
  isLate,
  isOpen,
  type TaskFilters,
  type Work,
} from '@/features/work'
import { labelOf, type Option, optionsOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useSyncStatus } from '@/lib/offline/sync-status'
import { isOnServer, type Waiting } from '@/lib/records'
import { matchesSearch } from '@/lib/text/search'
import { useSupportMode } from '@/lib/support-mode'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import type { EmptyState } from '@/ui/states/empty-state'
import { FailureLine } from '@/ui/states/failure-line'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatNumber } from '@/ui/format'
import { Column } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { type Fact, Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { failureOf, type ReloadState } from '../load-failed'

/**
 * The least a row must have to be listed. The fields in `Partial` may be missing altogether,
 * because not every kind of work has all of them, so the card tests each before showing it.
 */
type OwnWork = Waiting<
  Work & { id: string; title: string } & Partial<
      Record<'task_type' | 'priority' | 'description' | 'notes' | 'farm_name', string | null>
    >
>

/** What differs between care tasks, general tasks and services. */
export type WorkKind<Row> = {
  /** As in «بحث في المهام». */
  name: string
  /** What the counters call open work and finished work. */
  counterLabels: { open: string; done: string }
  /**
   * Needs a `pending` entry, because `WorkCard` falls back to it for a status that has no entry
   * here.
   */
  statuses: StatusTable
  /** The statuses to filter by, if not the usual ones. */
  statusOptions?: readonly Option[]
  /**
   * Labels by `task_type`. They serve both as the filter's type options and as the text of the
   * card's type badge.
   */
  types: Record<string, string>
  /** Offers no other filters. */
  statusAndTypeOnly?: boolean
  empty: ComponentProps<typeof EmptyState>
  /**
   * The texts of a row that the search looks through; missing ones may be passed on as null or
   * undefined.
   */
  searched: (row: Row) => (string | null | undefined)[]
  /**
   * Shown on the card after the farm's name, in the order returned.
   */
  factsOf: (row: Row) => Fact[]
  /**
   * Rendered all the time, also while nothing is chosen, so it must cope with `work` being null.
   */
  UpdateSheet: ComponentType<UpdateSheetProps<Row>>
}

/** For the sheet in which progress is reported; it is open while `work` is not null. */
export type UpdateSheetProps<Row> = { work: Row | null; onClose: () => void }

/**
 * What a tab passes in: the fixed description of its kind and the list it has loaded.
 */
type OwnWorkListProps<Row> = {
  kind: WorkKind<Row>
  /**
   * `rows` must come unfiltered: the counters add up all of them, and narrowing happens only in
   * here.
   */
  list: ReloadState & { rows: Row[]; loading: boolean; error: string | null }
  /**
   * A status to begin with. It is read on the first render only, so a later change has no effect
   * while the list stays mounted.
   */
  initialFilter?: string
}

/** One kind of the employee's own work, with counters, filters and reports of progress. */
export function OwnWorkList<Row extends OwnWork>(props: OwnWorkListProps<Row>) {
  const { kind, list, initialFilter } = props
  const { isOnline } = useSyncStatus()
  const [search, setSearch] = useState('')
  // The spread makes a fresh object, so the shared `EMPTY_FILTERS` is not changed. Without an
  // initial filter, `status` is undefined.
  const [filters, setFilters] = useState<TaskFilters>({ ...EMPTY_FILTERS, status: initialFilter })
  // A copy, because the sheet stays open even if the row leaves the list meanwhile.
  const [chosen, setChosen] = useState<Row | null>(null)

  // `filter` returns a new array, so the in-place `sort` cannot reorder the caller's `list.rows`.
  const rows = applyTaskFilters(list.rows, filters)
    .filter((row) => matchesSearch(search, ...kind.searched(row)))
    .sort(byUrgency)
  // Tells an empty list from a search without results, which get different messages. A search of
  // nothing but spaces does not count as narrowing.
  const isNarrowed = countActiveFilters(filters) > 0 || search.trim() !== ''
  // One object for both the filter button and the bar of active filters, so that the two show and
  // change the same state with the same options.
  const filtering = {
    filters,
    onChange: setFilters,
    taskTypeOptions: optionsOf(kind.types),
    statusOptions: kind.statusOptions,
    statusAndTypeOnly: kind.statusAndTypeOnly,
  }

  return (
    <>
      <ListToolbar search={search} onSearch={setSearch} placeholder={`بحث في ${kind.name}...`}>
        <FilterButton {...filtering} />
      </ListToolbar>
      <ActiveFilterBar {...filtering} />
      <RecordList
        filterKey={JSON.stringify([filters, search])}
        list={{ ...list, rows }}
        loadingMessage={`جار تحميل ${kind.name}...`}
        header={
          <Column gap={12} style={{ marginBottom: 12 }}>
            {/* Without a connection, the bars above already say so. */}
            {isOnline ? <FailureLine {...failureOf(list)} /> : null}
            <Counters works={list.rows} {...kind.counterLabels} />
          </Column>
        }
        empty={
          isNarrowed
            ? { icon: kind.empty.icon, title: 'لا توجد نتائج', description: 'جرّب تغيير الفلاتر' }
            : kind.empty
        }
        card={(row) => <WorkCard kind={kind} work={row} onUpdate={() => setChosen(row)} />}
      />
      <kind.UpdateSheet work={chosen} onClose={() => setChosen(null)} />
    </>
  )
}

/**
 * Shows nothing while there is no work, rather than a row of zeros. Each figure is counted on its
 * own, so the others need not add up to the total: cancelled work, for one, still counts in the
 * total.
 */
function Counters({ works, open, done }: { works: Work[]; open: string; done: string }) {
  if (works.length === 0) return null
  const late = works.filter(isLate).length
  // The values stay numbers here and are formatted only when rendered. The late figure is red from
  // 1 upwards and green at 0.
  const figures = [
    { label: 'الإجمالي', value: works.length },
    { label: open, value: works.filter(isOpen).length, color: 'accent' },
    { label: 'متأخرة', value: late, color: late > 0 ? HUES.red : HUES.green },
    { label: done, value: countWithStatus(works, 'completed'), color: HUES.green },
  ]
  return (
    <FigureTiles
      narrow
      figures={figures.map((figure) => ({ ...figure, value: formatNumber(figure.value) }))}
    />
  )
}

type WorkCardProps<Row> = { kind: WorkKind<Row>; work: Row; onUpdate: () => void }

/**
 * One piece of work with its badges, texts and facts, and the button that opens the sheet if
 * progress may be reported.
 */
function WorkCard<Row extends OwnWork>({ kind, work, onUpdate }: WorkCardProps<Row>) {
  const { isSupportMode } = useSupportMode()
  // All three must hold: nobody reports in support mode, finished work takes no more reports, and
  // a row that is not yet on the server cannot be updated there.
  const canReport = !isSupportMode && isOpen(work) && isOnServer(work)
  // Late work gets a red border, and its late badge takes the place of the status badge, so the
  // two are not shown together.
  const late = isLate(work)
  // A missing status, or one this kind has no entry for, is shown as pending. For example,
  // `scheduled` is in the table of services but not in that of tasks, so a task with it would read
  // as pending.
  const status = work.status && work.status in kind.statuses ? work.status : 'pending'
  const { description, notes, farm_name } = work
  return (
    <RecordCard
      label={work.title}
      style={late && { borderColor: HUES.red }}
      waiting={work.waiting}
      badges={
        <>
          {late ? (
            <Badge size="sm" variant="danger" label="متأخرة" />
          ) : (
            <StatusBadge of={kind.statuses} status={status} />
          )}
          {work.task_type ? <Badge size="sm" label={labelOf(kind.types, work.task_type)} /> : null}
          {work.priority === 'high' ? (
            <Badge size="sm" variant="danger" label="أولوية عالية" />
          ) : null}
        </>
      }
    >
      <Column gap={2}>
        <Text weight="bold" size={15}>
          {work.title}
        </Text>
        {description ? (
          <Text size={13} color="mutedForeground">
            {withNumbersInOrder(description)}
          </Text>
        ) : null}
      </Column>
      <Facts facts={[{ icon: 'home', text: farm_name, color: 'primary' }, ...kind.factsOf(work)]} />
      <Facts facts={[{ icon: 'message-square', text: withNumbersInOrder(notes) }]} />
      {canReport ? <ActionButton icon="edit-2" label="تحديث الحالة" onPress={onUpdate} /> : null}
    </RecordCard>
  )
}
