/*
 * Runs the real server as a child process on a temporary data folder, waits for its greeting,
 * interrupts it and looks at its output, exit status and files.
 */
import { spawn } from 'node:child_process'
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const folder = mkdtempSync(join(tmpdir(), 'tarvio data '))
afterAll(() => rmSync(folder, { recursive: true }))

/** Starts the server as people do, and ends it as Ctrl-C under npm does: with the signal twice. */
async function startAndEnd(option: string) {
  const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts', option], {
    cwd: join(__dirname, '..'),
    env: { ...process.env, DATA_FOLDER: folder, PORT: '0' },
  })
  // Listens from the start, as an exit that comes before anyone listens would be missed.
  const ended = new Promise<number | null>((resolve) => server.on('exit', resolve))
  let text = ''
  await new Promise<void>((resolve) => {
    // A server that fails to start never prints the password line; its exit ends the wait instead.
    server.on('exit', () => resolve())
    for (const output of [server.stdout, server.stderr])
      output.on('data', (data) => {
        text += data
        // Searches all the text so far, because a chunk can end in the middle of the word.
        if (text.includes('Password:')) resolve()
      })
  })
  server.kill('SIGINT')
  server.kill('SIGINT')
  return { text, status: await ended }
}

test('`--fresh` deletes nothing but what the server has stored itself', async () => {
  const foreign = join(folder, 'files', 'photo.png')
  mkdirSync(join(folder, 'files'))
  writeFileSync(foreign, 'somebody’s own')
  expect(await startAndEnd('--fresh')).toEqual({
    text: expect.stringMatching(/Tarvio: http:\/\/localhost:\d+\n[^]*admin@tarvio\.test/),
    status: 0,
  })
  expect(readFileSync(foreign, 'utf8')).toBe('somebody’s own')
})
