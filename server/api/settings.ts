import { isDeepStrictEqual } from 'node:util'
import { Hono } from 'hono'
import {
  ADMIN_LIKE_ROLES,
  ADMIN_ROLES,
  hasModuleAccess,
  mayManageAccount,
  MODULE_LABELS,
  type ModuleId,
} from '../../src/lib/roles'
import { requireRole, type ApiContext, type Env, refuse } from './request/context'
import { type Fields, bodyOf } from './records/records'

/** The company's own setting, or else the operator's: subscribers can read only its theme. */
async function readSetting({ var: { db } }: ApiContext, name: string) {
  const setting = await db.row<{ value: unknown }>(
    `select value from settings where name = $1 order by subscription_id is null limit 1`,
    [name],
  )
  return setting?.value
}

async function storeSetting(context: ApiContext, name: string, value: unknown) {
  requireRole(context, ADMIN_LIKE_ROLES)
  await context.var.db.rows(
    `insert into settings (name, value) values ($1, $2)
     on conflict (subscription_id, name) do update set value = excluded.value`,
    [name, JSON.stringify(value ?? {})],
  )
}

const screensOf = (config: unknown, role: string) => (config as Fields | undefined)?.[role]

/** Managers can't change administrators' screens, or they could hide the one on which that is undone. */
function guardAdministratorScreens(context: ApiContext, config: unknown, stored: unknown) {
  for (const role of ADMIN_ROLES)
    if (
      !mayManageAccount(context.var.caller.role, role) &&
      !isDeepStrictEqual(screensOf(config, role), screensOf(stored, role))
    )
      refuse(403, 'شاشات المدير لا يعدّلها إلا مدير')
}

type Screen = { id: string; visible?: boolean } | null | undefined

function hasScreen(config: unknown, role: string, id: ModuleId) {
  const screens = [screensOf(config, role)].flat() as Screen[]
  const screen = screens.find((other) => other?.id === id)
  return screen ? !!screen.visible : hasModuleAccess(role, id)
}

/** By the caller's own list of modules or, without one, by those of their role. */
export async function mayUseModule(context: ApiContext, id: ModuleId) {
  const { db, caller } = context.var
  const { custom_modules } = await db.requireRow<{ custom_modules: string[] | null }>(
    `select custom_modules from profiles where id = $1`,
    [caller.id],
  )
  return (
    custom_modules?.includes(id) ??
    hasScreen(await readSetting(context, 'user_nav'), caller.role, id)
  )
}

/** Whoever hid the screen `users` from their own role could never show it again. */
function guardOwnScreens({ var: { caller } }: ApiContext, config: unknown, stored: unknown) {
  const role = String(caller.role)
  if (hasScreen(stored, role, 'users') && !hasScreen(config, role, 'users'))
    refuse(403, `لا يمكنك إخفاء «${MODULE_LABELS.users}» عن دورك`)
}

const storePage = async (context: ApiContext) => {
  const { config } = await bodyOf(context)
  const name = context.req.param('page') ?? ''
  if (name === 'user_nav') {
    const stored = await readSetting(context, name)
    guardAdministratorScreens(context, config, stored)
    guardOwnScreens(context, config, stored)
  }
  await storeSetting(context, name, config)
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
