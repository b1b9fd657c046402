import { getSupportToken } from '../api'

/**
 * The tables answer for the signed-in person alone, so in support mode the REST server is asked for
 * the company that is being viewed. This is decided as the read begins: when support mode ends, the
 * screens learn it later than the reads that follow.
 */
export const tableOrServer = <Answer>(askTable: () => Answer, askServer: () => Answer) =>
  getSupportToken() ? askServer() : askTable()
