import type { MiddlewareHandler } from 'hono'
import { isRecord } from '../../../src/lib/json'
import { type Env, refuseForbidden } from './context'

/** Nobody changes their own e-mail address: employees are linked to their login by it. */
export const refuseAddressChange: MiddlewareHandler<Env> = async (context, next) => {
  // A copy, because the hosted project reads the request's own body.
  const body: unknown = await context.req.raw
    .clone()
    .json()
    .catch(() => undefined)
  if (!isRecord(body) || body.email || body.phone) refuseForbidden()
  await next()
}
