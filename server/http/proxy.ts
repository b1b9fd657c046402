/*
 * Passes traffic through to a port of this machine. Ordinary requests go through Node's HTTP
 * client, while a web socket gets a bare TCP connection on which the handshake is written out
 * again and both directions are then piped.
 */
import { request as ask, type IncomingMessage, type ServerResponse } from 'node:http'
import { connect } from 'node:net'
import type { Duplex } from 'node:stream'

/** Hands requests and web sockets on to another server of this machine. */
export function proxyTo(port: number) {
  const target = { host: 'localhost', port }
  return {
    request(request: IncomingMessage, response: ServerResponse) {
      const { method, url: path, headers } = request
      const forwarded = ask({ ...target, method, path, headers }, (answer) => {
        response.writeHead(answer.statusCode ?? 502, answer.headers)
        answer.pipe(response)
      })
      forwarded.on('error', () => {
        if (!response.headersSent) response.writeHead(503, { 'Retry-After': '2' })
        response.end('The app is still being built; reload in a moment.')
      })
      // A browser that leaves early also ends the request behind it.
      response.on('close', () => forwarded.destroy())
      request.pipe(forwarded)
    },
    upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
      const forwarded = connect(target, () => {
        const headers = []
        // `rawHeaders` alternates names and values, hence the step of 2.
        for (let index = 0; index < request.rawHeaders.length; index += 2)
          headers.push(`${request.rawHeaders[index]}: ${request.rawHeaders[index + 1]}`)
        forwarded.write(
          `${request.method} ${request.url} HTTP/1.1\r\n${headers.join('\r\n')}\r\n\r\n`,
        )
        // Bytes that arrived along with the handshake; they have to precede whatever the pipe
        // brings.
        forwarded.write(head)
        forwarded.pipe(socket).pipe(forwarded)
      })
      forwarded.on('error', () => socket.destroy())
      socket.on('error', () => forwarded.destroy())
    },
  }
}
