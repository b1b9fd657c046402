/** What a failure says, for the log. */
export function messageOf(failure: unknown): string {
  const isRecord = typeof failure === 'object' && failure !== null && 'message' in failure
  return String(isRecord ? failure.message : failure)
}
