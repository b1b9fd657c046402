import { Hono } from 'hono'
import { ADMIN_LIKE_ROLES } from '../../src/lib/roles'
import { allow, type ApiContext, type Env } from './context'
import { bodyOf } from './records'

/** A company's own document, or the operator's while it has none. */
async function readSetting({ var: { db } }: ApiContext, name: string) {
  const setting = await db.row<{ value: unknown }>(
    `select value from settings where name = $1 order by subscription_id is null limit 1`,
    [name],
  )
  return setting?.value
}

async function storeSetting(context: ApiContext, name: string, value: unknown) {
  allow(context, ADMIN_LIKE_ROLES)
  await context.var.db.rows(
    `insert into settings (name, value) values ($1, $2)
     on conflict (subscription_id, name) do update set value = excluded.value`,
    [name, JSON.stringify(value ?? {})],
  )
}

const storePage = async (context: ApiContext) => {
  const { config } = await bodyOf(context)
  await storeSetting(context, context.req.param('page') ?? '', config)
  return context.json({})
}

/** The menus of the roles (`user_nav`) and the tabs of a farm (`farm_detail`). */
const page = '/:page{user_nav|farm_detail}'

export const pageConfig = new Hono<Env>()
  .get(page, async (context) => {
    const config = await readSetting(context, context.req.param('page') ?? '')
    return context.json(config === undefined ? {} : { config })
  })
  .put(page, storePage)
  .patch(page, storePage)

export const theme = new Hono<Env>()
  .get('/', async (context) => context.json((await readSetting(context, 'theme')) ?? {}))
  .post('/', async (context) => {
    await storeSetting(context, 'theme', await bodyOf(context))
    return context.json({})
  })
