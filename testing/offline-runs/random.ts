/**
 * Generated runs begin with the same seed at each start, so that none fails by chance. `RUNS=…` draws
 * new ones; `SEED=… RUNS=1` repeats one run.
 */
export const FIRST_SEED = Number(process.env.SEED ?? (process.env.RUNS ? Date.now() % 1e9 : 1))

/** Chance that can be repeated: the same seed gives the same run. */
export function makeRandom(seed: number) {
  let state = seed >>> 0
  const next = () => {
    state = (state + 0x6d2b79f5) >>> 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
  return {
    chance: (probability: number) => next() < probability,
    between: (from: number, to: number) => from + Math.floor(next() * (to - from)),
    one: <T>(choices: readonly T[]) => choices[Math.floor(next() * choices.length)]!,
  }
}

export type Random = ReturnType<typeof makeRandom>
