import { daysBetween, today } from '@/lib/dates'

/** Days in words, with years of 365 days: «35 يوم», «1 سنة و35 يوم». */
function formatProjectDuration(days: number) {
  if (days < 0) return ''
  if (days < 365) return `${days} يوم`
  const years = Math.floor(days / 365)
  const rest = days % 365
  return rest === 0 ? `${years} سنة` : `${years} سنة و${rest} يوم`
}

/** The time from `date` until another day, or today, in words; null without `date` or before it. */
export function computeAgeFromDate(date: string | null | undefined, until?: string | null) {
  const days = daysBetween((date ?? '').slice(0, 10), (until || today()).slice(0, 10))
  return days >= 0 ? formatProjectDuration(days) : null
}
