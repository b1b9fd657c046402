/** A failure's own text, as the log needs it. `extractError` gives one for people. */
export function messageOf(failure: unknown): string {
  const hasMessage = typeof failure === 'object' && failure !== null && 'message' in failure
  return String(hasMessage ? failure.message : failure)
}
