import type { MiddlewareHandler } from 'hono'

const OPERATOR = /^(not\.)?\w+(?=\.)/

/**
 * Of two filters with the same column and operator, the local tables would keep the last alone and
 * answer too many rows. Such a question is refused, so that nobody takes the answer for right.
 */
export const noRepeatedFilter: MiddlewareHandler = async (context, next) => {
  const asked = new Map<string, string>()
  for (const [column, filter] of new URL(context.req.url).searchParams) {
    const kind = `${column}=${OPERATOR.exec(filter)?.[0] ?? ''}`
    if ((asked.get(kind) ?? filter) !== filter)
      return context.json({ message: `The local tables take one filter ${kind}: join them` }, 400)
    asked.set(kind, filter)
  }
  await next()
}
