import { randomBytes } from 'node:crypto'
import { mkdtempSync, rmSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { appFiles } from '../http/app-files'
import { createFileStore } from '../file-store'
import { createMailer } from '../mail/mailer'
import { openDatabase } from '../database/open-database'
import { startServer } from '../http/start-server'

// One test file's own server: on a free port, in memory, ending with the process that started it.

process.on('disconnect', () => process.exit(0))

const folder = mkdtempSync(join(tmpdir(), 'tarvio-test-'))
process.on('exit', () => rmSync(folder, { recursive: true, force: true }))

// Journeys set this to the built app; other tests use only the server's own paths.
const { APP_FOLDER } = process.env

const mailFolder = join(folder, 'mail')

const database = await openDatabase({
  copy: new Blob([await readFile(process.argv[2] ?? '')]),
  secret: randomBytes(32).toString('hex'),
})
const { port } = await startServer({
  database,
  files: createFileStore(folder),
  mailer: createMailer(process.env, mailFolder),
  port: 0,
  app: APP_FOLDER
    ? appFiles(APP_FOLDER)
    : { request: (_, response) => response.writeHead(404).end() },
})
process.send?.({ port, mailFolder })
