/** Whether one of these texts holds what somebody searches for, whatever its case. */
export const holdsSearch = (search: string, ...texts: (string | null | undefined)[]) =>
  texts.some((text) => (text ?? '').toLowerCase().includes(search.trim().toLowerCase()))
