import type { MiddlewareHandler } from 'hono'

const OPERATOR = /^(not\.)?\w+(?=\.)/

/**
 * The local tables use only the last of two filters with the same column and operator, and would
 * answer too many rows. So such a request is refused.
 */
export const noRepeatedFilter: MiddlewareHandler = async (context, next) => {
  const seen = new Map<string, string>()
  for (const [column, filter] of new URL(context.req.url).searchParams) {
    const kind = `${column}=${OPERATOR.exec(filter)?.[0] ?? ''}`
    if ((seen.get(kind) ?? filter) !== filter)
      return context.json({ message: `The local tables take one filter ${kind}: join them` }, 400)
    seen.set(kind, filter)
  }
  await next()
}
