/*
 * Shows the staff of one farm and lets those who may manage it add or remove people. The list
 * comes from `useFarmEmployees`, and a removal goes through a confirmation before
 * `useRemoveEmployee` sends it. Adding is left to `EmployeeSelector`, which gets the ids of those
 * already assigned so that it can leave them out. Until a first list is there, the card holds only
 * its title with a spinner or an error.
 */
import { useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { FARM_EMPLOYEE_ROLE_LABELS } from '@/features/farm-records'
import { labelOf } from '@/lib/labels'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { EmptyState } from '@/ui/states/empty-state'
import { ErrorState } from '@/ui/states/error-state'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { Text } from '@/ui/text'
import { EmployeeRow } from './employee-row'
import { EmployeeSelector } from './employee-selector'
import { useFarmEmployees, useRemoveEmployee } from './farm-employees'

type AssignedEmployeesSectionProps = {
  farmId: string
  /**
   * Handed on to the selector, where it only chooses the wording for a farm with no active
   * employees to offer.
   */
  hasBranch: boolean
  /**
   * Governs the assign button and the end of each row; the list itself is shown either way.
   */
  canManage: boolean
  /** The page of a farm being established has texts of its own. */
  words?: { loading: string; nobodyAssigned: string; nobodyFree: string }
}

/**
 * Stands alone as plain text, or as the description under `words.nobodyAssigned` when the page
 * brings its own texts.
 */
const NOBODY_YET = 'لم يتم تعيين موظفين لهذه المزرعة بعد'

/** Who works on a farm, and in which role. */
export function AssignedEmployeesSection({
  farmId,
  hasBranch,
  canManage,
  words,
}: AssignedEmployeesSectionProps) {
  const { data: assignments, error, refresh } = useFarmEmployees(farmId)
  // Runs are asked for by assignment id, so only the row being removed swaps its bin for a spinner
  // and the other rows stay usable.
  const removal = useRemoveEmployee(farmId)
  // The selector is mounted only while this is true, so its role, search text and choice start
  // afresh at each opening.
  const [selecting, setSelecting] = useState(false)

  // The request is made inside the callback given to the dialog, not when the bin is pressed.
  const remove = (assignmentId: string) =>
    platformConfirm(
      'إزالة الموظف',
      'هل تريد إزالة هذا الموظف من المزرعة؟',
      () => reportFailure(removal.run(assignmentId), 'فشل إزالة الموظف'),
      'إزالة',
      true,
    )

  // Tests for the data before the error, so an error that comes while a list is at hand does not
  // replace that list. An empty array is truthy and goes on to the card below, where it gets the
  // text for a farm without staff.
  if (!assignments) {
    return (
      <Card style={styles.card}>
        <Text weight="bold" size={15} accessibilityRole="header">
          الموظفون المعينون
        </Text>
        {error ? (
          <ErrorState description={error} onRetry={refresh} />
        ) : (
          <LoadingSpinner message={words?.loading} size="small" fullScreen={false} />
        )}
      </Card>
    )
  }

  // Rows are keyed and removed by assignment `id`, but the selector gets each `employee_id`,
  // because it compares them with the ids of candidates. A row marked `waiting` has no bin.
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text weight="bold" size={15} accessibilityRole="header" style={styles.title}>
          {`الموظفون المعينون (${assignments.length})`}
        </Text>
        {canManage ? (
          <Button
            size="sm"
            label="إسناد موظف"
            icon={<Icon name="plus" size={16} color="primaryForeground" />}
            onPress={() => setSelecting(true)}
          />
        ) : null}
      </View>
      {assignments.length === 0 ? (
        words ? (
          <EmptyState icon="users" title={words.nobodyAssigned} description={NOBODY_YET} />
        ) : (
          <Text color="mutedForeground">{NOBODY_YET}</Text>
        )
      ) : null}
      {assignments.map(({ id, waiting, employee_name: name, ...employee }) => (
        <EmployeeRow
          key={id}
          name={name || '—'}
          details={[
            employee.role_title || '—',
            labelOf(FARM_EMPLOYEE_ROLE_LABELS, employee.role),
            employee.employee_code || '—',
          ]}
        >
          {canManage && removal.isRunning(id) ? (
            <ActivityIndicator size="small" color={Colors.light.destructive} />
          ) : null}
          {canManage && !waiting && !removal.isRunning(id) ? (
            <IconButton
              icon="trash-2"
              label={`إزالة ${name ?? 'الموظف'}`}
              color="destructive"
              onPress={() => remove(id)}
            />
          ) : null}
        </EmployeeRow>
      ))}
      {selecting ? (
        <EmployeeSelector
          farmId={farmId}
          hasBranch={hasBranch}
          nobodyFree={words?.nobodyFree}
          assignedIds={assignments.map((assignment) => assignment.employee_id)}
          onClose={() => setSelecting(false)}
        />
      ) : null}
    </Card>
  )
}

const styles = StyleSheet.create({
  card: { gap: 8 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { flexGrow: 1 },
})
