/*
 * Finds the words for a write by its path and completes them with the usual field names. The
 * patterns are sorted once at load, and `wordsOf` takes the first that fits.
 */
import type { RefusedWrite } from '@/lib/offline/refused-writes'
import { CURRENCY_SYMBOLS } from '@/ui/currencies'
import type { FieldWords, WriteWords } from '@/ui/forms/refused-area'
import * as areas from './areas'

/** What reads the same in most areas; an area's own word for it goes first. */
const USUAL_FIELDS: FieldWords = {
  address: 'العنوان',
  amount: 'المبلغ',
  assigned_to: 'المسؤول',
  branch_id: 'الفرع',
  city: 'المدينة',
  completed_at: 'تاريخ الإنجاز',
  cost: 'التكلفة',
  count: 'العدد',
  country: 'الدولة',
  created_at: null,
  currency: ['العملة', CURRENCY_SYMBOLS],
  customer_id: 'العميل',
  date: 'التاريخ',
  description: 'الوصف',
  due_date: 'تاريخ الاستحقاق',
  email: 'البريد الإلكتروني',
  end_date: 'تاريخ الانتهاء',
  farm_id: 'المزرعة',
  full_name: 'الاسم',
  images: 'الصور',
  location: 'الموقع',
  name: 'الاسم',
  notes: 'ملاحظات',
  phone: 'الهاتف',
  price: 'السعر',
  project_id: 'المشروع',
  quantity: 'الكمية',
  record_date: 'التاريخ',
  start_date: 'تاريخ البدء',
  title: 'العنوان',
  updated_at: null,
}

const patterns = Object.values(areas)
  .flatMap(({ writes }) => Object.entries(writes))
  .map(([pattern, words]) => ({
    parts: pattern.split('/'),
    stars: pattern.split('*').length,
    words,
  }))
  .sort((one, other) => other.parts.length - one.parts.length || one.stars - other.stars)

/** The words of the area that a write belongs to. */
export async function wordsOf(write: RefusedWrite): Promise<WriteWords & { fields: FieldWords }> {
  const path = write.path.split(/[/?]/)
  const fits = (part: string, index: number) =>
    part === '*' ? !!path[index] : part === path[index]
  // Words may be a function of the write, and its result may be a promise. A path that fits
  // nothing gets only a general noun.
  const found = patterns.find(({ parts }) => parts.every(fits))?.words ?? { kind: 'سجل' }
  const words = typeof found === 'function' ? await found(write) : found
  // An area's null also replaces the usual word, which hides that field.
  return { ...words, fields: { ...USUAL_FIELDS, ...words.fields } }
}
