/**
 * «منذ 5 دقيقة»: how much time has passed, whatever the calendar says. With `rough`, it doesn't
 * count minutes, says «أمس» and counts months.
 */
export function timeAgo(time: string, { rough = false } = {}) {
  const minutes = Math.floor((Date.now() - Date.parse(time)) / 60_000)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (Number.isNaN(minutes)) return '—'
  if (hours < 1) return rough ? 'منذ دقائق' : minutes < 1 ? 'الآن' : `منذ ${minutes} دقيقة`
  if (days < 1) return `منذ ${hours} ساعة`
  if (rough && days === 1) return 'أمس'
  return rough && days >= 30 ? `منذ ${Math.floor(days / 30)} شهر` : `منذ ${days} يوم`
}
