import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { json } from 'node:stream/consumers'

type Asked = { key?: string; messages: { role: string; content: string }[] }

/** Stands in for the assistant's model: it notes what it is asked, and repeats the question. */
export async function startModelServer() {
  const asked: Asked[] = []
  /** The statuses of the next answers, each as soon as it is there; 200 after them. */
  const next: (number | Promise<number>)[] = []
  const server = createServer(async (request, response) => {
    const { messages } = (await json(request)) as Asked
    asked.push({ key: request.headers.authorization, messages })
    const message = { content: `جواب: ${messages.at(-1)?.content}` }
    response.writeHead((await next.shift()) ?? 200).end(JSON.stringify({ choices: [{ message }] }))
  })
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening))
  return {
    asked,
    next,
    /** Keeps the next answer back until the function that this gives is called. */
    hold() {
      let release = (_status: number) => {}
      next.push(new Promise((resolve) => (release = resolve)))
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
