import type { Transaction } from '@electric-sql/pglite'
import { seedId, insert, type Row } from './rows'

/** Stored files that open: a path that ends in .pdf as a document, any other as a picture. */
export const seedFiles = (db: Transaction, files: (Row & { bucket: string; path: string })[]) =>
  insert(
    db,
    'files',
    files.map((file) => ({
      id: seedId(`file ${file.bucket}/${file.path}`),
      name: file.path.split('/').at(-1),
      ...(file.path.endsWith('.pdf')
        ? { mime_type: 'application/pdf', size: 646 }
        : { mime_type: 'image/png', size: 2900 }),
      is_demonstration: true,
      ...file,
    })),
  )
