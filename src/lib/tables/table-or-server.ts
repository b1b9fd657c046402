import { getSupportToken } from '../api'

/**
 * The tables answer for the signed-in person alone, so in support mode the REST server is asked for
 * the company that is being viewed. Call it inside the read: when support mode ends, the next reads
 * begin before the screens know of it.
 */
export const tableOrServer = <Answer>(askTable: () => Answer, askServer: () => Answer) =>
  getSupportToken() ? askServer() : askTable()
