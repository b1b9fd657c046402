/*
 * Passes bytes both ways between a client and the server's port, without reading them. `cut` ends
 * the open connections and refuses new ones until `mend`; connections already cut stay closed.
 */
import { type AddressInfo, connect, createServer, type Socket } from 'node:net'

/** A proxy in front of a server, whose connections, web sockets included, can be cut and restored. */
export async function startTcpProxy(url: string) {
  const sockets = new Set<Socket>()
  let isCut = false
  const proxy = createServer((near) => {
    if (isCut) return near.destroy()
    const far = connect(Number(new URL(url).port), '127.0.0.1')
    for (const [from, to] of [
      [near, far],
      [far, near],
    ] as const) {
      // Both ends are kept until they close, so that `cut` reaches them, and either one closing
      // takes the other with it.
      sockets.add(from)
      from.pipe(to)
      from.on('error', () => to.destroy())
      from.on('close', () => {
        sockets.delete(from)
        to.destroy()
      })
    }
  })
  await new Promise<void>((resolve) => proxy.listen(0, '127.0.0.1', resolve))
  return {
    url: `http://127.0.0.1:${(proxy.address() as AddressInfo).port}`,
    cut() {
      isCut = true
      sockets.forEach((socket) => socket.destroy())
    },
    mend: () => void (isCut = false),
    stop: () => void proxy.close(),
  }
}
