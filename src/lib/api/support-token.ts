let supportToken: string | null = null

/** While a support token is set, the app looks at a subscriber account and changes nothing. */
export function setSupportToken(token: string | null) {
  supportToken = token
}

export const getSupportToken = () => supportToken

/** Every write passes here first, whichever way it takes to the server. */
export function assertWritable() {
  if (supportToken) throw new Error('وضع الدعم للقراءة فقط')
}
