import { apiGet, getSupportToken, isNetworkError } from './api'
import { deviceIsOffline } from './api/connection'
import { pagedSelect } from './tables'
import type { Option } from './labels'
import { leftToRight } from './text/left-to-right'
import {
  isOnServer,
  type UnseenWrite,
  useRecord,
  type Waiting,
  WEEK,
  withWaitingWrite,
} from './records'
import { useAuth } from './session'
import { SUBSCRIBERS_OWN, useFarmsSubscriber } from './subscribers-farm'
import { getSupabase } from './supabase'

/** What a field offers, to be spread into a `SelectField` or `SelectEntry`. */
export type Choices = {
  options: readonly Option[]
  loading?: boolean
  /** Why there are no options. */
  failure?: string | null
  /** Set when `options` isn't complete: searches for the others on the server. */
  find?: (search: string) => Promise<Option[]>
}

type Source<Row, Offered extends Option = Option> = {
  path: string
  /** Only records with one of these are offered. */
  statuses?: readonly string[]
  /**
   * Read first, except for subscribers' people and in support mode. The path is read only when this
   * gives no rows.
   */
  table?: () => Promise<Row[]>
  /** Read when the path fails; not in support mode, where it would return the operator's rows. */
  fallback?: () => Promise<Row[]>
  option: (row: Row) => Offered
  /** At most so many pages are read; `find` gets the rest. */
  pages: number
  enabled?: boolean
}

const PAGE_SIZE = '200'

const isOffered = <Row>({ statuses }: Source<Row>, row: Row) =>
  !statuses || statuses.includes((row as { status: string }).status)

async function readPage<Row>(source: Source<Row>, query: Record<string, string>) {
  const { path, statuses = [] } = source
  const status = statuses.length === 1 && { status: statuses[0]! }
  const { data = [], hasMore = false } = await apiGet<{ data?: Row[]; hasMore?: boolean }>(
    `${path}?${new URLSearchParams({ ...status, ...query, limit: PAGE_SIZE })}`,
  )
  return { data: data.filter((row) => isOffered(source, row)), hasMore }
}

async function readPages<Row, Offered extends Option>(source: Source<Row, Offered>) {
  const options: Offered[] = []
  for (let page = 0; page < source.pages; page++) {
    const { data, hasMore } = await readPage(source, { page: String(page) })
    options.push(...data.map(source.option))
    if (!hasMore) return { options, isWhole: true }
  }
  return { options, isWhole: false }
}

/** A list of choices is there without a connection too, when it was read in the last week. */
function useKeptList<T>(
  name: string,
  read: (isSubscriber: boolean) => Promise<T>,
  applyWrite: (list: T, write: UnseenWrite) => T,
  enabled = true,
) {
  const { profile } = useAuth()
  const inSubscribersFarm = !!useFarmsSubscriber()
  const { data, loading, error } = useRecord({
    key: ['choices', name],
    read: () => read(!!profile?.subscription_id),
    enabled: enabled && profile !== null && !inSubscribersFarm,
    offlineCopy: { key: `choices:${name}`, seconds: WEEK },
    applyWrite,
  })
  if (inSubscribersFarm) return { data: undefined, loading: false, failure: SUBSCRIBERS_OWN }
  return { data, loading: loading || profile === null, failure: error }
}

/** A record is offered once the server has given it its id, and no longer once it is archived. */
function withOwnChoice<Row, Offered extends Option>(
  source: Source<Row, Offered>,
  options: Offered[],
  write: UnseenWrite,
) {
  const { path, option } = source
  const stored = write.answer as (Row & Record<string, unknown>) | undefined
  const id = write.path === path ? stored?.id : write.path.replace(`${path}/`, '')
  const others = () => options.filter(({ value }) => value !== id)
  if (write.method === 'DELETE' && write.path === `${path}/${id}`) return others()
  if (!id || stored?.id !== id) return options
  if (!isOffered(source, stored)) return others()
  return others().length < options.length
    ? options.map((offered) => (offered.value === id ? option(stored) : offered))
    : [option(stored), ...options]
}

const noRowsIfAnswered = (error: unknown): never[] => {
  if (isNetworkError(error)) throw error
  return []
}

