import type { ShareOptions } from './share'

export const canShareFiles = async () => true

/** In the browser, sharing a file means saving it. */
export async function shareFile(address: string, _options: ShareOptions) {
  const link = document.createElement('a')
  link.href = address
  link.download = decodeURIComponent(new URL(address).hash.slice(1))
  link.click()
}
