import { extractError } from '@/lib/errors'
import { moveToDocuments } from '@/platform/documents'
import { printToFile } from '@/platform/print'
import { canShareFiles, shareFile } from '@/platform/share'
import { platformAlert } from '@/ui/sheets/dialogs'
import type { CompanySettings } from './company-settings'
import { withFont } from './document-font'
import { readLogo } from './logo'
import { type LastKnownSettings, readSettingsNow } from './use-company-settings'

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

/** Without them a document would go out without its VAT number and bank details. */
export const SETTINGS_UNKNOWN = 'تعذّر تحميل إعدادات الشركة'

const unknownSettings = (failure: unknown): never => {
  throw new Error(`${SETTINGS_UNKNOWN}\n${extractError(failure)}`)
}

/**
 * Prints a document to a PDF file and hands it to the share sheet. It never fails, and tells what
 * went wrong itself. What is printed may still be on its way, read for this very document. `held` are
 * the settings of `useCompanySettings`, for want of newer ones.
 */
export async function exportDocument(
  read: PrintedDocument | Promise<PrintedDocument>,
  lastKnown: LastKnownSettings,
) {
  let document: PrintedDocument
  let settings: CompanySettings
  try {
    const newest = readSettingsNow(lastKnown).catch(unknownSettings)
    ;[document, settings] = await Promise.all([read, newest])
  } catch (failure) {
    return platformAlert('خطأ', extractError(failure))
  }
  try {
    const logo = await readLogo(settings, document.logoFile)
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
