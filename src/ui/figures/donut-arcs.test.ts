/*
 * Checks `donutArcs` by turning its SVG paths back into angles, on a ring with its centre at 100,
 * 100 and a radius of 80.
 */
import { donutArcs } from './donut-arcs'

const arcs = (...values: number[]) =>
  donutArcs(
    values.map((value) => ({ label: String(value), value, color: 'green' })),
    200,
    40,
  )

/** Start and end of each arc in degrees from the top, read back from what is drawn. */
const span = (path: string) => {
  const [x1, y1, , , , large, , x2, y2] = path.match(/-?[\d.]+/g)!.map(Number) as number[]
  // `atan2` counts from three o'clock, hence the 90. Just left of the top it gives -90.5, so -0.5,
  // which becomes 359.5.
  const degrees = (x: number, y: number) =>
    (Math.round(((Math.atan2(y - 100, x - 100) * 180) / Math.PI + 90) * 100) / 100 + 360) % 360
  return [degrees(x1!, y1!), degrees(x2!, y2!), large]
}

test('arcs follow one another clockwise with a gap of one degree', () => {
  expect(arcs(1, 1, 0, 1).map(({ path }) => span(path))).toEqual([
    [0.5, 119.5, 0],
    [120.5, 239.5, 0],
    [240.5, 359.5, 0],
  ])
  expect(arcs(1, 1, 0, 1).map(({ percent }) => percent)).toEqual([33, 33, 33])
  expect(arcs(7).map(({ path }) => span(path))).toEqual([[0.5, 359.5, 1]])
})

test('a very small value still has a visible arc, and 0 has none', () => {
  // The 1 sweeps 0.036 degrees, less than the usual trim, so 0.012 is cut off each end.
  const [, sliver] = arcs(9999, 1)
  const [start, end] = span(sliver!.path)
  expect(end).toBeGreaterThan(start!)
  expect(arcs(0, 0)).toEqual([])
})
