import { isOnline, readNetwork } from '@/platform/network'

/** A phone that can't tell counts as online: the request will show. */
export const deviceIsOffline = () =>
  readNetwork().then(
    (state) => !isOnline(state),
    () => false,
  )
