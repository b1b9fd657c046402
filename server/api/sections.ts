/*
 * Stores and serves the content sections of a company's pages. Reading fetches the rows that the
 * database lets the caller see, drops those not meant for the caller's role and completes the file
 * addresses; writing is reserved for admin-like roles. New and duplicated sections both pass
 * through `addSection`, which chooses the position that the list is later sorted by. When a
 * request names a subscription, `actFor` has to run before the queries that depend on it.
 */
import { Hono } from 'hono'
import { isRecord } from '../../src/lib/json'
import {
  ADMIN_LIKE_ROLES,
  isAdminLike,
  isCustomerRole,
  ROLE_LABELS,
  type Role,
} from '../../src/lib/roles'
import type { ContentSection } from '../../src/lib/sections/content-section'
import { isForStaffAlone } from '../../src/lib/sections/page-keys'
import { actFor } from './request/acting-for'
import { absoluteUrl } from './files/stored-file'
import { requireRole, type ApiContext, type Env } from './request/context'
import { bodyOf, changeRecord, createRecord, type Fields, type Kind } from './records/records'

/**
 * `position` and `created_by` are not among the fields of a request: `addSection` supplies them
 * itself, and only `/reorder` changes a position.
 */
const sectionKind: Kind = {
  table: 'content_sections',
  fields: ['type', 'title', 'page_target', 'is_visible', 'content', 'visible_roles'],
}

/** The blocks of content that a company's managers place on its pages. */
export const sections = new Hono<Env>()
  .get('/', async (context) => {
    const { db, caller } = context.var
    const pages = context.req.query('page')?.split(',')
    const subscription = context.req.query('for_subscription')
    if (subscription) await actFor(context, subscription)
    // `?page=a,b` arrives as ['a', 'b'] and matches either page. A null array turns the filter
    // off, which happens without `page` and also whenever `for_subscription` is given, even if
    // pages were named.
    const stored = await db.rows<ContentSection>(
      `select * from content_sections where $1::text[] is null or page_target = any($1)
       order by position, created_at, id`,
      [subscription ? null : (pages ?? null)],
    )
    const meant = stored.filter((section) => isMeantFor(section, caller.role as Role))
    return context.json(withWholeAddresses(context, meant))
  })
  .post('/', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    const body = await bodyOf(context)
    if (body.subscription_id) await actFor(context, body.subscription_id)
    return context.json(await addSection(context, body), 201)
  })
  .post('/reorder', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    const { items } = await bodyOf(context)
    // Anything but an array counts as an empty list, and entries that aren't objects are skipped.
    for (const item of Array.isArray(items) ? items.filter(isRecord) : [])
      await context.var.db.requireRow(
        `update content_sections set position = $1 where id = $2 returning id`,
        [item.position, item.id],
      )
    return context.json({})
  })
  .patch('/:id', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    const where = { id: context.req.param('id') }
    return context.json(
      await changeRecord(context.var.db, sectionKind, where, await bodyOf(context)),
    )
  })
  .post('/:id/duplicate', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    // The whole stored row serves as the body, so `addSection` finds its `page_target` and
    // `subscription_id` and puts the copy last rather than next to the original.
    const original = await context.var.db.requireRow<Fields>(
      `select * from content_sections where id = $1`,
      [context.req.param('id')],
    )
    return context.json(await addSection(context, original), 201)
  })
  .delete('/:id', async (context) => {
    requireRole(context, ADMIN_LIKE_ROLES)
    await context.var.db.requireRow(`delete from content_sections where id = $1 returning id`, [
      context.req.param('id'),
    ])
    return context.body(null, 204)
  })

/** Roles of one label share sections, because the form offers the label once. Editors get all. */
function isMeantFor({ page_target, visible_roles }: ContentSection, role: Role) {
  // This comes first, so that editors also see the sections they address to other roles.
  if (isAdminLike(role)) return true
  // Tested before the chosen roles: naming a customer role on a staff page doesn't open that page
  // to customers.
  if (isForStaffAlone(page_target) && isCustomerRole(role)) return false
  // No list, or an empty one, means everyone. `flat` lets a single role stand in place of a list.
  // Labels are compared instead of roles, so a section for `employee` also reaches a
  // `sales_agent`.
  return (
    !visible_roles?.length ||
    [visible_roles].flat().some((chosen) => ROLE_LABELS[chosen] === ROLE_LABELS[role])
  )
}

/** The demonstration data can't know under which address this server will run. */
const withWholeAddresses = (context: ApiContext, sections: ContentSection[]): ContentSection[] =>
  JSON.parse(
    JSON.stringify(sections).replaceAll(':"/files/', `:"${absoluteUrl(context, '/files/')}`),
  )

/** Adds a section as the last of its page, or, for a subscriber, of all that company's sections. */
async function addSection({ var: { db, caller } }: ApiContext, body: Fields) {
  // The first section gets 0; after a highest position of 4 the next gets 5. Without a
  // subscription the second condition compares with null, which matches no row, so only the page
  // counts.
  const { position } = await db.requireRow<{ position: number }>(
    `select coalesce(max(position) + 1, 0) as position from content_sections
     where page_target = $1 or subscription_id = $2`,
    [body.page_target, body.subscription_id ?? null],
  )
  return createRecord(db, sectionKind, body, { position, created_by: caller.id })
}
