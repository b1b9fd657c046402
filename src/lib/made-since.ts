const CLOCKS_DIFFER_MS = 2000

/**
 * The server may list a record whose booking the phone has not heard of. Equal records are common,
 * so only one that was made since a waiting write began can be that write's.
 */
export const wasMadeSince = (madeAt: string | undefined, { queuedAt }: { queuedAt: number }) =>
  Date.parse(madeAt ?? '') >= queuedAt - CLOCKS_DIFFER_MS
