/*
 * Reads the saved templates, counts their use and turns a document into a new one. Writes that
 * still wait are laid over the rows that were read, so a use counts on screen before the server
 * has answered. A template keeps the type, items, notes and VAT percentage of its document, but
 * not the client, the discount or the dates.
 */
import { amountOf } from '@/lib/amount'
import { apiPatch, apiPost } from '@/lib/api'
import {
  readRows,
  type RecordKind,
  useAddedAt,
  useRecord,
  useWrite,
  type Waiting,
  type UnseenWrite,
  WEEK,
  withWaitingWrite,
} from '@/lib/records'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { itemsOf, type Offer, offerKindWord } from '../offer'

export type TemplateData = Partial<Pick<Offer, 'type' | 'items' | 'notes' | 'vat_percent'>>

/** The parts of an offer or an invoice that can be used again. */
export type OfferTemplate = {
  id: string
  name: string
  description: string | null
  template_data: TemplateData
  use_count?: number | null
  last_used_at?: string | null
}

export const templateKind: RecordKind<OfferTemplate> = {
  path: '/templates',
  fallbacks: { archive: 'تعذر حذف القالب' },
}

/**
 * A use is recognised by its path, which must match the one that countUse patches. Other writes
 * get the general treatment. A template used 4 times shows 5, and a missing count becomes 1. The
 * time is that of queueing, so a write that waits for hours doesn't look like a use made just now.
 */
function withWaitingTemplate(rows: Waiting<OfferTemplate>[], write: UnseenWrite) {
  const used = rows.find(({ id }) => write.path === `/templates/${id}/use`)
  if (!used) return withWaitingWrite(templateKind)(rows, write)
  const use_count = (used.use_count ?? 0) + 1
  const last_used_at = new Date(write.queuedAt).toISOString()
  return rows.map((row) => (row === used ? { ...row, use_count, last_used_at } : row))
}

export function useTemplates() {
  const { data, applyWritesTo, ...state } = useRecord<Waiting<OfferTemplate>[]>({
    key: ['/templates'],
    read: async () => (await readRows<OfferTemplate>('/templates')).rows,
    everyVisit: true,
    offlineCopy: { key: 'templates_list', seconds: WEEK },
    applyWrite: withWaitingTemplate,
  })
  const use = useWrite((id: string) => apiPatch(`/templates/${id}/use`, {}), {
    record: (id) => id,
    quiet: true,
  })
  // Before any data is there, the waiting writes are applied to an empty list, so `rows` is an
  // array in every state.
  return {
    ...state,
    rows: data ?? applyWritesTo([]),
    addedAt: useAddedAt(templateKind),
    countUse: use.run,
  }
}

/** Returns the action that asks, saves a document as a template and shows the result. */
export function useSaveAsTemplate() {
  const { run } = useWrite(
    (offer: Offer) =>
      apiPost('/templates', {
        name: `${offerKindWord(offer.type)} — ${offer.offer_number}`,
        description: offer.notes || null,
        template_data: {
          type: offer.type,
          items: itemsOf(offer),
          notes: offer.notes ?? '',
          vat_percent: amountOf(offer.vat_percent),
        },
      }),
    { record: ({ id }) => id, quiet: true },
  )
  // The items pass through itemsOf, so blank lines aren't saved unless all are blank. The success
  // alert depends on a truthy result of reportFailure.
  return (offer: Offer) =>
    platformConfirm('حفظ كقالب', 'هل تريد حفظ هذا المستند كقالب لإعادة الاستخدام؟', async () => {
      if (await reportFailure(run(offer), 'تعذر حفظ القالب'))
        platformAlert('تم', 'تم حفظ القالب بنجاح')
    })
}
