import { parseJson } from '@/lib/json'
import { isRecord, nameIn } from '@/lib/offline/record-names'
import type { ListedWrite } from '@/lib/offline/refused-writes'
import type { EnteredValue } from '@/shell/banners/write-description'
import { getCurrencySymbol } from '@/ui/currencies'
import { formatDate } from '@/ui/format'
import { FIELD_VALUES, FIELDS, KINDS, VALUES } from './entry-words'

const ACTIONS: Record<string, string> = { POST: 'إضافة', DELETE: 'حذف' }

/** What stands for a row without a name: a use of supplies, a treatment, a vaccination. */
const TELLING_FIELDS = ['quantity_used', 'medicine', 'type']

const storedKey = /^[a-z][a-z\d_]*$/
const idOrAddress = /^([\da-f]{8}-[\da-f-]{27}$|https?:)/
const typedByHand = /name|title|note|description/
const arabic = /[\u0600-\u06ff]/

/** A write in people's words: what was done, to which record, and what was entered. */
export function describeWrite({ method, path, body, recordName, replacedFields }: ListedWrite) {
  const kind = path.split('/').reduce((found, part) => KINDS[part] ?? found, 'سجل')
  const isNew = method === 'POST'
  // A new record has its name in the body, and its path names what it belongs to.
  const names = isNew ? [nameIn(body), recordName] : [recordName ?? nameIn(body)]

  const valuesOf = (field: string, value: unknown, isReplaced: boolean): EnteredValue[] => {
    if (isRecord(value)) {
      return Object.entries(value).flatMap(([inner, part]) => valuesOf(inner, part, isReplaced))
    }
    const isEmpty = value === null || value === ''
    const text = isEmpty ? !isNew && '(فارغ)' : textOf(field, value)
    const label = FIELDS[field] ?? (typeof value === 'string' && arabic.test(value) && 'تفاصيل')
    return label && text ? [{ label, text, isReplaced }] : []
  }

  return {
    action: `${ACTIONS[method] ?? 'تعديل'} ${kind}`,
    name: names.filter(Boolean).join(' — '),
    entered: Object.entries(isRecord(body) ? body : {}).flatMap(([field, value]) =>
      valuesOf(field, value, replacedFields.includes(field)),
    ),
  }
}

function textOf(field: string, value: unknown): string | undefined {
  if (typeof value === 'boolean') return value ? 'نعم' : 'لا'
  if (Array.isArray(value)) {
    if (!value.length) return undefined
    const wordOf = (entry: unknown) =>
      FIELD_VALUES[field]?.[String(entry)] ??
      nameIn(entry) ??
      TELLING_FIELDS.map((name) => Object(entry)[name]).find(Boolean)
    return value.map(wordOf).filter(Boolean).join('، ') || String(value.length)
  }
  const text = String(value)
  // The details of a checklist's section travel as JSON in its notes.
  const { fields } = Object(parseJson(text))
  if (isRecord(fields)) return Object.values(fields).filter(Boolean).join('، ')
  if (FIELD_VALUES[field]) return FIELD_VALUES[field][text]
  if (field === 'currency') return getCurrencySymbol(text)
  if (idOrAddress.test(text)) return undefined
  return storedKey.test(text) && !typedByHand.test(field) ? VALUES[text] : formatDate(text)
}
