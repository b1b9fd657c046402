/**
 * Keeps a telephone number in its order amid Arabic: without this, «+966 55 123» turns into
 * «123 55 966+».
 */
export const leftToRight = (text: string) => `\u2066${text}\u2069`
