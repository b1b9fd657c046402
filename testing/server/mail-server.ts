/*
 * Speaks just enough SMTP for a client to hand over messages, line by line. An address counts as
 * accepted at its RCPT line, before any text has arrived.
 */
import { type AddressInfo, createServer } from 'node:net'
import { createInterface } from 'node:readline'

/** A mail server that refuses the addresses in `full`, and answers once `answersAfter` has resolved. */
export async function startMailServer() {
  const mailbox = {
    accepted: [] as string[],
    full: new Set<string>(),
    answersAfter: Promise.resolve(),
  }
  const server = createServer(async (socket) => {
    // Without a listener, a connection that the client resets would end the test process.
    socket.on('error', () => {})
    await mailbox.answersAfter
    const say = (line: string) => socket.write(`${line}\r\n`)
    say('220 test')
    let isInText = false
    for await (const line of createInterface(socket)) {
      const address = /^RCPT TO:<(.*)>/.exec(line)?.[1]
      // Lines of the message get no reply. The lone dot passes, ends the text and is answered with
      // 250.
      if (isInText && line !== '.') continue
      isInText = line === 'DATA'
      if (address && mailbox.full.has(address)) say('552 Mailbox full')
      else {
        if (address) mailbox.accepted.push(address)
        say(isInText ? '354 Go on' : '250 OK')
      }
    }
  })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  const { port } = server.address() as AddressInfo
  return Object.assign(mailbox, {
    url: `smtp://127.0.0.1:${port}`,
    stop: () => void server.close(),
  })
}
