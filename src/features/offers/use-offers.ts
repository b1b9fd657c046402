/*
 * Describes how offers are read, kept offline and created, and gives screens the list with a way
 * to change a status. The list and its status writes share the `/offers` path.
 */
import { apiPatch } from '@/lib/api'
import { ownStep } from '@/lib/own-changes'
import { readRows, type RecordKind, useRecordList, useWrite } from '@/lib/records'
import { type Offer, OFFER_STATUS_LABELS } from './offer'

export const offerKind: RecordKind<Offer> = {
  path: '/offers',
  readPage: () => readRows('/offers'),
  // The copy's 1800 seconds are 30 minutes, against a week for templates.
  offlineCopy: () => ({ key: 'offers_list', seconds: 1800 }),
  created: { row: (body: Partial<Offer>) => ({ ...body, status: 'draft' }) },
  fallbacks: { read: 'فشل تحميل العروض', save: 'فشل إنشاء العرض', archive: 'فشل أرشفة العرض' },
}

/** All offers, invoices and receipts of the company, in one read. */
export function useOffers({ enabled = true } = {}) {
  // The status goes through ownStep with the one it had on screen. `paid_at` is sent with "paid"
  // alone; for other statuses the spread adds no field.
  const list = useRecordList(offerKind, {}, { enabled })
  const change = useWrite(
    ({ offer: { id, status }, next }: { offer: Offer; next: string }) =>
      apiPatch(
        `/offers/${id}`,
        {
          status: ownStep([status], next, OFFER_STATUS_LABELS),
          ...(next === 'paid' && { paid_at: new Date().toISOString() }),
        },
        { storedIn: { table: 'offers', id, path: '/offers' } },
      ),
    { record: ({ offer }) => offer.id, fallback: 'فشل تحديث الحالة' },
  )
  return {
    ...list,
    // Packs both arguments into one object, the form in which `change` takes its input.
    updateOfferStatus: (offer: Offer, next: string) => change.run({ offer, next }),
    isChanging: change.isRunning,
  }
}
