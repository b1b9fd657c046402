/** In whole percent, 100 at most; of nothing it is 0. */
export const percentOf = (part: number, whole: number) =>
  whole > 0 ? Math.min(100, Math.round((part * 100) / whole)) : 0

export const completionRate = (completed: number, open: number) =>
  percentOf(completed, completed + open)

export const toneOf = (rate: number) => (rate >= 75 ? 'success' : rate >= 50 ? 'warning' : 'danger')
