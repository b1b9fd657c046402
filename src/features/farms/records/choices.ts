/*
 * Supplies the customers, engineers and branches that a form offers, as options with an id and a
 * name. Each hook passes its reader to `useChoices`, which waits for the profile, tells the reader
 * whether the user belongs to a subscriber, and keeps a copy for offline use. People come from the
 * API or from Supabase accordingly.
 */
import { apiGet } from '@/lib/api'
import { pagedSelect } from '@/lib/fetch'
import { useRecord } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import type { Option } from '@/ui/option-sheet'

type Person = { id: string; full_name: string }

const toOption = ({ id, full_name }: Person): Option => ({ value: id, label: full_name })

/** A subscriber company's people come from the server, the company's own from its tables. */
const readCustomers = (isSubscriber: boolean) =>
  isSubscriber
    ? readPeople('/customers?limit=200')
    : pagedSelect<Person>(() =>
        getSupabase()
          .from('customers')
          .select('id, full_name')
          .is('archived_at', null)
          .order('full_name'),
      )

/**
 * Besides archived people, the table query leaves out employees who aren't active, which the one
 * for customers doesn't check.
 */
const readEmployees = (isSubscriber: boolean) =>
  isSubscriber
    ? readPeople('/employees?limit=200')
    : pagedSelect<Person>(() =>
        getSupabase()
          .from('permanent_employees')
          .select('id, full_name')
          .is('archived_at', null)
          .eq('status', 'active')
          .order('full_name'),
      )

/**
 * An answer without `data` counts as an empty list.
 */
const readPeople = async (path: string) => (await apiGet<{ data?: Person[] }>(path)).data ?? []

/**
 * Takes no notice of the subscriber flag: branches come from the table for everybody.
 */
async function readBranches() {
  const branches = await pagedSelect<{ id: string; name: string }>(() =>
    getSupabase()
      .from('branches')
      .select('id, name')
      .is('archived_at', null)
      .eq('status', 'active')
      .order('name'),
  )
  return branches.map(({ id, name }) => ({ value: id, label: name }))
}

/** What a form offers to choose from, also without a connection when it was read before. */
function useChoices(kind: string, read: (isSubscriber: boolean) => Promise<Option[]>) {
  // The profile decides which source is read, so nothing is read while it is null.
  const { profile } = useAuth()
  const { data, loading } = useRecord({
    key: ['choices', kind],
    read: () => read(!!profile?.subscription_id),
    enabled: profile !== null,
    offlineCopy: { key: `choices_${kind}`, seconds: 7 * 86_400 },
  })
  // A read that is still waiting for the profile counts as loading, so a form can tell an empty
  // list from one that hasn't come yet.
  return { options: data ?? [], loading: loading || profile === null }
}

/** Everybody who may own a farm. */
export const useCustomerChoices = () =>
  useChoices('customers', async (isSubscriber) => (await readCustomers(isSubscriber)).map(toOption))

/** Everybody who may be a farm's responsible engineer. */
export const useEngineerChoices = () =>
  useChoices('engineers', async (isSubscriber) => (await readEmployees(isSubscriber)).map(toOption))

export const useBranchChoices = () => useChoices('branches', readBranches)
