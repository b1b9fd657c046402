/*
 * Shows the sales records in tabs and opens the forms that change them. The four sources are read
 * together; their `rows` become entries for the cards, while their `counted` lists go to the
 * figures. The selected tab decides which entries are listed and which sources its loading and
 * error states depend on. One `form` state controls both forms, whether it is set by a card, an
 * add button or a link.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { DirectSales } from '@/features/stock'
import { failedReadsText } from '@/lib/tables'
import { useAddedAt, useFilter, useRecordWrites } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FailureLine } from '@/ui/states/failure-line'
import { FilterChips } from '@/ui/lists/filter-chip'
import { Column, Screen } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { statusOptions } from '@/ui/status-badge'
import { AddButtons, ROOM_FOR_BUTTONS } from './add-buttons'
import { FiguresBand } from './figures-band'
import { OPPORTUNITY_STATUSES, opportunityKind, type SalesOpportunity } from './opportunity'
import { DocumentCard, OppCard, UnifiedCard } from './sales-cards'
import {
  entriesByTab,
  recentEntries,
  type SalesEntry,
  type SalesTab,
  type StockEntry,
} from './sales-entries'
import { ManualSaleModal, OppForm } from './sales-forms'
import { SALES_TABS, SalesTabs, SectionHeader } from './sales-tabs'
import { StockCard } from './stock-card'
import { useSalesSources } from './use-sales-sources'

/**
 * The empty value means no filter by stage. Tapping the selected chip again also goes back to it.
 */
const stageChips = [{ value: '', label: 'الكل' }, ...statusOptions(OPPORTUNITY_STATUSES)]

/**
 * Without an `opportunity` the form adds a record. `kind` chooses between the two forms.
 */
type Form = { kind: 'crm' | 'manual'; opportunity?: SalesOpportunity }

