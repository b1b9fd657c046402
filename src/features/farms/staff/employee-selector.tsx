/*
 * Offers the employees who can be assigned to a farm, with role chips and a search field above
 * them. The sheet owns the role, the search text and the choice, while `Candidates` loads the
 * people for the settled search text and reports a press back through `onChoose`. A press assigns
 * at once with the role selected at that moment, so the role has to be picked first. The sheet
 * closes itself after a success and cannot be closed while the request runs.
 */
import { useState } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { FARM_EMPLOYEE_ROLE_OPTIONS } from '@/features/farm-records'
import { wantedText } from '@/lib/text/search'
import { useDebounced } from '@/lib/async/use-debounced'
import { Colors } from '@/ui/colors'
import { reportFailure } from '@/ui/sheets/dialogs'
import { EmptyState } from '@/ui/states/empty-state'
import { ErrorState } from '@/ui/states/error-state'
import { FilterChip } from '@/ui/lists/filter-chip'
import { Icon } from '@/ui/icon'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { SearchBar } from '@/ui/fields/search-bar'
import { Text } from '@/ui/text'
import { EmployeeRow } from './employee-row'
import {
  type AssignmentCandidate,
  useAssignEmployee,
  useAssignmentCandidates,
} from './farm-employees'

type EmployeeSelectorProps = {
  farmId: string
  hasBranch: boolean
  /**
   * Employee ids, not assignment ids.
   */
  assignedIds: string[]
  /** What to say when nobody can be chosen, whatever the reason. */
  nobodyFree?: string
  onClose: () => void
}

/** Assigns a further employee to a farm; mounted only while it is open. */
export function EmployeeSelector({
  farmId,
  hasBranch,
  assignedIds,
  nobodyFree,
  onClose,
}: EmployeeSelectorProps) {
  // Has to be one of the values in `FARM_EMPLOYEE_ROLE_OPTIONS`, or the sheet would open with no
  // chip selected.
  const [role, setRole] = useState('task_executor')
  const [search, setSearch] = useState('')
  const assignment = useAssignEmployee(farmId)
  // Stays set after a failed run. That does no harm, since it is passed down only while
  // `assignment.running` holds, and the rows become pressable again as soon as the run ends.
  const [chosenId, setChosenId] = useState<string | null>(null)

  const assign = async (candidate: AssignmentCandidate) => {
    setChosenId(candidate.id)
    // After a failure the sheet stays open with its role and search text, so the person can try
    // again or choose somebody else.
    if (await reportFailure(assignment.run({ candidate, role }), 'فشل إسناد الموظف')) onClose()
  }

  // `useDebounced` is a hook called inside this JSX, which works only because every render gets
  // here. An early return above, or rendering `Candidates` on a condition, would change the order
  // of hooks.
  return (
    <PageSheet
      visible
      onClose={onClose}
      canClose={!assignment.running}
      tone="primary"
      title="إسناد موظف للمزرعة"
    >
      <View style={styles.head}>
        <Text weight="semibold">نوع الارتباط بالمزرعة</Text>
        <View style={styles.roles}>
          {FARM_EMPLOYEE_ROLE_OPTIONS.map(({ value, label }) => (
            <FilterChip
              key={value}
              label={label}
              accent="primary"
              selected={value === role}
              onPress={() => setRole(value)}
            />
          ))}
        </View>
        <SearchBar value={search} onChangeText={setSearch} placeholder="بحث بالاسم أو الكود..." />
      </View>
      <Candidates
        farmId={farmId}
        hasBranch={hasBranch}
        assignedIds={assignedIds}
        nobodyFree={nobodyFree}
        search={useDebounced(wantedText(search))}
        chosenId={assignment.running ? chosenId : null}
        onChoose={assign}
      />
    </PageSheet>
  )
}

type CandidatesProps = Omit<EmployeeSelectorProps, 'onClose'> & {
  search: string
  /** The employee who is being assigned. Until that is done, nobody else can be chosen. */
  chosenId: string | null
  onChoose: (candidate: AssignmentCandidate) => void
}

function Candidates({
  farmId,
  hasBranch,
  assignedIds,
  nobodyFree,
  search,
  chosenId,
  onChoose,
}: CandidatesProps) {
  const { data: candidates, error, refresh } = useAssignmentCandidates(farmId, search)
  // As in the staff section, an error takes the place of the list only when there are no
  // candidates to show.
  if (!candidates) {
    return error ? (
      <ErrorState title="خطأ في تحميل الموظفين" description={error} onRetry={refresh} />
    ) : (
      <LoadingSpinner message="جار التحميل..." />
    )
  }

  // Leaves out people whom the staff list already holds, even if the candidates were read before
  // they were assigned: with candidates e1 and e2 and e1 assigned, only e2 remains.
  const free = candidates.filter((candidate) => !assignedIds.includes(candidate.id))
  if (free.length === 0) {
    // A `nobodyFree` text from the page wins in both cases, whether the answer was empty or
    // everybody in it is assigned already.
    return candidates.length === 0 && !nobodyFree ? (
      <EmptyState
        icon="users"
        title="لا يوجد موظفون نشطاء"
        description={
          hasBranch
            ? 'لا يوجد موظفون نشطاء في فرع هذه المزرعة'
            : 'لا يوجد موظفون نشطاء في النظام حالياً'
        }
      />
    ) : (
      <EmptyState
        icon="users"
        title="لا يوجد موظفون متاحون"
        description={nobodyFree ?? 'جميع الموظفين النشطاء معينون بالفعل أو لا يوجد نتائج للبحث'}
      />
    )
  }

  // `chosenId` is null between runs; during one it disables every row, and the row it names shows
  // a spinner in place of the plus.
  return free.map((candidate) => (
    <Pressable
      key={candidate.id}
      accessibilityRole="button"
      accessibilityLabel={`إسناد ${candidate.full_name}`}
      disabled={chosenId !== null}
      onPress={() => onChoose(candidate)}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <EmployeeRow
        name={candidate.full_name || '—'}
        details={[candidate.role_title || '—', candidate.employee_code || '—']}
      >
        {candidate.id === chosenId ? (
          <ActivityIndicator size="small" color={Colors.light.primary} />
        ) : (
          <Icon name="plus-circle" color="primary" />
        )}
      </EmployeeRow>
    </Pressable>
  ))
}

const styles = StyleSheet.create({
  head: { gap: 8, paddingBottom: 8 },
  roles: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  pressed: { opacity: 0.6 },
})
