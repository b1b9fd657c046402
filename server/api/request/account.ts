import type { MiddlewareHandler } from 'hono'
import { isRecord } from '../../../src/lib/json'
import { type Env, refuseForbidden } from './context'

/** Records are linked to an account by its address, so its holder can't choose another. */
export const refuseAddressChange: MiddlewareHandler<Env> = async (context, next) => {
  // The request's own body is left for the hosted project to read.
  const body: unknown = await context.req.raw
    .clone()
    .json()
    .catch(() => undefined)
  if (!isRecord(body) || body.email || body.phone) refuseForbidden()
  await next()
}
