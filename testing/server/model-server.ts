import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { json } from 'node:stream/consumers'

type ModelRequest = { key?: string; messages: { role: string; content: string }[] }

/** Stands in for the assistant's model: it records each request, and answers by repeating the question. */
export async function startModelServer() {
  const requests: ModelRequest[] = []
  /** The statuses of the next answers; a promise delays its answer. Without any, the status is 200. */
  const nextStatuses: (number | Promise<number>)[] = []
  const server = createServer(async (request, response) => {
    const { messages } = (await json(request)) as ModelRequest
    requests.push({ key: request.headers.authorization, messages })
    const message = { content: `جواب: ${messages.at(-1)?.content}` }
    response
      .writeHead((await nextStatuses.shift()) ?? 200)
      .end(JSON.stringify({ choices: [{ message }] }))
  })
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening))
  return {
    requests,
    nextStatuses,
    /** Delays the next answer until the returned function is called. */
    hold() {
      let release = (_status: number) => {}
      nextStatuses.push(new Promise((resolve) => (release = resolve)))
      return () => release(200)
    },
    settings: {
      ASSISTANT_URL: `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1`,
      ASSISTANT_MODEL: 'test',
      ASSISTANT_KEY: 'key-of-the-test',
    },
    stop() {
      server.close()
      server.closeAllConnections()
    },
  }
}
