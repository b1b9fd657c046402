/*
 * Speaks the part of the Phoenix channel protocol that a client needs to hear of new
 * notifications. A join checks the token and the wanted changes and stores a channel in
 * `channels`, the set that joining, leaving, renewing a token and announcing share. When the
 * database signals a notification's id, its row is read once and sent to the channels of its owner
 * whose token still holds.
 */
import { AsyncResource } from 'node:async_hooks'
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import { verifyToken } from '../api/request/tokens'
import type { Database } from '../database/open-database'

/**
 * The order is fixed by the protocol: each message travels as a JSON array of these five, in both
 * directions.
 */
type Message = [
  joinRef: string | null,
  ref: string | null,
  topic: string,
  event: string,
  payload: Payload,
]
type Change = { event: string; schema: string; table: string; filter?: string }
type Payload = {
  access_token?: string
  config?: { postgres_changes?: Change[] }
}

/** A channel on which one person gets their own new notifications. */
type Channel = {
  socket: WebSocket
  topic: string
  joinRef: string | null
  /** The number that the phone got when it joined. Every notification sent to it repeats this. */
  id: number
  /**
   * The latest token of this channel. An `access_token` message replaces it, and it is checked
   * again at each announcement.
   */
  token: string
  userId: string
}

/** The hosted project's realtime service, for new notifications alone. */
export async function openRealtime({ sql, exclusive, secret }: Database) {
  const sockets = new WebSocketServer({ noServer: true })
  const channels = new Set<Channel>()
  // Counted across all sockets, so no two channels share a number.
  let lastId = 0

  const send = (
    socket: WebSocket,
    ...message: [string | null, string | null, string, string, unknown]
  ) => socket.send(JSON.stringify(message))

  function join(socket: WebSocket, [joinRef, ref, topic, , payload]: Message) {
    const reply = (status: 'ok' | 'error', response: object) =>
      send(socket, joinRef, ref, topic, 'phx_reply', { status, response })
    const token = payload.access_token ?? ''
    // The user comes from the verified token, not from anything the client claims about itself.
    const userId = verifyToken(token, secret)?.sub
    const changes = payload.config?.postgres_changes ?? []
    if (!userId || !changes.every((change) => isOwnNotifications(change, userId)))
      return reply('error', { reason: 'Only the own new notifications can be heard here.' })

    // All changes of one join get the same number, and `announce` later sends it in `ids`.
    const id = ++lastId
    channels.add({ socket, topic, joinRef, id, token, userId })
    reply('ok', { postgres_changes: changes.map((change) => ({ id, ...change })) })
    return send(socket, joinRef, null, topic, 'system', {
      status: 'ok',
      extension: 'postgres_changes',
      channel: topic.replace(/^realtime:/, ''),
      message: 'Subscribed to PostgreSQL',
    })
  }

  // Without a topic, all channels of the socket go, as when it closes. Deleting from a `Set` while
  // looping over it is allowed.
  function leave(socket: WebSocket, topic?: string) {
    for (const channel of channels)
      if (channel.socket === socket && (topic === undefined || channel.topic === topic))
        channels.delete(channel)
  }

  function receive(socket: WebSocket, message: Message) {
    const [joinRef, ref, topic, event, payload] = message
    if (event === 'phx_join') {
      // Joining a topic again replaces the earlier channel; otherwise this socket would get each
      // notification twice.
      leave(socket, topic)
      return join(socket, message)
    }
    if (event === 'access_token') {
      // `userId` stays as it was at the join, so a token of another person silences the channel
      // instead of switching it.
      for (const channel of channels)
        if (channel.socket === socket && channel.topic === topic)
          channel.token = payload.access_token ?? ''
      return undefined
    }
    // Other events, such as a heartbeat, change nothing but are answered with `ok` as well.
    if (event === 'phx_leave') leave(socket, topic)
    return send(socket, joinRef, ref, topic, 'phx_reply', { status: 'ok', response: {} })
  }

  sockets.on('connection', (socket) => {
    socket.on('message', (data) => {
      // Covers text that isn't JSON as well as JSON of the wrong shape. Either closes this socket
      // with 1003, unsupported data, and doesn't reach the server as an uncaught error.
      try {
        receive(socket, JSON.parse(String(data)))
      } catch {
        socket.close(1003)
      }
    })
    socket.on('close', () => leave(socket))
    socket.on('error', () => leave(socket))
  })

  async function announce(notificationId: string) {
    // With nobody listening, the database isn't asked.
    if (channels.size === 0) return
    const { rows } = await exclusive(() =>
      sql.query<{ user_id: string; created_at: string }>(
        `select * from notifications where id = $1`,
        [notificationId],
      ),
    )
    const record = rows[0]
    if (!record) return
    for (const { socket, joinRef, topic, id, token, userId } of channels)
      if (userId === record.user_id && verifyToken(token, secret)?.sub === userId)
        send(socket, joinRef, null, topic, 'postgres_changes', {
          ids: [id],
          data: {
            schema: 'public',
            table: 'notifications',
            type: 'INSERT',
            commit_timestamp: record.created_at,
            columns: [],
            record,
            errors: null,
          },
        })
  }
  // The signal arrives inside the request that wrote the notification. `bind` runs `announce` outside of
  // that request, otherwise it would use the database in the middle of its transaction.
  await sql.listen(
    'notification',
    AsyncResource.bind((id: string) => void announce(id)),
  )

  return {
    upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
      sockets.handleUpgrade(request, socket, head, (opened) => sockets.emit('connection', opened))
    },
  }
}

/**
 * For the user `u1`, the filter must be exactly `user_id=eq.u1`; a missing or wider one is
 * refused.
 */
const isOwnNotifications = ({ event, schema, table, filter }: Change, userId: string) =>
  event === 'INSERT' &&
  schema === 'public' &&
  table === 'notifications' &&
  filter === `user_id=eq.${userId}`
