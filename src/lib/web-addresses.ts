import { openAddress } from '@/platform/links'
import { settings } from './settings'

/** What the server stored may lack its name, which only a browser adds by itself. */
export const wholeAddress = (address: string) =>
  address.trim().replace(/^\/(?!\/)/, `${settings.apiUrl.replace(/\/api$/, '')}/`)

/** Stored addresses come from people: only the web's own schemes may leave the app. */
export const isWebAddress = (address: string) => /^https?:\/\/[^\s/]/i.test(wholeAddress(address))

/** Opens a stored address outside the app; fails when it is not http or https. */
export async function openWebAddress(address: string) {
  if (!isWebAddress(address)) throw new Error('لا يمكن فتح هذا الرابط')
  await openAddress(wholeAddress(address))
}
