import type { ApiContext } from './context'

/** When a write was entered, maybe days before it arrives: its `Idempotency-Key` begins with that time. */
export function enteredAt({ req }: ApiContext) {
  const key = /^([\da-f]{8})-([\da-f]{4})-7/i.exec(req.header('Idempotency-Key') ?? '')
  return key ? Math.min(parseInt(key[1]! + key[2]!, 16), Date.now()) : Date.now()
}
