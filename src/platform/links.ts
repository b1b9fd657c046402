import * as WebBrowser from 'expo-web-browser'
import { Linking } from 'react-native'

export async function openAddress(address: string) {
  await Linking.openURL(address)
}

/** Opens a page in a browser window over the app. */
export async function openPageInApp(address: string) {
  await WebBrowser.openBrowserAsync(address)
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
