import { currentAccount } from '@/lib/account'
import { withTimeout } from '@/lib/api/time-limits'
import { cacheGet, cacheSet } from '@/lib/offline/cache'
import { isWebAddress, wholeAddress } from '@/lib/web-addresses'
import { downloadAsBase64 } from '@/platform/files'
import type { CompanySettings } from './company-settings'

const LOGO_WAIT_MS = 10_000
const COPY = 'company_logo'
const YEAR = 365 * 86_400

/** Whether a download begins like a PNG, JPEG, WebP or GIF: it may be a network's sign-in page. */
const isPicture = (base64: string) => /^(iVBORw0KGgo|\/9j\/|UklGR|R0lGOD)/.test(base64)

/**
 * The company's logo in Base64: the current one, or the one that this phone downloaded last, or
 * null. It never throws. `file` is the name of its temporary file in the cache folder.
 */
export async function readLogo(settings: CompanySettings | undefined, file: string) {
  const address = settings?.logo_url
  if (!address || !isWebAddress(address)) return null
  const account = currentAccount()
  const logo = await withTimeout(LOGO_WAIT_MS, (signal) =>
    downloadAsBase64(wholeAddress(address), file, signal),
  ).catch(() => '')
  if (!isPicture(logo)) return cacheGet<string>(COPY, account)
  void cacheSet(COPY, logo, YEAR, account)
  return logo
}
