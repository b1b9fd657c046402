import { getSupportToken } from '../api'

/**
 * The tables answer for the signed-in person alone, so in support mode the REST server is asked for
 * the company that is being viewed. Call it when the read begins, because screens learn the end of
 * support mode later than the next reads begin.
 */
export const tableOrServer = <Answer>(askTable: () => Answer, askServer: () => Answer) =>
  getSupportToken() ? askServer() : askTable()
