let refreshing = false

/** From the sending of a refresh until the client has stored or given up what it brought. */
export const isRefreshing = () => refreshing

export const noteRefresh = (isRunning: boolean) => {
  refreshing = isRunning
}
