import { createState } from '../async/create-state'

/** The refresh token that the server last refused: the session that holds it is over. */
export const refusedRenewal = createState<{ token: string | null }>({ token: null })

let refreshing = false

/** From the sending of a refresh until the client has stored or given up what it brought. */
export const isRefreshing = () => refreshing

export const noteRefresh = (isRunning: boolean) => {
  refreshing = isRunning
}
