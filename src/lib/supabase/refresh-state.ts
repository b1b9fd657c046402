import { createState } from '../async/create-state'

/** The refresh token that the server last refused: the session with this token has ended. */
export const refusedRenewal = createState<{ token: string | null }>({ token: null })

let refreshing = false

/** True from the sending of a refresh until the client has stored or discarded its result. */
export const isRefreshing = () => refreshing

export const noteRefresh = (isRunning: boolean) => {
  refreshing = isRunning
}
