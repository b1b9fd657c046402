/*
 * Reads, searches and changes subscriber companies under `/subscriptions`. `subscriberKind` feeds
 * the list, page by page or through a search over the accounts it has gathered, while
 * `useSubscription` reads one account afresh. Both pass writes they have not yet seen through
 * `afterWrite`, which recognises them by path, so the paths in `useSubscriptionWrites` and those
 * checks must change together. A support session is asked for here too, but entering it is left to
 * the caller.
 */
import { apiDelete, apiGet, apiPatch, apiPost } from '@/lib/api'
import { leftToRight } from '@/lib/text/left-to-right'
import { matchesSearch } from '@/lib/text/search'
import {
  createdRow,
  readRows,
  type RecordKind,
  useRecord,
  useWrite,
  type UnseenWrite,
} from '@/lib/records'
import type { SupportSession } from '@/lib/support-mode'

export type LinkedLogin = {
  full_name: string | null
  email: string
  role: string
  is_active: boolean
}

/** A subscriber company, whose login is `linked_user_info`. */
export type SubscriberAccount = {
  id: string
  customer_id?: string | null
  customer_info?: Record<'full_name' | 'phone' | 'customer_code', string | null> | null
  linked_user_id: string | null
  linked_user_info?: LinkedLogin | null
  notes: string | null
  deletion_requested_at: string | null
}

type Answer = { data: SubscriberAccount }

export const SUBSCRIBER_LOGIN_ROLE = 'farm_manager'

/**
 * An id that begins with `3f2a9c1b` is shown as `#3F2A9C1B`. It is a short form for reading, and
 * requests need the full id.
 */
export const subscriberNumber = ({ id }: SubscriberAccount) =>
  leftToRight(`#${id.slice(0, 8).toUpperCase()}`)

const PATH = '/subscriptions'
const PAGE_SIZE = 50

export const subscriberPath = (id: string) => `${PATH}/${id}`

/** Applies a write that was booked after the account was read. */
function afterWrite(account: SubscriberAccount, { path, body, answer }: UnseenWrite) {
  const own = subscriberPath(account.id)
  const { linked_user_info: login } = account
  // The body of this write holds only the changed fields, so it is laid over the login. Without a
  // login there is nothing to lay it over.
  if (login && path === `${own}/account`)
    return { ...account, linked_user_info: { ...login, ...(body as Partial<LinkedLogin>) } }
  // A change to the account or its restoration is taken from the server's answer, not from what
  // was sent. While there is no answer with `data`, the account stays as it was; fields that the
  // answer leaves out keep their old value.
  const answered = [own, `${own}/restore`].includes(path) && (answer as Answer | undefined)?.data
  return answered ? { ...account, ...answered } : account
}

/** The server counts these pages from 1, and doesn't say whether there is another. */
async function readAccounts(page: number) {
  const query = { page: String(page + 1), page_size: String(PAGE_SIZE) }
  const { rows } = await readRows<SubscriberAccount>(`${PATH}?${new URLSearchParams(query)}`)
  // A full page may be the last one: with exactly 50 accounts, a second and empty page is read
  // before the list ends.
  return { rows, hasMore: rows.length >= PAGE_SIZE }
}

const textsOf = (account: SubscriberAccount) => {
  const { id, notes, linked_user_info: login, customer_info: customer } = account
  return [id, notes, login?.full_name, login?.email, customer?.full_name, customer?.phone]
}

/** Searches all accounts on the phone, because servers differ in the fields that they search. */
async function findAccounts(search: string) {
  // Keyed by id, so an account that appears on two pages is found once.
  const accounts = new Map<string, SubscriberAccount>()
  for (let page = 0, hasMore = true; hasMore; page++) {
    // If a server sends the same 60 accounts for each page, the map grows from 0 to 60 and then
    // stays at 60, which ends the loop after the second read.
    const read = await readAccounts(page)
    const known = accounts.size
    for (const account of read.rows) accounts.set(account.id, account)
    // A server without pages sends the same accounts again.
    hasMore = read.hasMore && accounts.size > known
  }
  const found = [...accounts.values()].filter((account) =>
    matchesSearch(search, ...textsOf(account)),
  )
  return { rows: found, hasMore: false }
}

