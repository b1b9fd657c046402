/*
 * Writes the diagnostic log to a file, as text or PDF, and offers it for sharing. Both exports
 * only describe their file and wording; one shared function makes the file, shares it or shows its
 * address, and reports failures. The log is read when an export starts, so the file can hold more
 * than the viewer shows.
 */
import { extractError } from '@/lib/errors'
import { getLogs } from '@/lib/log'
import { writeTextFile } from '@/platform/documents'
import { printToFile } from '@/platform/print'
import { canShareFiles, shareFile, type ShareOptions } from '@/platform/share'
import { platformAlert } from '@/ui/sheets/dialogs'
import { logAsPage, logAsText, logFileName } from './log-document'

type Exported = {
  make: () => Promise<string | null>
  share: ShareOptions
  /** The dialog that shows the file's address when nothing can be shared. */
  saved: [title: string, message: string]
  failed: string
}

/**
 * Making and sharing are both awaited inside the `try`, so either failure ends in the same alert.
 * A null address ends the export without any message.
 */
async function exportFile({ make, share, saved, failed }: Exported) {
  try {
    const address = await make()
    if (address === null) return
    if (await canShareFiles()) await shareFile(address, share)
    else platformAlert(saved[0], `${saved[1]}\n${address}`)
  } catch (failure) {
    platformAlert(failed, extractError(failure, 'فشل التصدير'))
  }
}

export const exportLogAsText = () =>
  exportFile({
    make: async () => {
      // One moment serves both the file name and the header, so the two can't disagree.
      const now = new Date()
      return writeTextFile(logFileName(now), logAsText(await getLogs(), now))
    },
    share: {
      mimeType: 'text/plain',
      dialogTitle: 'Share Tarvio Debug Log',
      typeIdentifier: 'public.plain-text',
    },
    saved: ['تصدير السجل', 'تم حفظ السجل في:'],
    failed: 'خطأ في التصدير',
  })

export const exportLogAsPdf = () =>
  exportFile({
    make: async () => printToFile(logAsPage(await getLogs(), new Date())),
    share: {
      mimeType: 'application/pdf',
      dialogTitle: 'Share Tarvio Debug Log (PDF)',
      typeIdentifier: 'com.adobe.pdf',
    },
    saved: ['تصدير PDF', 'تم حفظ الملف في:'],
    failed: 'خطأ في تصدير PDF',
  })
