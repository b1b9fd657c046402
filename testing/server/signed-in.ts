import { createClient } from '@supabase/supabase-js'
import WebSocket from 'ws'
import { DEMO_PASSWORD } from '../../server/seed/demo-password'
import type { startLocalServer } from './local-server'

type Server = Awaited<ReturnType<typeof startLocalServer>>

/** One of the demonstration accounts at a local server: its project client, and the REST paths. */
export async function signedIn({ url, anonKey }: Server, account: string) {
  const client = createClient(url, anonKey, {
    auth: { persistSession: false, autoRefreshToken: false },
    // Node.js 20 has no web sockets of its own.
    realtime: { transport: WebSocket as never },
  })
  const { data, error } = await client.auth.signInWithPassword({
    email: `${account}@tarvio.test`,
    password: DEMO_PASSWORD,
  })
  if (error) throw error
  const token = data.session.access_token
  return {
    client,
    userId: data.user.id,
    token,
    ask: askWith(url, { Authorization: `Bearer ${token}` }),
  }
}

/** The header of a write that a phone entered at this time, and sends only now. */
export function keyEnteredAt(time: number | string) {
  const at = new Date(time).getTime().toString(16).padStart(12, '0')
  const random = String(Math.random()).slice(2, 14).padEnd(12, '0')
  return { 'Idempotency-Key': `${at.slice(0, 8)}-${at.slice(8)}-7000-8000-${random}` }
}

type Answer = { status: number; body: any }

/** Asks a REST path or the upload service. */
export function askWith(url: string, headers: Record<string, string>) {
  return async (method: string, path: string, body?: unknown, more = {}): Promise<Answer> => {
    const answer = await fetch(url + path, {
      method,
      headers: { 'Content-Type': 'application/json', ...headers, ...more },
      body: body === undefined ? undefined : JSON.stringify(body),
    })
    return { status: answer.status, body: await answer.json().catch(() => null) }
  }
}
