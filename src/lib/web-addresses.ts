import { openAddress } from '@/platform/links'
import { settings } from './settings'

/** Adds the server's name to a stored path, as a browser does by itself. */
export const wholeAddress = (address: string) =>
  address.trim().replace(/^\/(?!\/)/, `${settings.apiUrl.replace(/\/api$/, '')}/`)

/** People can type stored addresses, so the app opens only http and https. */
export const isWebAddress = (address: string) => /^https?:\/\/[^\s/]/i.test(wholeAddress(address))

/** Opens a stored address outside the app; throws when it is not http or https. */
export async function openWebAddress(address: string) {
  if (!isWebAddress(address)) throw new Error('لا يمكن فتح هذا الرابط')
  await openAddress(wholeAddress(address))
}
