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
  /** The name of the logo's temporary file in the cache folder. */
  logoFile: string
  /** The text before the file's name, if the phone can't share files. */
  savedText: string
  logTag: string
}

/** Without settings nothing is printed, because the VAT number and bank details would be missing. */
export const SETTINGS_UNKNOWN = 'تعذّر تحميل إعدادات الشركة'

const unknownSettings = (failure: unknown): never => {
  throw new Error(`${SETTINGS_UNKNOWN}\n${extractError(failure)}`)
}

/**
 * Prints a document to a PDF file and opens the share sheet. It never throws, and shows errors
 * itself. `toPrint` is a promise if the record is read again first. `lastKnown` are the settings
 * that are used if newer ones can't be read.
 */
export async function exportDocument(
  toPrint: PrintedDocument | Promise<PrintedDocument>,
  lastKnown: LastKnownSettings,
) {
  let document: PrintedDocument
  let settings: CompanySettings
  try {
    const newest = readSettingsNow(lastKnown).catch(unknownSettings)
    ;[document, settings] = await Promise.all([toPrint, newest])
  } catch (failure) {
    return platformAlert('خطأ', extractError(failure))
  }
  try {
    const logo = await readLogo(settings, document.logoFile)
    const printed = await printToFile(await withFont(document.page(settings, logo)))
    if (printed !== null) await sharePdf(printed, document)
  } catch (failure) {
    console.error(document.logTag, failure)
    platformAlert('خطأ', 'تعذّر إنشاء ملف PDF')
  }
}

async function sharePdf(printed: string, { kindWord, number, savedText }: PrintedDocument) {
  const name = `${`${kindWord}_${number}`.replace(/[^\w\u0600-\u06ff-]/g, '_')}.pdf`
  const address = await moveToDocuments(printed, name)
  if (!(await canShareFiles())) return platformAlert('PDF جاهز', savedText + name)
  await shareFile(address, {
    mimeType: 'application/pdf',
    dialogTitle: `${kindWord} ${number}`,
    typeIdentifier: 'com.adobe.pdf',
  })
}
