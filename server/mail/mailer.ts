import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { createTransport } from 'nodemailer'

export type Mail = { id: string; to_email: string; subject: string; content: string }

/** Sends e-mails. `deliver` throws when one can't be sent. */
export type Mailer = { destination: string; deliver(mail: Mail): Promise<unknown> }

const messageOf = ({ id, to_email, subject, content }: Mail, from: string) => ({
  from,
  // The same id at each sending, so that a mailbox shows an e-mail that arrives twice only once.
  messageId: `<${id}@${from.replace(/^.*@|>.*$/g, '')}>`,
  // Not as a text, in which a comma would name a second recipient.
  to: { name: '', address: to_email },
  subject,
  text: content,
})

type Settings = Record<string, string | undefined>

/** Sends through the mail server of the settings; without one, writes files to this folder. */
export function createMailer({ SMTP_URL, MAIL_FROM }: Settings, folder: string): Mailer {
  if (!SMTP_URL) return intoFiles(folder, MAIL_FROM || 'Tarvio <no-reply@tarvio.test>')
  // The setting contains a password, so no message repeats it.
  if (!/^smtps?:\/\//.test(SMTP_URL) || !URL.canParse(SMTP_URL))
    throw new Error('SMTP_URL must be an address that begins with smtp:// or smtps://.')
  if (!MAIL_FROM) throw new Error('SMTP_URL needs MAIL_FROM, the address that e-mails come from.')
  // With the package's own limits, an e-mail without an answer would hold up the next for ten minutes.
  const limits = { connectionTimeout: 15_000, greetingTimeout: 15_000, socketTimeout: 60_000 }
  const transport = createTransport({ url: SMTP_URL, ...limits })
  return {
    destination: `sent through ${new URL(SMTP_URL).host}`,
    deliver: (mail) => transport.sendMail(messageOf(mail, MAIL_FROM)),
  }
}

function intoFiles(folder: string, from: string): Mailer {
  const transport = createTransport({ streamTransport: true, buffer: true, newline: 'windows' })
  return {
    destination: `written as .eml files to ${folder}`,
    async deliver(mail) {
      const { message } = await transport.sendMail(messageOf(mail, from))
      await mkdir(folder, { recursive: true })
      await writeFile(join(folder, `${mail.id}.eml`), message)
    },
  }
}
