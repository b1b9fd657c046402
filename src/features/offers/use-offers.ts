import { apiPatch } from '@/lib/api'
import { readRows, type RecordKind, useRecordList, useWrite } from '@/lib/records'
import type { Offer } from './offer'

export const offerKind: RecordKind<Offer> = {
  path: '/offers',
  readPage: () => readRows('/offers'),
  offlineCopy: () => ({ key: 'offers_list', seconds: 1800 }),
  created: { row: (body: Partial<Offer>) => ({ ...body, status: 'draft' }) },
  fallbacks: { read: 'فشل تحميل العروض', save: 'فشل إنشاء العرض', archive: 'فشل أرشفة العرض' },
}

/** All offers, invoices and receipts of the company, in one read. */
export function useOffers({ enabled = true } = {}) {
  const list = useRecordList(offerKind, {}, { enabled })
  const change = useWrite(
    ({ id, status }: Pick<Offer, 'id' | 'status'>) =>
      apiPatch(`/offers/${id}`, {
        status,
        ...(status === 'paid' && { paid_at: new Date().toISOString() }),
      }),
    { record: ({ id }) => id, fallback: 'فشل تحديث الحالة' },
  )
  return {
    ...list,
    updateOfferStatus: (id: string, status: string) => change.run({ id, status }),
    isChanging: change.isRunning,
  }
}
