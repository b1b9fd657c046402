export type DonutSlice = { label: string; value: number; color: string }

type DonutArc = DonutSlice & { path: string; percent: number }

/** What is cut off at each end of an arc, in degrees: half of the gap between two neighbours. */
const TRIM = 0.5

/** The arcs of a ring, clockwise from the top; slices without a value have none. */
export function donutArcs(slices: readonly DonutSlice[], size: number, thickness: number) {
  const radius = (size - thickness) / 2
  const total = slices.reduce((sum, slice) => sum + slice.value, 0)
  const point = (degrees: number) => {
    const angle = ((degrees - 90) * Math.PI) / 180
    const x = size / 2 + radius * Math.cos(angle)
    const y = size / 2 + radius * Math.sin(angle)
    return `${x.toFixed(3)} ${y.toFixed(3)}`
  }
  let start = 0
  return slices.flatMap((slice): DonutArc[] => {
    if (!(slice.value > 0)) return []
    const sweep = (slice.value / total) * 360
    // Even the narrowest slice shows a third of its width.
    const trim = Math.min(TRIM, sweep / 3)
    const large = sweep - 2 * trim > 180 ? 1 : 0
    const path = `M ${point(start + trim)} A ${radius} ${radius} 0 ${large} 1 ${point(start + sweep - trim)}`
    start += sweep
    return [{ ...slice, path, percent: Math.round((slice.value / total) * 100) }]
  })
}