export const subscriberKind: RecordKind<SubscriberAccount> = {
  path: PATH,
  fallbacks: { read: 'فشل تحميل الاشتراكات' },
  // A search ignores `page`, because `findAccounts` goes through the pages itself and returns its
  // finds as one.
  readPage: (page, { search }) => (search ? findAccounts(search) : readAccounts(page)),
  applyWriteFor:
    ({ search }) =>
    (accounts, write) => {
      if (!write.path.startsWith(PATH)) return accounts
      // Only a write to the bare path with an account in its answer counts as a new account.
      // Changes to one account have its id in their path.
      const stored = write.path === PATH && (write.answer as Answer | undefined)?.data
      // During a search, a new account shows only after the server is read again.
      if (stored && !search) return [...createdRow(accounts, write, {}, { stored }), ...accounts]
      // The method must be checked as well as the path, because saving notes or linking a login
      // uses the same path as the deletion.
      return accounts
        .filter(({ id }) => write.method !== 'DELETE' || write.path !== subscriberPath(id))
        .map((account) => afterWrite(account, write))
    },
}

/** The account as the server has it now; until that is read, as it was `listed`. */
export function useSubscription(listed: SubscriberAccount) {
  const { data, applyWritesTo } = useRecord({
    key: ['subscription', listed.id],
    read: async () => (await apiGet<Answer>(subscriberPath(listed.id))).data,
    applyWrite: afterWrite,
  })
  // Unseen writes are applied to the listed row as well, so a change just saved shows before the
  // first read is done.
  return data ?? applyWritesTo(listed)
}

/** Nothing here waits on the phone, because a deletion sent hours later would destroy a company. */
const noQueue = { queue: false } as const

/**
 * The `new_user_` fields belong to the flow `create_new_account`. They are optional because
 * `no_account` is sent without them.
 */
type NewAccount = {
  customer_id?: string
  notes?: string
  flow: 'create_new_account' | 'no_account'
} & Partial<Record<`new_user_${'email' | 'password' | 'full_name' | 'role'}`, string>>

export const useCreateSubscription = () =>
  useWrite((account: NewAccount) => apiPost<Answer>(PATH, account, noQueue), {
    fallback: 'فشل إنشاء الاشتراك، يرجى المحاولة مجدداً',
  }).run

const NO_ENTRY = 'فشل الدخول لحساب المشترك'

async function askForSupportSession(subscriptionId: string): Promise<SupportSession> {
  const { token, target_user } = await apiPost<{
    token?: string
    target_user?: SupportSession['targetUser']
  }>(`${subscriberPath(subscriptionId)}/support-token`, {}, noQueue)
  // An answer without a token or a user counts as a failure, so the caller gets a whole session or
  // an error.
  if (!token || !target_user) throw new Error(NO_ENTRY)
  return { subscriptionId, targetUser: target_user, supportToken: token }
}

export function useSubscriptionWrites(id: string) {
  const path = subscriberPath(id)
  return {
    saveNotes: useWrite((notes: string | null) => apiPatch(path, { notes }, noQueue)),
    link: useWrite((linked_user_id: string | null) => apiPatch(path, { linked_user_id }, noQueue)),
    updateAccount: useWrite((changes: { email?: string; full_name?: string }) =>
      apiPatch(`${path}/account`, changes, noQueue),
    ),
    resetPassword: useWrite(
      (new_password: string) => apiPost(`${path}/reset-password`, { new_password }, noQueue),
      { quiet: true },
    ),
    remove: useWrite(() => apiDelete(path, undefined, noQueue)),
    restore: useWrite(() => apiPost(`${path}/restore`, {}, noQueue)),
    startSupport: useWrite(() => askForSupportSession(id), { quiet: true, fallback: NO_ENTRY }),
  }
}
