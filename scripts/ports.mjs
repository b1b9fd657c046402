import { createServer } from 'node:net'

/** Ends with one clear line when another program holds the port. */
export async function requireFree(port) {
  const isFree = await new Promise((resolve) => {
    const probe = createServer()
    probe.once('error', () => resolve(false))
    probe.listen(port, '127.0.0.1', () => probe.close(() => resolve(true)))
  })
  if (isFree) return
  console.error(`Port ${port} is in use. Choose another one, such as PORT=${port + 10}.`)
  process.exit(1)
}
