import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'

/** The file that names the server to which a folder belongs. */
export const CLAIM = 'server.pid'

function isRunning(process_: number) {
  try {
    process.kill(process_, 0)
    return true
  } catch {
    return false
  }
}

/**
 * The embedded database breaks when two processes open it, so a server first claims its folder. It
 * waits a moment for one that is just closing. Returns the function that gives the folder back.
 */
export async function claimFolder(folder: string) {
  mkdirSync(folder, { recursive: true })
  const file = join(folder, CLAIM)
  for (let attempt = 0; attempt < 50; attempt++) {
    try {
      writeFileSync(file, String(process.pid), { flag: 'wx' })
      return () => rmSync(file, { force: true })
    } catch {
      if (isRunning(Number(readFileSync(file, 'utf8')))) await wait(200)
      else rmSync(file, { force: true })
    }
  }
  throw new Error(`Another Tarvio server is using ${folder}.`)
}
