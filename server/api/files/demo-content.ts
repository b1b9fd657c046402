import { drawPicture } from './demo-picture'
import type { StoredFile } from './stored-file'

/** What a file of the demonstration data holds. */
export const demoContent = ({ path, mime_type }: StoredFile) =>
  mime_type === 'application/pdf' ? writeDocument(path) : drawPicture(path)

/** A PDF of one page that names its file. A stored path holds nothing that would need escaping. */
function writeDocument(path: string) {
  const text = `BT /F1 20 Tf 60 760 Td (Tarvio demonstration document) Tj
    /F1 12 Tf 0 -30 Td (${path.split('/').at(-1)}) Tj ET`
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ]
  let body = '%PDF-1.4\n'
  let places = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`
  for (const [index, object] of objects.entries()) {
    places += `${String(body.length).padStart(10, '0')} 00000 n \n`
    body += `${index + 1} 0 obj\n${object}\nendobj\n`
  }
  const trailer = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}`
  return Buffer.from(`${body}${places}${trailer}\n%%EOF\n`, 'latin1')
}
