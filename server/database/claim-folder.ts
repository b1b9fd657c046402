import { createHash } from 'node:crypto'
import { rmSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'

/**
 * The embedded database breaks when two processes open it, so a server first claims its folder: it
 * listens at a local address made from the folder's name, where only one process can listen. If
 * another server is there, it waits a few seconds, because that one may be closing.
 */
export async function claimFolder(folder: string) {
  const name = `tarvio-${createHash('sha256').update(folder).digest('hex').slice(0, 16)}`
  const address = process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : join(tmpdir(), name)
  for (let attempt = 0; attempt < 25; attempt++) {
    if (await listenAt(address)) return
    if (await isAnswered(address)) await wait(200)
    // A process that was killed leaves its address behind.
    else rmSync(address, { force: true })
  }
  throw new Error(`Another Tarvio server is using ${folder}.`)
}

const listenAt = (address: string) =>
  new Promise<boolean>((resolve, reject) => {
    const claim = createServer((socket) => socket.destroy())
    claim.on('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? resolve(false) : reject(error),
    )
    claim.listen(address, () => {
      claim.unref()
      process.on('exit', () => claim.close())
      resolve(true)
    })
  })

const isAnswered = (address: string) =>
  new Promise<boolean>((resolve) => {
    const socket = connect(address, () => {
      socket.destroy()
      resolve(true)
    }).on('error', () => resolve(false))
  })
