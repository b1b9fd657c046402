import { createServer } from 'node:net'

/** Where the local server is reached. */
export const port = Number(process.env.PORT || 4600)

/** Ends with one clear line when a port can't be used. */
export async function requireFree(port) {
  const problem = await new Promise((resolve, reject) => {
    const probe = createServer()
    probe.once('error', reject)
    probe.listen(port, '127.0.0.1', () => probe.close(resolve))
  }).catch(({ code }) => code)
  if (!problem) return
  console.error(
    problem === 'EADDRINUSE'
      ? `Port ${port} is in use. Choose another one, such as PORT=${port + 10}.`
      : `Port ${port} can't be used. Choose another one, such as PORT=4600.`,
  )
  process.exit(1)
}
