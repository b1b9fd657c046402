/*
 * Keeps one JSON record about the setup of notices in the key-value store. An update reads the
 * record, lays the change over it and writes the whole back with a new time.
 */
import { keyValue } from '@/platform/key-value'

type PushDiagnostics = {
  permissionStatus: string | null
  channelsReady: boolean
  lastError: string | null
  lastShortCircuitReason: string | null
  lastUpdatedAt: string
  projectId: string | null
  deviceId: string | null
  pushToken: string | null
  lastSuccessAt: string | null
}

const KEY = 'tarvio_push_diag_v1'

const defaults: PushDiagnostics = {
  permissionStatus: null,
  channelsReady: false,
  lastError: null,
  lastShortCircuitReason: null,
  lastUpdatedAt: new Date(0).toISOString(),
  projectId: null,
  deviceId: null,
  pushToken: null,
  lastSuccessAt: null,
}

/** The result of the last attempt to set up notices on this phone. */
export async function readPushDiagnostics(): Promise<PushDiagnostics> {
  try {
    // A field that the stored record lacks gets its default. Text that can't be parsed, or a
    // failed read, gives all the defaults.
    return { ...defaults, ...JSON.parse((await keyValue.getItem(KEY)) ?? '{}') }
  } catch {
    return defaults
  }
}

export async function updatePushDiagnostics(change: Partial<PushDiagnostics>): Promise<void> {
  const record = { ...(await readPushDiagnostics()), ...change }
  // `lastUpdatedAt` comes last, so it wins over one in `change`. A failed write is ignored.
  await keyValue
    .setItem(KEY, JSON.stringify({ ...record, lastUpdatedAt: new Date().toISOString() }))
    .catch(() => undefined)
}
