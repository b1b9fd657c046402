import { writeFile } from 'node:fs/promises'
import { openDatabase } from '../database/open-database'

/** Writes a freshly filled database to the file that the command line names. */
const database = await openDatabase({ secret: 'no sessions are made here' })
const copy = await database.sql.dumpDataDir('none')
await writeFile(process.argv[2] ?? '', Buffer.from(await copy.arrayBuffer()))
process.exit(0)
