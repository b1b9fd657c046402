import { createHmac, timingSafeEqual } from 'node:crypto'

type Claims = { sub: string; session_id: string; exp: number }

/** The claims of a session's token, or nothing if it wasn't signed here or has expired. */
export function verifyToken(token: string, secret: string): Claims | undefined {
  const [header = '', payload = '', signature = ''] = token.split('.')
  const expected = createHmac('sha256', secret).update(`${header}.${payload}`).digest()
  const given = Buffer.from(signature, 'base64url')
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return undefined
  const claims: Claims = JSON.parse(Buffer.from(payload, 'base64url').toString())
  return claims.exp * 1000 > Date.now() ? claims : undefined
}
