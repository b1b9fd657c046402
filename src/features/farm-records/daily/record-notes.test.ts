/*
 * Checks how a sale's notes are split: a hyphen inside a tag belongs to it, one after a blank ends
 * it, and notes on the sale of a newborn stay whole.
 */
import { readRecordNotes } from './record-notes'

test.each([
  ['بيع: 17', '17', undefined, ''],
  ['بيع: A-102', 'A-102', undefined, ''],
  ['بيع: A-102 - نقداً', 'A-102', undefined, 'نقداً'],
  ['بيع: A-102 (نورة)', 'A-102', undefined, ''],
  ['بيع: ---', '---', undefined, ''],
  ['بيع مولود: B-7', undefined, undefined, 'بيع مولود: B-7'],
  [
    'بيع من المشتل: شتلات زيتون (20) — المشتري: تاجر الجملة — دفعة أولى',
    'شتلات زيتون',
    'تاجر الجملة',
    'دفعة أولى',
  ],
])('«%s» names %s, sold to %s, and leaves «%s»', (notes, source, buyer, note) => {
  expect(readRecordNotes(notes)).toEqual({ source, buyer, note })
})
