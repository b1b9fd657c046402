/** One of the things that a form or a filter offers; `detail` tells equal labels apart. */
export type Option = { value: string; label: string; detail?: string | null; color?: string }

/** The label of a stored key: the key itself where the table lacks it, a dash where there is none. */
export const labelOf = (labels: Record<string, string>, key: string | null | undefined) =>
  key ? (labels[key] ?? key) : '—'

export const optionsOf = (labels: Record<string, string>): Option[] =>
  Object.entries(labels).map(([value, label]) => ({ value, label }))

/** Removes the value if it is chosen, and adds it if it isn't. */
export const toggled = (chosen: readonly string[], value: string) =>
  chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value]
