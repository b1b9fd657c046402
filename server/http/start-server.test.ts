/*
 * Checks which `Host` and `Origin` headers the local server accepts, for plain requests and for
 * web socket handshakes. One server is shared by the whole file, since nothing here changes its
 * state.
 */
import { get } from 'node:http'
import WebSocket from 'ws'
import { startLocalServer } from '../../testing/server/local-server'

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

test('requests from the pages of other websites are refused', async () => {
  const { host, port } = new URL(server.url)
  const ask = (headers: Record<string, string>) =>
    new Promise<number | undefined>((resolve, reject) => {
      get(`${server.url}/api/healthz`, { headers }, (answer) => {
        // The body isn't needed, but unread it would keep the connection busy.
        answer.resume()
        resolve(answer.statusCode)
      }).on('error', reject)
    })
  expect(await ask({})).toBe(200)
  expect(await ask({ host: `localhost:${port}`, origin: `http://localhost:${port}` })).toBe(200)
  expect(await ask({ origin: 'https://elsewhere.test' })).toBe(403)
  // Browsers send the text `null` for pages without an origin of their own, which must not pass
  // for a missing header.
  expect(await ask({ origin: 'null' })).toBe(403)
  // Somebody else's domain that points to this machine.
  expect(await ask({ host: `elsewhere.test:${port}` })).toBe(403)

  const listen = (origin: string) =>
    new Promise<boolean>((resolve) => {
      const socket = new WebSocket(`ws://${host}/realtime/v1/websocket`, { origin })
      // A refused handshake ends in `error` and never in `open`, so it counts as false.
      socket.on('error', () => resolve(false))
      socket.on('open', () => {
        socket.close()
        resolve(true)
      })
    })
  expect(await listen(`http://${host}`)).toBe(true)
  expect(await listen('https://elsewhere.test')).toBe(false)
})
