const twoDigits = (part: number) => String(part).padStart(2, '0')

/** The day on which this instant falls on this device, as YYYY-MM-DD. */
export const dayOf = (instant: Date) =>
  `${String(instant.getFullYear()).padStart(4, '0')}-${twoDigits(instant.getMonth() + 1)}-${twoDigits(instant.getDate())}`

/** The device's calendar day. */
export const today = () => dayOf(new Date())

/** Whether a text is YYYY-MM-DD and names a day that exists. */
export function isCalendarDate(text: string) {
  if (!/^(?!0000)\d{4}-\d{2}-\d{2}$/.test(text)) return false
  const midnight = new Date(`${text}T00:00:00Z`)
  // Some engines refuse 31 February, others make it 3 March.
  return !Number.isNaN(midnight.getTime()) && midnight.toISOString().startsWith(text)
}
