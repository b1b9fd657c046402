import { type AddressInfo, connect, createServer, type Socket } from 'node:net'

/** The whole way to a server, sockets included, which can be cut and mended. */
export async function startTcpProxy(url: string) {
  const sockets = new Set<Socket>()
  let isCut = false
  const wire = createServer((near) => {
    if (isCut) return near.destroy()
    const far = connect(Number(new URL(url).port), '127.0.0.1')
    for (const [from, to] of [
      [near, far],
      [far, near],
    ] as const) {
      sockets.add(from)
      from.pipe(to)
      from.on('error', () => to.destroy())
      from.on('close', () => {
        sockets.delete(from)
        to.destroy()
      })
    }
  })
  await new Promise<void>((resolve) => wire.listen(0, '127.0.0.1', resolve))
  return {
    url: `http://127.0.0.1:${(wire.address() as AddressInfo).port}`,
    cut() {
      isCut = true
      sockets.forEach((socket) => socket.destroy())
    },
    mend: () => void (isCut = false),
    stop: () => void wire.close(),
  }
}
