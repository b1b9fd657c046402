import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

/** The addresses of the e-mails with this Arabic text that a local server has written as files. */
export function mailedTo(mailFolder: string, text: string) {
  const files = existsSync(mailFolder) ? readdirSync(mailFolder) : []
  return files
    .map((name) => readFileSync(join(mailFolder, name), 'utf8').split('\r\n\r\n'))
    .filter(([, body = '']) => Buffer.from(body, 'base64').toString().includes(text))
    .map(([head = '']) => /^To: (.*)$/m.exec(head)?.[1])
    .sort()
}
