import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import * as sqlite from 'node-sqlite3-wasm'
import type * as Account from '@/lib/account'
import type * as Api from '@/lib/api'
import type * as OwnWrites from '@/lib/offline/own-writes'
import type * as Reopeners from '@/lib/offline/reopeners'
import type * as Replay from '@/lib/offline/replay'
import type * as Store from '@/lib/offline/store'
import type * as Answers from '@/lib/records/read-answer'
import type * as Uploads from '@/lib/uploads'
import { phoneMemory } from '../phone/phone-memory'
import type * as Database from '../phone/platform/database'
import type * as Network from '../phone/platform/network'

type Session = { access_token: string; expires_at: number; user: { id: string } }
type Listener = (event: string, session: Session | null) => void

/** The app's core, as one start of the app loads it. */
type Core = {
  account: typeof Account
  api: typeof Api
  reopeners: typeof Reopeners
  ownWrites: typeof OwnWrites
  replay: typeof Replay
  store: typeof Store
  uploads: typeof Uploads
  answers: typeof Answers
  network: typeof Network
  database: typeof Database
}

export type Fetch = (url: URL, init: RequestInit) => Promise<Response>

const fetchOfPhone = new Map<string, Fetch>()
let tokens = 0

const newSession = (account: string): Session => ({
  access_token: `token:${account}:${++tokens}`,
  expires_at: 0,
  user: { id: account },
})

/**
 * A phone with files of its own, on which the core of the app runs. Its requests go to `network`. Its
 * sessions are faked, because the core reads from them only who is signed in.
 */
export function makePhone(name: string, network: Fetch) {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), `${name}-`))
  let session: Session | null = null
  let listeners: Listener[] = []
  let isConnected = true
  let starts = 0

  // Each start has a port of its own, so that requests of an app that was ended get no answer.
  fetchOfPhone.set(name, (url, init) =>
    !url.port || Number(url.port) === starts ? network(url, init) : new Promise(() => {}),
  )
  globalThis.fetch = ((address: string, init: RequestInit = {}) => {
    const url = new URL(address)
    return fetchOfPhone.get(url.hostname)!(url, init)
  }) as typeof fetch

  const change = (event: string, next: Session | null) => {
    session = next
    listeners.forEach((listener) => listener(event, next))
    phone.core.account.setCurrentUser(next?.user.id ?? null)
  }

  const auth = {
    onAuthStateChange: (listener: Listener) => void listeners.push(listener),
    getSession: async () => ({ data: { session } }),
    refreshSession: async () => {
      if (phone.hasSessionEnded) return { data: { session: null }, error: null }
      if (!phone.canRenew) {
        return { data: { session: null }, error: { name: 'AuthRetryableFetchError' } }
      }
      if (session) change('TOKEN_REFRESHED', newSession(session.user.id))
      return { data: { session }, error: null }
    },
  }

  let tables: SupabaseClient | undefined
  const getSupabase = () => ({
    auth,
    from(table: string) {
      tables ??= createClient(`http://${name}`, 'anonymous', {
        accessToken: async () => session?.access_token ?? null,
      })
      return tables.from(table)
    },
  })

  const load = () => {
    const host = `http://${name}:${(starts += 1)}`
    phoneMemory('databases', () => ({ folder, isFull: false })).folder = folder
    jest.doMock('@/lib/settings', () => ({
      settings: { apiUrl: `${host}/api`, uploadUrl: `${host}/_api` },
    }))
    jest.doMock('@/lib/supabase', () => ({ getSupabase }))
    jest.doMock('node-sqlite3-wasm', () => sqlite)
    jest.doMock('@/lib/log', () => ({ dlog() {}, callStackExcerpt: () => '' }))
    let core!: Core
    jest.isolateModules(() => {
      core = {
        account: jest.requireActual('@/lib/account'),
        api: jest.requireActual('@/lib/api'),
        reopeners: jest.requireActual('@/lib/offline/reopeners'),
        ownWrites: jest.requireActual('@/lib/offline/own-writes'),
        replay: jest.requireActual('@/lib/offline/replay'),
        store: jest.requireActual('@/lib/offline/store'),
        answers: jest.requireActual('@/lib/records/read-answer'),
        uploads: jest.requireActual('@/lib/uploads'),
        network: jest.requireActual('@/platform/network'),
        database: jest.requireActual('@/platform/database'),
      }
    })
    return core
  }

  const phone = {
    name,
    folder,
    core: load(),
    token: () => session?.access_token,
    /** Whether the server answers when a new token is needed. */
    canRenew: true,
    /** Whether a new token is refused for good, until the person signs in again. */
    hasSessionEnded: false,
    signIn: (account: string) => change('SIGNED_IN', newSession(account)),
    signOut() {
      phone.core.api.invalidateTokenCache({ source: 'user_action', reason: 'test' })
      phone.core.api.setSupportToken(null)
      change('SIGNED_OUT', null)
    },
    setConnected(connected: boolean) {
      isConnected = connected
      phone.core.network.setNetwork({ connected, reachable: connected })
    },
    start() {
      phone.setConnected(isConnected)
      phone.core.replay.startOfflineSync()
      change('INITIAL_SESSION', session)
    },
    /** Ends the app as the system does, between any two steps. */
    stop() {
      phone.core.database.stopDatabases()
      phone.core.replay.stopOfflineSync()
      listeners = []
    },
    /** Starts the app anew on the same files, with the same person signed in. */
    restart() {
      phone.stop()
      phone.core = load()
      phone.start()
    },
    /** Ends the app for good and deletes its files. */
    dispose() {
      phone.stop()
      fs.rmSync(folder, { recursive: true })
    },
  }
  phone.start()
  return phone
}

export type Phone = ReturnType<typeof makePhone>
