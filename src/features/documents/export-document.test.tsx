import { apiGet } from '@/lib/api'
import { moveToDocuments } from '@/platform/documents'
import { downloadAsBase64, readAssetAsBase64 } from '@/platform/files'
import { printToFile } from '@/platform/print'
import { canShareFiles, shareFile } from '@/platform/share'
import { platformAlert } from '@/ui/dialogs'
import { exportDocument, type PrintedDocument } from './export-document'

jest.mock('@/lib/api', () => ({ apiGet: jest.fn() }))
jest.mock('@/platform/documents')
jest.mock('@/platform/files')
jest.mock('@/platform/print')
jest.mock('@/platform/share')
jest.mock('@/ui/dialogs')

const offer: PrintedDocument = {
  kindWord: 'عرض سعر',
  number: '../2026/7',
  page: (settings, logo) => `<style></style>${settings.vat_number} ${logo}`,
  logoFile: 'logo.png',
  savedText: 'حُفظ: ',
  logTag: '[export]',
}
const settings = { vat_number: '300', logo_url: 'https://files.test/logo.png' }
const NAME = 'عرض_سعر____2026_7.pdf'

beforeEach(() => {
  jest.resetAllMocks()
  jest.mocked(readAssetAsBase64).mockResolvedValue('FONT')
  jest.mocked(downloadAsBase64).mockResolvedValue('LOGO')
  jest.mocked(printToFile).mockResolvedValue('cache/1.pdf')
  jest.mocked(moveToDocuments).mockImplementation(async (_from, name) => `documents/${name}`)
  jest.mocked(canShareFiles).mockResolvedValue(true)
})

test('a document is printed with font and logo, and shared under a plain name', async () => {
  await exportDocument(offer, settings)
  expect(printToFile).toHaveBeenCalledWith(expect.stringMatching(/base64,FONT[^]*300 LOGO$/))
  expect(shareFile).toHaveBeenCalledWith(
    `documents/${NAME}`,
    expect.objectContaining({ mimeType: 'application/pdf', dialogTitle: 'عرض سعر ../2026/7' }),
  )
  expect(platformAlert).not.toHaveBeenCalled()
})

test('without font, logo and share sheet it is still printed, and its place is told', async () => {
  jest.mocked(readAssetAsBase64).mockRejectedValue(new Error('no font'))
  jest.mocked(downloadAsBase64).mockRejectedValue(new Error('no line'))
  jest.mocked(canShareFiles).mockResolvedValue(false)
  await exportDocument(offer, settings)
  expect(printToFile).toHaveBeenCalledWith('<style></style>300 null')
  expect(platformAlert).toHaveBeenCalledWith('PDF جاهز', `حُفظ: ${NAME}`)
})

test('unknown settings are read first, and without them nothing is printed', async () => {
  jest.mocked(apiGet).mockRejectedValueOnce(new Error('لا اتصال')).mockResolvedValueOnce(settings)
  await exportDocument(offer, undefined)
  expect(platformAlert).toHaveBeenCalledWith('خطأ', 'تعذّر تحميل إعدادات الشركة\nلا اتصال')
  expect(printToFile).not.toHaveBeenCalled()
  await exportDocument(offer, undefined)
  expect(printToFile).toHaveBeenCalledWith(expect.stringContaining('300 LOGO'))
})

test('a failed print is told, not thrown', async () => {
  jest.spyOn(console, 'error').mockImplementation()
  jest.mocked(moveToDocuments).mockRejectedValue(new Error('disk full'))
  await exportDocument(offer, settings)
  expect(platformAlert).toHaveBeenCalledWith('خطأ', 'تعذّر إنشاء ملف PDF')
})
