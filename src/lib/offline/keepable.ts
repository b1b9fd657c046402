const secretField = /password|base64|secret|token$/i
const fileText = /^data:[^,]*;base64,/

/** Passwords, tokens and the contents of files are never stored on the phone, whatever the write. */
export function mayBeKept(body: unknown): boolean {
  if (typeof body === 'string') return !fileText.test(body)
  if (typeof body !== 'object' || body === null) return true
  return Object.entries(body).every(
    ([field, value]) => !(secretField.test(field) && value) && mayBeKept(value),
  )
}
