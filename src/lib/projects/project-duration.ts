/** Days in words, with years of 365 days: «35 يوم», «1 سنة و35 يوم». */
export function formatProjectDuration(days: number) {
  if (days < 0) return ''
  if (days < 365) return `${days} يوم`
  const years = Math.floor(days / 365)
  const rest = days % 365
  return rest === 0 ? `${years} سنة` : `${years} سنة و${rest} يوم`
}
