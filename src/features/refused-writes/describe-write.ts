/*
 * Turns a refused write into an action, a name and lines of label and text. `wordsOf` supplies the
 * words, then the names of all ids in the body are read, and only then does `linesOf` walk the
 * fields, since it is synchronous and cannot read. It calls itself for nested records and leaves
 * values without a label to `lineWithoutWord`.
 */
import { isRecord, nameIn, readCopiedName } from '@/lib/offline/record-names'
import type { DescribedWrite } from '@/lib/offline/refused-writes'
import type { WriteDescription } from '@/shell/banners/write-description'
import { formatDate } from '@/ui/format'
import type { FieldWords, ValueTable } from '@/ui/forms/refused-area'
import { wordsOf } from './write-words'

const VERBS: Record<string, string> = { POST: 'إضافة', DELETE: 'حذف' }

const ID = /[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}/g
/**
 * `match` with the g flag returns whole matches and keeps no position between calls, as `test`
 * would.
 */
const isId = (text: string) => text.match(ID)?.[0] === text
const isKey = (text: string) => /^[a-z][a-z\d_]*$/.test(text)
const isAddress = (text: string) => /^https?:\S+$/.test(text)

type Line = { label: string; text: string }
type Reading = { fields: FieldWords; names: Map<string, string | undefined>; showsEmpty: boolean }

export async function describeWrite(write: DescribedWrite): Promise<WriteDescription> {
  const { method, body, recordName, replacedFields } = write
  const { kind, verb = VERBS[method] ?? 'تعديل', fields, unpacked = body } = await wordsOf(write)
  const isNew = method === 'POST'
  // A new record has its name in the body, and its path names what it belongs to.
  const titles = isNew ? [nameIn(body), recordName] : [recordName ?? nameIn(body)]

  const names: Reading['names'] = new Map()
  // Searching the JSON text finds nested ids too, and the Set reads each one once. Without ids,
  // `match` gives null, which makes an empty Set.
  for (const id of new Set(JSON.stringify(body ?? null).match(ID))) {
    names.set(id, await readCopiedName(id))
  }
  // The mark goes by the outer field, so all lines from one nested value share it.
  return {
    action: `${verb} ${kind}`,
    name: titles.filter(Boolean).join(' — '),
    entered: Object.entries(isRecord(unpacked) ? unpacked : {}).flatMap(([field, value]) =>
      linesOf(value, field, '', { fields, names, showsEmpty: !isNew }).map((line) => ({
        ...line,
        isReplaced: replacedFields.includes(field),
      })),
    ),
  }
}

function linesOf(value: unknown, field: string, within: string, reading: Reading): Line[] {
  const { fields, names, showsEmpty } = reading
  // The word for a field inside its parent goes before the general one. Null is a word too and
  // hides the field, so the search skips only undefined.
  const word = [fields[`${within}.${field}`], fields[field]].find((one) => one !== undefined)
  if (word === null || value === undefined) return []
  const [label, table] = typeof word === 'string' ? [word] : (word ?? [])
  // Passing `field` on as the parent makes `date` inside `treatments` look for `treatments.date`
  // first.
  const partsOf = (record: object) =>
    Object.entries(record).flatMap(([inner, part]) =>
      // What travels whole also holds the fields that were empty before.
      linesOf(part, inner, field, { ...reading, showsEmpty: false }),
    )

  if (isRecord(value)) return partsOf(value)
  // Makes a single value and a list alike. Zero and false stay, as only null and empty text are
  // dropped.
  const values = [value].flat().filter((one) => one !== null && one !== '')
  if (!values.length) return label && showsEmpty ? [{ label, text: '(فارغ)' }] : []
  if (values.every(isRecord)) {
    return values.map((row, index) => ({
      label: `${label ?? 'بند'} ${index + 1}`,
      text: partsOf(row)
        .map((part) => `${part.label}: ${part.text}`)
        .join('، '),
    }))
  }
  if (!label) return values.flatMap(lineWithoutWord)

  // Undefined marks a value that cannot be put in words. One such value turns the whole line into
  // a count, or into a mark for a single value.
  const texts = values.map((one) => {
    if (typeof one === 'boolean') return one ? 'نعم' : 'لا'
    const text = String(one)
    if (isId(text)) return names.get(text)
    if (isAddress(text)) return undefined
    return table ? (labelIn(table, text) ?? (isKey(text) ? undefined : text)) : formatDate(text)
  })
  // Pictures, and records of which the phone has no copy, can only be counted.
  const unnamed = Array.isArray(value) ? String(values.length) : '(محدَّد)'
  return [{ label, text: texts.every(Boolean) ? texts.join('، ') : unnamed }]
}

const labelIn = (table: ValueTable, key: string) => {
  const entry = Array.isArray(table) ? table.find(({ value }) => value === key) : Object(table)[key]
  return typeof entry === 'string' ? entry : (entry?.label as string | undefined)
}

/** What somebody may have typed still shows; keys, ids and switches say nothing without a word. */
function lineWithoutWord(value: unknown): Line[] {
  const text = String(value)
  if (isKey(text) || isId(text) || isAddress(text)) return []
  if (formatDate(text) !== text) return [{ label: 'تاريخ', text: formatDate(text) }]
  return [{ label: Number.isNaN(Number(text)) ? 'تفاصيل' : 'قيمة', text }]
}
