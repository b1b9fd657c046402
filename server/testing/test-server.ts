import { randomBytes } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import { openDatabase } from '../open-database'
import { startServer } from '../start-server'

/** One test file's own server: on a free port, in memory, ending with the process that started it. */
process.on('disconnect', () => process.exit(0))

const database = await openDatabase({
  copy: new Blob([await readFile(process.argv[2] ?? '')]),
  secret: randomBytes(32).toString('hex'),
})
const { port } = await startServer(database, 0, {
  request: (_, response) => response.writeHead(404).end(),
})
process.send?.({ port })
