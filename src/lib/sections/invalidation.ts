/** The lists of sections in use, in the order in which they came. */
const lists = new Set<() => void>()

/** Loads every list of sections in use again; whoever writes sections by other ways calls it. */
export function invalidateAllSections() {
  for (const reload of [...lists]) reload()
}

export function reloadOnInvalidation(reload: () => void) {
  lists.add(reload)
  return () => {
    lists.delete(reload)
  }
}