function useChoices<Row, Offered extends Option = Option>(
  source: Source<Row, Offered>,
): Omit<Choices, 'options'> & { options: readonly Offered[] } {
  const { table, fallback } = source
  const whole = (rows: Row[]) => ({ options: rows.map(source.option), isWhole: true })
  const { data, ...state } = useKeptList(
    [source.path, ...(source.statuses ?? [])].join(' '),
    async (isSubscriber) => {
      const rows = table && !isSubscriber ? await table().catch(noRowsIfAnswered) : []
      if (rows.length > 0) return whole(rows)
      return readPages(source).catch(async (error) => {
        if (!fallback || getSupportToken() || (await deviceIsOffline())) throw error
        return whole(await fallback())
      })
    },
    (list, write) => ({ ...list, options: withOwnChoice(source, list.options, write) }),
    source.enabled,
  )
  const find = async (search: string) =>
    (await readPage(source, { page: '0', search })).data.map(source.option)
  return { ...state, options: data?.options ?? [], find: data && !data.isWhole ? find : undefined }
}

const unarchivedRows = (table: string, columns: string) =>
  getSupabase().from(table).select<string, never>(columns).is('archived_at', null)

type Person = { id: string; full_name: string; role_title?: string | null }

const personOption = ({ id, full_name, role_title }: Person): Option => ({
  value: id,
  label: full_name,
  detail: role_title,
})

export const CUSTOMER_KIND_LABELS: Record<string, string> = {
  customer: 'عميل',
  investor: 'مستثمر',
  subscriber: 'مشترك',
}

type Customer = { id: string; full_name: string; type: string; phone: string | null }

/** Customers, investors and subscribers, each with their kind and telephone number. */
export const useCustomerChoices = () =>
  useChoices<Customer>({
    path: '/customers',
    table: () =>
      pagedSelect(() =>
        unarchivedRows('customers', 'id, full_name, type, phone').order('full_name'),
      ),
    option: ({ id, full_name, type, phone }) => ({
      value: id,
      label: full_name,
      detail: [CUSTOMER_KIND_LABELS[type], phone && leftToRight(phone)].filter(Boolean).join(' · '),
    }),
    pages: 5,
  })

/** The active employees with their job titles; the values are ids of their records, not logins. */
export const useEmployeeChoices = ({ onLeaveToo = false, enabled = true } = {}) => {
  const statuses = onLeaveToo ? ['active', 'on_leave'] : ['active']
  return useChoices<Person>({
    path: '/employees',
    statuses,
    enabled,
    table: () =>
      pagedSelect(() =>
        unarchivedRows('permanent_employees', 'id, full_name, role_title')
          .in('status', statuses)
          .order('full_name'),
      ),
    option: personOption,
    pages: 5,
  })
}

type Farm = {
  id: string
  name: string
  city?: string | null
  owner_name?: string | null
  currency?: string | null
}

type FarmChoice = Option & { owner?: string | null; currency?: string | null }

export const useFarmChoices = () =>
  useChoices<Farm, FarmChoice>({
    path: '/farms',
    fallback: () =>
      pagedSelect(() => unarchivedRows('farms', 'id, name, city, owner_name').order('name')),
    option: ({ id, name, city, owner_name: owner, currency }) => ({
      value: id,
      label: name,
      detail: [owner, city].filter(Boolean).join(' · '),
      owner,
      currency,
    }),
    pages: 1,
  })

type Branch = { id: string; name: string; code: string; status: string }

/** The active branches with their codes; none in support mode: the table is the operator's. */
export function useBranchChoices({ inactiveToo = false } = {}): Choices {
  const { data = [], ...state } = useKeptList<Waiting<Branch>[]>(
    'branches',
    async () =>
      getSupportToken()
        ? []
        : pagedSelect<Branch>(() =>
            unarchivedRows('branches', 'id, name, code, status').order('name'),
          ),
    withWaitingWrite({ path: '/branches', fallbacks: {} }),
  )
  const offered = data.filter(
    (branch) => isOnServer(branch) && (inactiveToo || branch.status === 'active'),
  )
  return {
    ...state,
    options: offered.map(({ id, name, code }) => ({ value: id, label: name, detail: code })),
  }
}
