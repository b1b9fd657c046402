/*
 * Tests the export of a document from its settings to the shared file. Network, cache, files,
 * printing, sharing and alerts are mocked, while the code for font, logo and settings runs for
 * real. `beforeEach` prepares a run in which each step succeeds, and the tests then change single
 * steps. What `printToFile` receives shows which font, settings and logo were used.
 */
import { apiGet, apiGetFast } from '@/lib/api'
import { cacheGet } from '@/lib/offline/cache'
import { moveToDocuments } from '@/platform/documents'
import { downloadAsBase64, readAssetAsBase64 } from '@/platform/files'
import { printToFile } from '@/platform/print'
import { canShareFiles, shareFile } from '@/platform/share'
import { platformAlert } from '@/ui/sheets/dialogs'
import { exportDocument, type PrintedDocument } from './export-document'
import type { LastKnownSettings } from './use-company-settings'

jest.mock('@/lib/api', () => ({ apiGet: jest.fn(), apiGetFast: jest.fn() }))
jest.mock('@/lib/offline/cache')
jest.mock('@/platform/documents')
jest.mock('@/platform/files')
jest.mock('@/platform/print')
jest.mock('@/platform/share')
jest.mock('@/ui/sheets/dialogs')

/**
 * The number contains dots and slashes, which mustn't reach the file's name, where they would act
 * as a path.
 */
const offer: PrintedDocument = {
  kindWord: 'عرض سعر',
  number: '../2026/7',
  // `withFont` inserts the font after `<style>`, so without this tag the tests couldn't see it.
  page: (settings, logo) => `<style></style>${settings.vat_number} ${logo}`,
  logoFile: 'logo.png',
  savedText: 'حُفظ: ',
  logTag: '[export]',
}
const settings = { vat_number: '300', logo_url: 'https://files.test/logo.png' }
const LOGO = 'iVBORw0KGgo='
/**
 * Each forbidden character becomes one underscore. The four in a row are the one that joins word
 * and number, followed by those for `../`.
 */
const NAME = 'عرض_سعر____2026_7.pdf'

beforeEach(() => {
  // The reset also removes the mocks' answers, so they are all set again below.
  jest.resetAllMocks()
  jest.mocked(readAssetAsBase64).mockResolvedValue('FONT')
  jest.mocked(downloadAsBase64).mockResolvedValue(LOGO)
  jest.mocked(cacheGet).mockResolvedValue(null)
  jest.mocked(apiGetFast).mockResolvedValue(settings)
  jest.mocked(printToFile).mockResolvedValue('cache/1.pdf')
  // Returns an address with the name it was given, so that the test of `shareFile` also checks
  // that name.
  jest.mocked(moveToDocuments).mockImplementation(async (_from, name) => `documents/${name}`)
  jest.mocked(canShareFiles).mockResolvedValue(true)
})

test('a document is printed with font and logo, and shared under a plain name', async () => {
  await exportDocument(offer, settings)
  // `[^]*` matches line breaks too, which stand between the font faces.
  expect(printToFile).toHaveBeenCalledWith(
    expect.stringMatching(/base64,FONT[^]*300 iVBORw0KGgo=$/),
  )
  expect(shareFile).toHaveBeenCalledWith(
    `documents/${NAME}`,
    expect.objectContaining({ mimeType: 'application/pdf', dialogTitle: 'عرض سعر ../2026/7' }),
  )
  expect(platformAlert).not.toHaveBeenCalled()
})

test('without font, logo and share sheet a document is still printed, and an alert names its file', async () => {
  jest.mocked(readAssetAsBase64).mockRejectedValue(new Error('no font'))
  jest.mocked(downloadAsBase64).mockRejectedValue(new Error('no line'))
  jest.mocked(canShareFiles).mockResolvedValue(false)
  await exportDocument(offer, settings)
  // The style tag stays empty because no font was read, and the logo is null because the cache has
  // no earlier one either.
  expect(printToFile).toHaveBeenCalledWith('<style></style>300 null')
  expect(platformAlert).toHaveBeenCalledWith('PDF جاهز', `حُفظ: ${NAME}`)
})

test('unknown settings are read first, and without them nothing is printed', async () => {
  // Without last known settings they are read through `apiGet`. It fails once and then answers, so
  // the second export shows that a failure doesn't block the next try.
  jest.mocked(apiGet).mockRejectedValueOnce(new Error('لا اتصال')).mockResolvedValueOnce(settings)
  await exportDocument(offer, undefined)
  expect(platformAlert).toHaveBeenCalledWith('خطأ', 'تعذّر تحميل إعدادات الشركة\nلا اتصال')
  expect(printToFile).not.toHaveBeenCalled()
  await exportDocument(offer, undefined)
  expect(printToFile).toHaveBeenCalledWith(expect.stringContaining(`300 ${LOGO}`))
})

test('the settings are read for each document; without an answer the last known ones are printed', async () => {
  // Looks at the last call only, because the earlier exports of this test have printed too.
  const expectPrinted = async (lastKnown: LastKnownSettings, vatNumber: string) => {
    await exportDocument(offer, lastKnown)
    expect(printToFile).toHaveBeenLastCalledWith(expect.stringContaining(`</style>${vatNumber}`))
  }
  jest.mocked(apiGetFast).mockResolvedValue({ vat_number: '301' })
  await expectPrinted(settings, '301')
  // The server doesn't have them yet.
  await expectPrinted({ ...settings, waiting: 'change' }, '300')
  jest.mocked(apiGetFast).mockRejectedValue(new Error('no line'))
  await expectPrinted(settings, '300')
})

test('a logo that can’t be downloaded is printed as it was last downloaded', async () => {
  // One of the downloads below never ends, so only a timer can stop the wait for it.
  jest.useFakeTimers()
  jest.mocked(cacheGet).mockResolvedValue('KEPT')
  const signInPage = btoa('<!doctype html>')
  // The download fails, delivers a web page instead of an image, or never answers.
  for (const download of [Promise.reject(new Error()), signInPage, new Promise<never>(() => {})]) {
    jest.mocked(downloadAsBase64).mockReturnValue(Promise.resolve(download))
    const printing = exportDocument(offer, settings)
    // Must cover the time limit for the logo; with less, the last round would wait forever, as
    // fake time doesn't pass by itself.
    await jest.advanceTimersByTimeAsync(10_000)
    await printing
    expect(printToFile).toHaveBeenLastCalledWith(expect.stringContaining('300 KEPT'))
  }
  jest.useRealTimers()
})

test('a failed print shows an alert and throws no error', async () => {
  jest.spyOn(console, 'error').mockImplementation()
  // The PDF is already printed when this fails, so the alert also covers the steps after printing.
  jest.mocked(moveToDocuments).mockRejectedValue(new Error('disk full'))
  await exportDocument(offer, settings)
  expect(platformAlert).toHaveBeenCalledWith('خطأ', 'تعذّر إنشاء ملف PDF')
})
