import { toServerTime } from './request'

/**
 * A new name for a write, in the form of a UUID: the time comes first, so that two phones or two
 * starts of the app can't arrive at the same one even where random numbers are poor.
 */
export function newWriteKey() {
  const time = toServerTime().toString(16).padStart(12, '0')
  const random = (digits: number) =>
    Array.from({ length: digits }, () => Math.floor(Math.random() * 16).toString(16)).join('')
  const variant = '89ab'[Math.floor(Math.random() * 4)]
  return `${time.slice(0, 8)}-${time.slice(8)}-7${random(3)}-${variant}${random(3)}-${random(12)}`
}
