import { extractError } from '@/lib/errors'
import { moveToDocuments } from '@/platform/documents'
import { downloadAsBase64 } from '@/platform/files'
import { isWebAddress } from '@/platform/links'
import { printToFile } from '@/platform/print'
import { canShareFiles, shareFile } from '@/platform/share'
import { platformAlert } from '@/ui/dialogs'
import type { CompanySettings } from './company-settings'
import { withFont } from './document-font'
import { readCompanySettings } from './use-company-settings'

export type PrintedDocument = {
  /** «فاتورة», «عقد»: with the number it names the file. */
  kindWord: string
  number: string
  page: (settings: CompanySettings, logoBase64: string | null) => string
  /** Where the logo lies in the cache folder meanwhile. */
  logoFile: string
  /** Stands before the file's name where nothing can be shared. */
  savedText: string
  logTag: string
}

const LOGO_WAIT_MS = 10_000

/** Null when there is none or it doesn't come in time: the document is printed all the same. */
async function fetchLogoBase64(address: string | null | undefined, logoFile: string) {
  if (!address || !isWebAddress(address)) return null
  const download = new AbortController()
  const timer = setTimeout(() => download.abort(), LOGO_WAIT_MS)
  return downloadAsBase64(address, logoFile, download.signal)
    .catch(() => null)
    .finally(() => clearTimeout(timer))
}

/** Without them a document would go out without its VAT number and bank details. */
export const SETTINGS_UNKNOWN = 'تعذّر تحميل إعدادات الشركة'

/**
 * Prints a document to a PDF file and hands it to the share sheet. It never fails, and tells what
 * went wrong itself. `held` are the settings of `useCompanySettings`; unknown ones are read first.
 */
export async function exportDocument(document: PrintedDocument, held: CompanySettings | undefined) {
  let settings = held
  try {
    settings ??= await readCompanySettings()
  } catch (failure) {
    return platformAlert('خطأ', `${SETTINGS_UNKNOWN}\n${extractError(failure)}`)
  }
  try {
    const logo = await fetchLogoBase64(settings.logo_url, document.logoFile)
    const printed = await printToFile(await withFont(document.page(settings, logo)))
    if (printed !== null) await handOver(printed, document)
  } catch (failure) {
    console.error(document.logTag, failure)
    platformAlert('خطأ', 'تعذّر إنشاء ملف PDF')
  }
}

async function handOver(printed: string, { kindWord, number, savedText }: PrintedDocument) {
  const name = `${`${kindWord}_${number}`.replace(/[^\w\u0600-\u06ff-]/g, '_')}.pdf`
  const address = await moveToDocuments(printed, name)
  if (!(await canShareFiles())) return platformAlert('PDF جاهز', savedText + name)
  await shareFile(address, {
    mimeType: 'application/pdf',
    dialogTitle: `${kindWord} ${number}`,
    typeIdentifier: 'com.adobe.pdf',
  })
}
