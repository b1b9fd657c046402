/*
 * Shows a farm's care programs one month at a time: a row of month chips, a card for the chosen
 * month and a folding list of archived months. The chosen month is the tab's own state, set from
 * both the chips and the archived list. The program, the chips and the archive marks are derived
 * from the loaded programs on each render. `whyNone` fills the gap when the month has no program,
 * and `ProgramMonthView` is drawn either way.
 */
import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { addMonths, monthOf, today } from '@/lib/dates'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { reportFailure } from '@/ui/sheets/dialogs'
import { EmptyState } from '@/ui/states/empty-state'
import { ErrorState } from '@/ui/states/error-state'
import { FilterChip, FilterChipRow } from '@/ui/lists/filter-chip'
import { monthLabel } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { WaitingBadge } from '@/ui/record-card'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { useCarePrograms } from './care-program'
import { ProgramMonthView } from './program-month-view'

/** The coming months that already have a program, then the last two years; the latest month first. */
function offeredMonths(planned: readonly string[]) {
  // Months compare correctly as text because the year comes first: `2027-04` is greater than
  // `2027-03`.
  const current = monthOf(today())
  // The strict comparison leaves the current month to the second list, so it isn't offered twice.
  // `filter` returns a new array, so sorting leaves `planned` untouched.
  const coming = planned
    .filter((month) => month > current)
    .sort()
    .reverse()
  // `back` starts at 0, the current month: from `2027-03` the 24 entries run down to `2025-04`. An
  // archived program older than that is still reached through the archived list.
  return [...coming, ...Array.from({ length: 24 }, (_, back) => addMonths(current, -back))]
}

/**
 * Both rights are off unless given, so a caller that leaves them out doesn't get the button that
 * creates a program.
 */
type CareProgramTabProps = {
  farmId: string
  canEdit?: boolean
  canExecute?: boolean
}

/** A farm's care programs, one month at a time. */
export function CareProgramTab({
  farmId,
  canEdit = false,
  canExecute = false,
}: CareProgramTabProps) {
  // The early return below has to stay after both hooks, which must run on every render. It
  // applies only while there is nothing to show; with programs already there, a reload leaves the
  // tab in place.
  const { rows: programs, loading, error, refresh, creation } = useCarePrograms(farmId)
  // Worked out once, at mount, so the choice stays put when a new month begins while the tab is
  // open.
  const [month, setMonth] = useState(() => monthOf(today()))
  if (loading && programs.length === 0) return <LoadingSpinner message="جار تحميل البرامج..." />

  const program = programs.find(({ year_month }) => year_month === month)
  // Filters and maps in one pass: an archived program gives its month, and any other gives an
  // empty array, which `flatMap` drops.
  const archived = programs.flatMap(({ status, year_month }) =>
    status === 'archived' ? year_month : [],
  )

  // The order matters: while the list loads or after it failed, a program may exist without being
  // known here, so creating one is offered only after both checks.
  const whyNone = () => {
    if (loading) return <LoadingSpinner fullScreen={false} />
    if (error) return <ErrorState description={error} onRetry={refresh} />
    if (!canEdit) {
      return (
        <EmptyState
          icon="calendar"
          title="لا يوجد برنامج"
          description="لم يتم وضع برنامج لهذا الشهر بعد"
        />
      )
    }
    // Disabling the button during the run keeps a second press from asking for the same month
    // twice.
    return (
      <>
        <Text color="mutedForeground">
          لا يوجد برنامج لهذا الشهر. أنشئ برنامجًا جديدًا لبدء إضافة المهام.
        </Text>
        <Button
          label={creation.running ? 'جاري الإنشاء...' : 'إنشاء برنامج الشهر'}
          disabled={creation.running}
          onPress={() => reportFailure(creation.run(month), 'فشل إنشاء البرنامج')}
        />
      </>
    )
  }

  // The count of active programs, 3 for five programs with two archived, is left out while the
  // list is loading or failed. Keying `ProgramMonthView` by month remounts it on each switch, so
  // no state passes from one month to the next. A waiting badge takes precedence over the archived
  // one.
  return (
    <TabPage>
      <PageSections page="farm_care" />
      <TitledCard
        icon="calendar"
        title="برامج الرعاية الشهرية"
        action={
          error || loading ? null : (
            <Text size={12} color="mutedForeground">
              {`${programs.length - archived.length} برنامج نشط`}
            </Text>
          )
        }
      >
        <FilterChipRow plain style={styles.months}>
          {offeredMonths(programs.map(({ year_month }) => year_month)).map((offered) => (
            <FilterChip
              key={offered}
              label={monthLabel(offered)}
              icon={archived.includes(offered) ? 'archive' : undefined}
              accent="primary"
              selected={offered === month}
              style={offered !== month && archived.includes(offered) && styles.amber}
              onPress={() => setMonth(offered)}
            />
          ))}
        </FilterChipRow>
      </TitledCard>
      <TitledCard
        icon="clipboard"
        title={monthLabel(month)}
        action={
          program?.waiting ? (
            <WaitingBadge />
          ) : program?.status === 'archived' ? (
            <Badge label="مؤرشف" variant="warning" />
          ) : null
        }
      >
        {program ? null : whyNone()}
        <ProgramMonthView
          key={month}
          yearMonth={month}
          farmId={farmId}
          program={program}
          canEdit={canEdit}
          canExecute={canExecute}
        />
      </TitledCard>
      {archived.length > 0 ? <ArchivedMonths months={archived} onSelect={setMonth} /> : null}
    </TabPage>
  )
}

type ArchivedMonthsProps = { months: readonly string[]; onSelect: (month: string) => void }

/**
 * Choosing a month only tells the tab; the list stays unfolded, so several archived months can be
 * looked at in turn.
 */
function ArchivedMonths({ months, onSelect }: ArchivedMonthsProps) {
  const [open, setOpen] = useState(false)
  return (
    <Card padding={6} style={styles.archive}>
      <Pressable
        accessibilityRole="button"
        aria-expanded={open}
        onPress={() => setOpen(!open)}
        style={styles.line}
      >
        <Icon name="archive" size={18} color={HUES.darkAmber} />
        <Text
          weight="bold"
          size={15}
          style={styles.name}
        >{`الشهور المؤرشفة (${months.length})`}</Text>
        <Icon name={open ? 'chevron-up' : 'chevron-down'} color="mutedForeground" />
      </Pressable>
      {(open ? months : []).map((month) => (
        <Pressable
          key={month}
          accessibilityRole="button"
          onPress={() => onSelect(month)}
          style={[styles.line, styles.amber]}
        >
          <Icon name="archive" size={16} color={HUES.darkAmber} />
          <Text weight="semibold" color={HUES.darkAmber} style={styles.name}>
            {monthLabel(month)}
          </Text>
          <Icon name="chevron-left" color={HUES.darkAmber} />
        </Pressable>
      ))}
    </Card>
  )
}

/**
 * `amber` marks archived months in both the chips and the list. The selected chip goes without it,
 * which leaves its selected look unchanged.
 */
const styles = StyleSheet.create({
  months: { marginHorizontal: -16, marginVertical: -8 },
  amber: { borderColor: HUES.darkAmber, backgroundColor: HUES.paleAmber },
  archive: { gap: 6 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 10,
    borderRadius: Colors.radius,
  },
  name: { flex: 1 },
})
