import * as WebBrowser from 'expo-web-browser'
import { Linking } from 'react-native'

/** Stored addresses come from people: only the web's own schemes may leave the app. */
export const isWebAddress = (address: string) => /^https?:\/\/[^\s/]/i.test(address.trim())

function webAddress(address: string) {
  if (!isWebAddress(address)) throw new Error('لا يمكن فتح هذا الرابط')
  return address.trim()
}

/** Opens a stored address outside the app; fails when it is not http or https. */
export async function openWebAddress(address: string) {
  await Linking.openURL(webAddress(address))
}

/** Opens a page in a browser window over the app. */
export async function openPageInApp(address: string) {
  await WebBrowser.openBrowserAsync(webAddress(address))
}

/** People type numbers with Arabic or Persian digits, blanks and dashes; links know 0 to 9 alone. */
const digitsOf = (number: string) =>
  number.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) & 0xf)).replace(/[^\d+*#]/g, '')

export async function callNumber(number: string) {
  await Linking.openURL(`tel:${digitsOf(number).replaceAll('#', '%23')}`)
}

export async function writeEmail(address: string) {
  await Linking.openURL(`mailto:${encodeURIComponent(address.trim()).replaceAll('%40', '@')}`)
}

export async function openWhatsApp(number: string) {
  await Linking.openURL(`https://wa.me/${digitsOf(number).replace(/\D/g, '')}`)
}
