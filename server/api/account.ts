import type { MiddlewareHandler } from 'hono'
import { type ApiContext, refuse, type Env } from './context'
import { isBody } from './records'

/** Leaves the request's own body for the hosted project to read. */
const peekAtBody = ({ req }: ApiContext): Promise<unknown> =>
  req.raw
    .clone()
    .json()
    .catch(() => undefined)

export const onlyAnObject: MiddlewareHandler<Env> = async (context, next) => {
  if (!isBody(await peekAtBody(context))) refuse(400, 'محتوى الطلب غير صالح')
  await next()
}

/** Records are linked to an account by its address, so its holder can't choose another. */
export const onlyThePassword: MiddlewareHandler<Env> = async (context, next) => {
  const body = await peekAtBody(context)
  if (!isBody(body) || body.email || body.phone) refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
  await next()
}
