import { type Query, QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { type ReactNode, useEffect } from 'react'
import { currentAccount, subscribeToAccount } from '../account'
import { subscribeToDataChanges } from '../async/data-changes'
import { extractError } from '../errors'

/** How long an answer counts as fresh when a further screen asks for the same record. */
const FRESH_MS = 30_000

function createRecordsClient() {
  return new QueryClient({
    defaultOptions: {
      queries: {
        // The REST client knows the connection and repeats by itself.
        networkMode: 'always',
        retry: false,
        staleTime: FRESH_MS,
        refetchOnWindowFocus: false,
        refetchOnReconnect: false,
      },
    },
  })
}

/**
 * Marks every record as changed: what is in view loads once more, the rest when it comes back into
 * view. A load that is running may have read the old state, so one more follows it.
 */
function reloadRecords(client: QueryClient) {
  const followUps = new Set<Query>()
  for (const query of client.getQueryCache().getAll()) {
    if (query.state.fetchStatus === 'fetching') followUps.add(query)
    else reload(client, query)
  }
  for (const query of followUps) {
    const next = () => reload(client, query)
    query.promise?.then(next, next)
  }
}

function reload(client: QueryClient, query: Query) {
  const filters = { queryKey: query.queryKey, exact: true }
  void client.invalidateQueries({ ...filters, refetchType: 'active' }, { cancelRefetch: false })
}

const otherReloads = new Set<() => Promise<unknown>>()

/** Adds to `reloadInView` what no record hook reads. Returns the removal. */
export function joinReloadInView(reload: () => Promise<unknown>) {
  otherReloads.add(reload)
  return () => void otherReloads.delete(reload)
}

/** Reloads everything in view, as when a list is pulled down. Returns the first failure. */
export async function reloadInView() {
  await Promise.all([
    recordsClient.invalidateQueries(),
    ...[...otherReloads].map((reload) => reload()),
  ])
  const failed = recordsClient
    .getQueryCache()
    .findAll({ type: 'active', predicate: ({ state }) => state.status === 'error' })
  return { error: failed[0] ? extractError(failed[0].state.error) : null }
}

/** Serves the record hooks below it, and forgets what was read when somebody signs out. */
export function RecordsProvider({ children }: { children: ReactNode }) {
  useEffect(() => {
    const stopReloading = subscribeToDataChanges(() => reloadRecords(recordsClient))
    const stopForgetting = subscribeToAccount(() => {
      if (!currentAccount()) recordsClient.clear()
    })
    return () => {
      stopReloading()
      stopForgetting()
      recordsClient.clear()
    }
  }, [])
  return <QueryClientProvider client={recordsClient}>{children}</QueryClientProvider>
}

const recordsClient = createRecordsClient()
