import { isOnline, readNetwork } from '@/platform/network'

/** A phone that can't tell counts as online, because the request will show it. */
export const deviceIsOffline = () =>
  readNetwork().then(
    (state) => !isOnline(state),
    () => false,
  )
