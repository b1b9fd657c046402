import { cleanText, cleanValue } from './clean'
import { createKeptList } from './kept-list'
import { enqueueRemoteLog, REMOTE_PLATFORM } from './remote-log'

export type DiagnosticLogEntry = { ts: string; tag: string; data?: string }

const SAVE_DELAY_MS = 600

/** Four groups of eight hexadecimal digits, made once for each launch. */
function generateSessionId() {
  const group = () =>
    Math.floor(Math.random() * 0xffffffff)
      .toString(16)
      .padStart(8, '0')
  return [group(), group(), group(), group()].join('-')
}

export const SESSION_ID = generateSessionId()

const ring = createKeptList<DiagnosticLogEntry>('tarvio_diagnostic_v1', 200)
let saveTimer: ReturnType<typeof setTimeout> | null = null

const context = {
  user_id: null as string | null,
  role: null as string | null,
  app_version: null as string | null,
}

/** Sets for whom the next events are logged. Without a version the earlier one stays. */
export function setLogContext(userId: string | null, role: string | null, appVersion?: string) {
  context.user_id = userId
  context.role = role
  if (appVersion) context.app_version = appVersion
}

/** What JSON keeps of the data, without secrets; undefined when that is nothing. */
function withoutSecrets(data: unknown): unknown {
  try {
    const json = JSON.stringify(data)
    return json === undefined ? undefined : cleanValue(JSON.parse(json))
  } catch {
    return '[no JSON]'
  }
}

/** Logs an event on the phone and for the company. It never fails, and its caller never waits. */
export function dlog(tag: string, data?: unknown): void {
  const ts = new Date().toISOString()
  const event = cleanText(tag)
  const value = withoutSecrets(data)

  ring.add({ ts, tag: event, ...(value !== undefined && { data: JSON.stringify(value) }) })
  saveTimer ??= setTimeout(() => {
    saveTimer = null
    void ring.save()
  }, SAVE_DELAY_MS)

  enqueueRemoteLog({
    session_id: SESSION_ID,
    ...context,
    platform: REMOTE_PLATFORM,
    event,
    data: value ?? null,
    created_at: ts,
  })
}

/** The last 200 entries, oldest first, with those of earlier launches. */
export async function getLogs(): Promise<DiagnosticLogEntry[]> {
  await ring.ready
  return [...ring.entries()]
}

export const clearLogs = (): Promise<void> => ring.clear()
