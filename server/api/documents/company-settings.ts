/*
 * Reads and saves the settings of the caller's company and stores pictures for its logo. The
 * queries name no company, so they depend on the database showing only the caller's own row. A
 * save answers with the settings as they are read afterwards, in the same form as the plain
 * request.
 */
import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import {
  DEFAULT_LAYOUT_FIELDS,
  isDocumentColor,
  SHARED_TEXTS,
} from '../../../src/features/documents/company-settings'
import { ADMIN_LIKE_ROLES } from '../../../src/lib/roles'
import { requireRole, type ApiContext, type Env, refuse } from '../request/context'
import { absoluteUrl, fileUrl } from '../files/stored-file'
import { keepFile, readContent } from '../files/upload'
import { bodyOf, changeRecord } from '../records/records'

/**
 * These names are both the columns that are read and the ones that a save may change.
 */
const fields = [...SHARED_TEXTS, ...Object.keys(DEFAULT_LAYOUT_FIELDS)]

const LOGO_EXTENSIONS = new Map<unknown, string>([
  ['image/jpeg', 'jpg'],
  ['image/png', 'png'],
  ['image/webp', 'webp'],
])

/** The settings of the caller's company: no subscriber may see the operator's bank account. */
async function answerSettings(context: ApiContext) {
  const stored = await context.var.db.row(`select ${fields.join(', ')} from company_settings`)
  // The demonstration data can't know the server's address.
  const logo = String(stored?.logo_url)
  // Without a row or a logo the text is `undefined` or `null`, which doesn't begin with a slash.
  // So `stored` exists whenever the address is completed.
  if (logo.startsWith('/')) stored!.logo_url = absoluteUrl(context, logo)
  return context.json(stored ?? null)
}

export const companySettings = new Hono<Env>()
  .get('/', answerSettings)
  .on(['PUT', 'PATCH'], '/', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    const { db } = context.var
    const body = await bodyOf(context)
    if (body.primary_color != null && !isDocumentColor(body.primary_color))
      refuse(400, 'لون المستند غير صالح')
    // The first save creates the row, and later ones run into the conflict and insert nothing.
    // Either way there is a row to change.
    await db.rows(`insert into company_settings default values on conflict do nothing`)
    const ownRow = await db.requireRow(`select id from company_settings`)
    await changeRecord(db, { table: 'company_settings', fields }, ownRow, body)
    return answerSettings(context)
  })
  // Only stores the picture: it becomes the logo with the next save of the settings.
  .post('/logo', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    const { base64, mimeType } = await bodyOf(context)
    const extension = LOGO_EXTENSIONS.get(mimeType) ?? refuse(400, 'صيغة الشعار غير مدعومة')
    // The random folder gives every upload its own place, so the logo in use isn't overwritten by
    // a picture that may never be saved.
    const place = { bucket: 'company-logos', path: `${randomUUID()}/logo.${extension}` }
    const stored = await keepFile(context, place, String(mimeType), readContent(base64))
    return context.json({ url: fileUrl(context, stored) })
  })
