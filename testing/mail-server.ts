import { type AddressInfo, createServer, type Server } from 'node:net'
import { createInterface } from 'node:readline'

/** A mail server that refuses some addresses, says nothing while it is held, and can go away. */
export async function startMailServer() {
  const mailbox = {
    taken: [] as string[],
    full: new Set<string>(),
    held: Promise.resolve(),
    /** It hangs up at a line that begins so: `RCPT` names a recipient, `.` ends an e-mail. */
    hangsUpAt: '',
    /** Of each e-mail that it was given whole. */
    messageIds: [] as string[],
  }
  const server: Server = createServer(async (socket) => {
    socket.on('error', () => {})
    await mailbox.held
    const say = (line: string) => socket.write(`${line}\r\n`)
    say('220 test')
    let isInText = false
    for await (const line of createInterface(socket)) {
      const address = /^RCPT TO:<(.*)>/.exec(line)?.[1]
      const messageId = isInText && /^Message-ID: (.*)/.exec(line)?.[1]
      if (messageId) mailbox.messageIds.push(messageId)
      if (isInText && line !== '.') continue
      isInText = line === 'DATA'
      if (mailbox.hangsUpAt && line.startsWith(mailbox.hangsUpAt)) socket.destroy()
      else if (address && mailbox.full.has(address)) say('552 Mailbox full')
      else {
        if (address) mailbox.taken.push(address)
        say(isInText ? '354 Go on' : '250 OK')
      }
    }
  })
  const listen = (port: number) =>
    new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve))
  await listen(0)
  const { port } = server.address() as AddressInfo
  return Object.assign(mailbox, {
    url: `smtp://127.0.0.1:${port}`,
    goAway: () => void server.close(),
    comeBack: () => listen(port),
  })
}
