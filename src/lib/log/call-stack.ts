/** Up to five lines of who called, for the log lines of guarded operations. */
export function callStackExcerpt(): string {
  const lines = new Error().stack?.split('\n') ?? []
  return lines
    .slice(1, 6)
    .map((line) => line.trim())
    .join(' | ')
}