/** Opportunities, manual sales, contracts, offers and the farms' stock, under their figures. */
export function SalesScreen() {
  const [tab, setTab] = useState<SalesTab>('all')
  const [stage, setStage] = useFilter('', opportunityKind)
  const [form, setForm] = useState<Form | null>(null)
  /** The opportunity that a link points to, until it is loaded and opened. */
  const [linkedId, setLinkedId] = useState<string | null>(null)
  // The id can arrive before the list is loaded, so it is kept for a later render. The tab and the
  // stage are reset so that the linked opportunity is in the visible list, and an open form is
  // closed because it would stop the linked one from opening.
  useArrivingParam('openId', (id) => {
    setTab('crm')
    setStage('')
    setForm(null)
    setLinkedId(id)
  })

  const openerFor = useRouteOpener()
  // Support mode is for reading: the add buttons, the forms and the deletion of opportunities are
  // not offered there.
  const mayWrite = !useSupportMode().isSupportMode
  const { archive } = useRecordWrites(opportunityKind)
  const sources = useSalesSources()
  const addedAt = useAddedAt(opportunityKind)
  const { opportunities, contracts, offers, stock } = sources
  const entries = entriesByTab(
    { opportunities: opportunities.rows, contracts: contracts.rows, offers: offers.rows },
    stock.rows,
  )
  const recent = recentEntries(entries.all)

  // The link holds the record's own id, so it is compared with `data.id` and not with the entry's
  // id, which starts with `crm:`.
  const linked = entries.crm.find(({ data }) => data.id === linkedId)
  // This sets state during rendering, so the id must be cleared here: the condition is then false
  // on the next render and the form opens once. In support mode the id is cleared too, but no form
  // opens.
  if (linked) {
    setLinkedId(null)
    // A form that was opened meanwhile stays, with what was typed there.
    if (mayWrite && !form) setForm({ kind: 'crm', opportunity: linked.data })
  }

  const { heading, reads, icon, empty } = SALES_TABS[tab]
  // A chosen stage outlives a change of tab, so it is applied to the CRM tab alone.
  const rows: readonly (SalesEntry | StockEntry)[] =
    tab === 'crm' && stage ? entries.crm.filter(({ data }) => data.status === stage) : entries[tab]
  // `needed` covers the sources of the selected tab, `failed` those of the whole screen. A failed
  // offers list is therefore reported on the contracts tab too, as the figures above it need both.
  const needed = reads.map((name) => sources[name])
  const failed = Object.values(sources).filter(({ failed }) => failed)
  const retry = () => failed.forEach(({ refresh }) => refresh())
  // One unfinished source is enough to count as loading. The heading then shows no count, since
  // the rows may be incomplete.
  const loading = needed.some(({ loading }) => loading)
  // An error takes the place of the list only if there is nothing to show. With rows on screen,
  // the failure line alone reports it.
  const error = rows.length === 0 ? needed.find(({ error }) => error)?.error : null

  /** Undefined if this person can't open the entry. */
  const entryOpener = ({ kind, data }: SalesEntry) => {
    // Contracts and offers are opened on their own screens, and `openerFor` decides whether that
    // is possible. Opportunities are edited in a form on this screen.
    if (kind === 'contract') return openerFor('/(app)/contracts')
    if (kind === 'offer') return openerFor('/(app)/offers')
    return mayWrite ? () => setForm({ kind, opportunity: data }) : undefined
  }
  // Deleting archives the record, after the person has confirmed it. A failure is reported, as
  // nothing else waits for the result.
  const askToDelete = ({ id }: SalesOpportunity) =>
    platformConfirm('حذف', 'هل أنت متأكد؟', () => reportFailure(archive(id)))

  // The order of the checks matters. Stock goes first because `entryOpener` doesn't accept it, and
  // the `all` tab comes before the kinds because it uses one card for them. What is left at the
  // end is an opportunity, CRM or manual.
  const card = (entry: SalesEntry | StockEntry) => {
    if (entry.kind === 'stock') return <StockCard row={entry.data} />
    const open = entryOpener(entry)
    if (tab === 'all') return <UnifiedCard entry={entry} onPress={open} />
    if (entry.kind === 'contract' || entry.kind === 'offer')
      return <DocumentCard entry={entry} onPress={open} />
    // Without the right to write `open` is undefined, so the card gets neither editing nor
    // deleting.
    const manage = open && { onEdit: open, onDelete: () => askToDelete(entry.data) }
    return <OppCard item={entry.data} manage={manage} />
  }
  // Both forms stay mounted, and at most one is visible. The hidden one gets no `opportunity`, so
  // a CRM record can't end up in the form for manual sales.
  const formOf = (kind: Form['kind']) => ({
    visible: form?.kind === kind,
    opportunity: form?.kind === kind ? form.opportunity : undefined,
    onClose: () => setForm(null),
  })

  return (
    <Screen>
      <FailureLine
        band
        text={failedReadsText(failed.map(({ name }) => name))}
        onRetry={retry}
        retrying={failed.some(({ retrying }) => retrying)}
      />
      {/* The figures scroll with the cards, because they would fill most of a phone's screen. */}
      <DirectSales stock={stock.rows}>
        <RecordList
          list={{ rows, loading, error, refresh: retry, addedAt }}
          loadingMessage="جاري التحميل..."
          empty={{ icon, ...empty }}
          shapeOf={({ kind }) => kind}
          card={card}
          header={
            <Column gap={8} style={styles.header}>
              <FiguresBand
                opportunities={opportunities.counted}
                contracts={contracts.counted}
                offers={offers.counted}
              />
              <SalesTabs selected={tab} onSelect={setTab} entries={entries} />
              {tab === 'crm' ? (
                <View style={styles.edgeToEdge}>
                  <FilterChips
                    options={stageChips}
                    value={stage}
                    onChange={(chosen) => setStage(chosen === stage ? '' : chosen)}
                  />
                </View>
              ) : null}
              {heading ? (
                <SectionHeader {...heading} count={loading || error ? undefined : rows.length} />
              ) : null}
              {tab === 'all' && recent.length > 0 ? (
                <Column gap={12}>
                  <SectionHeader title="آخر النشاطات" color="primary" count={recent.length} />
                  {recent.map((entry) => (
                    <UnifiedCard key={entry.id} entry={entry} onPress={entryOpener(entry)} />
                  ))}
                  <SectionHeader title="جميع السجلات" color="primary" />
                </Column>
              ) : null}
            </Column>
          }
          footer={<View style={styles.footer} />}
        />
      </DirectSales>
      {mayWrite ? <AddButtons tab={tab} onAdd={(kind) => setForm({ kind })} /> : null}
      <OppForm {...formOf('crm')} />
      <ManualSaleModal {...formOf('manual')} />
    </Screen>
  )
}

/**
 * The footer leaves space after the last card, so that the add buttons don't cover it.
 */
const styles = StyleSheet.create({
  header: { marginBottom: 12 },
  edgeToEdge: { marginHorizontal: -16 },
  footer: { height: ROOM_FOR_BUTTONS },
})
