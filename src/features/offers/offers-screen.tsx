/*
 * Lists the offers or the invoices of the company and opens the form and the details on top of
 * them. All documents come from one useOffers list, and the tab, the status and the search narrow
 * it in memory to `rows`, which feed both the list and the figures in the head. Links and stored
 * templates arrive through hooks that set the same state as the user's own taps. Card actions go
 * back through the list's write methods, some after a question.
 */
import { useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { useCompanySettings } from '@/features/documents'
import { useFilter } from '@/lib/records'
import { OFFICE_ROLES } from '@/lib/roles'
import { matchesSearch } from '@/lib/text/search'
import { useMayManage } from '@/lib/use-may-manage'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { reportOutcome } from '@/ui/sheets/confirm-write'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { TabBar } from '@/ui/bars/tab-host'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { useSingleStep } from '@/ui/use-single-run'
import { OfferFormModal } from './form/offer-form-modal'
import { isPending, type Offer, OFFER_STATUS_LABELS, type OfferType } from './offer'
import { OfferCard } from './offer-card'
import { OfferDetailsModal } from './offer-details-modal'
import { amountDueText } from './offer-sums'
import { OffersHead } from './offers-head'
import { usePendingTemplate } from './templates/pending-template'
import { useSaveAsTemplate } from './templates/template'
import { offerKind, useOffers } from './use-offers'

const TABS = [
  { id: 'invoice', label: 'الفواتير' },
  { id: 'offer', label: 'عروض الأسعار' },
]

/**
 * The empty value has no entry among the labels, so it falls back to the word for "all", and
 * hasStatus lets every status through for it.
 */
const STATUS_CHIPS = ['', 'draft', 'sent', 'accepted', 'paid', 'rejected'].map((value) => ({
  value,
  label: OFFER_STATUS_LABELS[value] ?? 'الكل',
}))

/**
 * Anything but "invoice", including a missing parameter, leads to the offers tab.
 */
const typeOfTab = (tab: unknown): OfferType => (tab === 'invoice' ? 'invoice' : 'offer')

/**
 * "pending" is a group of statuses and has no chip of its own; it can come in through a link's
 * `filter`. For an invoice it covers a draft as well, for an offer just sent and under_review.
 */
const hasStatus = (offer: Offer, wanted: string) =>
  wanted === 'pending' ? isPending(offer) : !wanted || offer.status === wanted

export function OffersScreen() {
  const canMutate = useMayManage(OFFICE_ROLES)
  const [shownType, setShownType] = useState<OfferType>('offer')
  const [status, setStatus] = useFilter('', offerKind)
  const [search, setSearch] = useFilter('', offerKind)
  // Null means closed, an empty object a blank form, and `prefill` a form started from a template.
  const [form, setForm] = useState<{ prefill?: Partial<Offer> } | null>(null)
  // The id is kept instead of the offer, so that the details show the row as it is in the list
  // now. The lookup uses the unfiltered rows, so a changed status doesn't take the open document
  // out of reach.
  const [openedId, setOpenedId] = useState<string | null>(null)

  // A link sets the whole view, so that no filter of the last visit remains.
  const { tab, filter } = useLocalSearchParams<{ tab?: string; filter?: string }>()
  const followLink = () => {
    setShownType(typeOfTab(tab))
    setStatus(filter ?? '')
    setSearch('')
  }
  // Either parameter triggers the same function, which reads both, so it makes no difference which
  // of them arrives.
  useArrivingParam('tab', followLink)
  useArrivingParam('filter', followLink)
  // The type is split off because the form takes it from the shown tab, not from `prefill`. The
  // tab must therefore be switched along with opening the form. A template without one of these
  // two types keeps the current tab.
  usePendingTemplate(({ type, ...prefill }) => {
    if (!canMutate) return
    if (type === 'offer' || type === 'invoice') setShownType(type)
    setForm({ prefill })
  })

  const list = useOffers()
  const { settings } = useCompanySettings()
  const saveAsTemplate = useSaveAsTemplate()
  // The shown type is always offer or invoice, so receipts in the shared list don't appear here.
  // The search looks at the number and the client's name.
  const rows = list.rows.filter(
    (offer) =>
      offer.type === shownType &&
      hasStatus(offer, status) &&
      matchesSearch(search, offer.offer_number, offer.client_name),
  )

  // One step serves the whole screen: while it runs, `step.running` marks every card as changing,
  // not just the one that was tapped.
  const step = useSingleStep((offer: Offer, next: string) =>
    reportFailure(list.updateOfferStatus(offer, next)),
  )
  // Marking an invoice as paid asks first, because it records money in the sales. Any other
  // change, such as an offer going to accepted or to paid, runs at once. The confirmed write
  // bypasses `step`, so its card is marked through `list.isChanging`.
  const changeStatus = (offer: Offer, next: string) => {
    if (next !== 'paid' || offer.type !== 'invoice') return void step.run(offer, next)
    platformConfirm(
      'تحديد كمدفوع',
      'سيتم تسجيل قيمة هذه الفاتورة في المبيعات. هل تريد المتابعة؟',
      () =>
        reportOutcome(
          list.updateOfferStatus(offer, next),
          `تم تسجيل مبلغ ${amountDueText(offer)} في المبيعات`,
        ),
    )
  }
  // The sentence about money leaving the accounts is added for a paid invoice alone; a paid offer
  // or an unpaid invoice gets the plain question.
  const askToArchive = ({ id, type, status }: Offer) => {
    const isCounted = type === 'invoice' && status === 'paid'
    const money = isCounted ? 'يخرج مبلغ الفاتورة من حسابات الشركة، و' : ''
    platformConfirm('أرشفة', `هل أنت متأكد؟ ${money}يُحذف المستند نهائياً بعد 10 أيام.`, () =>
      reportFailure(list.archive(id)),
    )
  }

  return (
    <Screen>
      <OffersHead offers={list.loading || list.error ? null : rows} />
      <TabBar
        fill
        tabs={TABS}
        selected={shownType}
        onSelect={(id) => setShownType(typeOfTab(id))}
      />
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث..."
        onAdd={canMutate ? () => setForm({}) : undefined}
      />
      <FilterChips options={STATUS_CHIPS} value={status} onChange={setStatus} />
      <RecordList
        filterKey={`${shownType} ${status} ${search}`}
        list={{ ...list, rows }}
        empty={{
          icon: 'tag',
          title: shownType === 'invoice' ? 'لا توجد فواتير' : 'لا توجد عروض',
          description: canMutate ? 'اضغط + لإنشاء جديد' : undefined,
        }}
        card={(offer) => (
          <OfferCard
            offer={offer}
            companySettings={settings}
            canMutate={canMutate}
            isChanging={step.running || list.isChanging(offer.id)}
            onOpen={() => setOpenedId(offer.id)}
            onStatusChange={(next) => changeStatus(offer, next)}
            onSaveAsTemplate={() => saveAsTemplate(offer)}
            onArchive={() => askToArchive(offer)}
          />
        )}
      />
      <OfferFormModal
        visible={form !== null}
        type={shownType}
        prefill={form?.prefill}
        companySettings={settings}
        onClose={() => setForm(null)}
      />
      <OfferDetailsModal
        offer={useOpenRow(list.rows, openedId)}
        companySettings={settings}
        onClose={() => setOpenedId(null)}
      />
    </Screen>
  )
}
