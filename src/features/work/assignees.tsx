import { useWatch } from 'react-hook-form'
import { pagedSelect } from '@/lib/tables'
import {
  isOnServer,
  type UnseenWrite,
  useRecord,
  type Waiting,
  WEEK,
  withWaitingWrite,
} from '@/lib/records'
import { SUBSCRIBERS_OWN, useFarmsSubscriber } from '@/lib/subscribers-farm'
import { getSupabase } from '@/lib/supabase'
import { useSupportMode } from '@/lib/support-mode'
import { entriesOf } from '@/ui/forms/entries'

export type Assignee = {
  id: string
  /** The login account. Work is assigned to it, or without one to the record's `id`. */
  user_id: string | null
  full_name: string
  role_title?: string | null
  status?: string
  archived_at?: string | null
}

export const isAssignedTo = (work: Assigned, { id, user_id }: Assignee) =>
  !!work.assigned_to && (work.assigned_to === id || work.assigned_to === user_id)

type Assigned = { assigned_to?: string | null; assigned_name?: string | null }

const withEmployeeWrite = withWaitingWrite<Assignee>({ path: '/employees', fallbacks: {} })

/** Archived employees stay in the list, because their work still shows their names. */
function withOwnWrite(people: Waiting<Assignee>[], write: UnseenWrite) {
  if (write.method !== 'DELETE') return withEmployeeWrite(people, write)
  const body = { archived_at: new Date(write.queuedAt).toISOString() }
  return withEmployeeWrite(people, { ...write, method: 'PATCH', body })
}

/** `current` are the employees who can be given work; `nameOf` also finds former ones. */
export function useAssignees(enabled = true) {
  const { isSupportMode } = useSupportMode()
  const inSubscribersFarm = !!useFarmsSubscriber()
  const { data, loading, error } = useRecord<Waiting<Assignee>[]>({
    key: ['assignees'],
    read: () =>
      pagedSelect<Assignee>(() =>
        getSupabase()
          .from('permanent_employees')
          .select('id, full_name, role_title, user_id, status, archived_at')
          .order('full_name'),
      ),
    enabled: enabled && !isSupportMode && !inSubscribersFarm,
    offlineCopy: { key: 'choices:assignees', seconds: WEEK },
    applyWrite: withOwnWrite,
  })
  const everybody = (!inSubscribersFarm && data) || []
  return {
    current: everybody.filter(
      (person) => !person.archived_at && person.status !== 'terminated' && isOnServer(person),
    ),
    loading,
    failure: inSubscribersFarm ? SUBSCRIBERS_OWN : error,
    nameOf: (work: Assigned) =>
      work.assigned_to &&
      (everybody.find((person) => isAssignedTo(work, person))?.full_name ?? work.assigned_name),
  }
}

const { SelectEntry } = entriesOf<{ assigned_to: string }>()

type AssigneeEntryProps = {
  label: string
  placeholder: string
  title?: string
  /** A second line for the choice of nobody. */
  noneDetail?: string
  /** The name that came with the record, for an assignee who is no employee. */
  storedName?: string | null
  /** A login account that is not offered. */
  except?: string
}

/** The field `assigned_to` of a form. It also names an assignee who can't be chosen. */
export function AssigneeEntry({ storedName, except, ...words }: AssigneeEntryProps) {
  const { current, nameOf, loading, failure } = useAssignees()
  const value: string = useWatch({ name: 'assigned_to' })
  const name = nameOf({ assigned_to: value, assigned_name: storedName })
  return (
    <SelectEntry
      name="assigned_to"
      title="اختر الموظف"
      none="بدون تعيين"
      {...words}
      loading={loading}
      failure={failure}
      current={{ value, label: name || 'موظف' }}
      options={current
        .filter(({ user_id }) => user_id !== except)
        .map(({ id, user_id, full_name, role_title }) => ({
          value: user_id ?? id,
          label: full_name,
          detail: role_title || 'موظف',
        }))}
    />
  )
}
