/*
 * Lists contracts with a search, status chips and totals, and holds the state of the sheets opened
 * from the list. Detail, menu and client picker share the one `opened` value, which names a sheet
 * and a contract id, so opening one replaces another. The contract itself is looked up in the
 * current rows by that id. A link arrives as a parameter, resets the filters, closes the open
 * sheet and marks its contract. The cards and the detail sheet share one `statusChange`.
 */
import { useEffect, useState } from 'react'
import { StyleSheet } from 'react-native'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { useFilter } from '@/lib/records'
import { matchesInCase } from '@/lib/text/search'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { FilterChips } from '@/ui/lists/filter-chip'
import { formatNumber } from '@/ui/format'
import { Column, Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { Text } from '@/ui/text'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { ClientPicker } from './client-picker'
import { type Contract, CONTRACT_STATUSES, valueTexts } from './contract'
import { ContractCard } from './contract-card'
import { ContractForm } from './contract-form'
import { ContractMenu } from './contract-menu'
import { ContractDetailModal } from './detail/contract-detail-modal'
import { useStatusChange } from './status-actions'
import { useContractRights } from './use-contract-rights'
import { contractKind, useContracts } from './use-contracts'

/**
 * The empty value stands for no filter by status. Cancelled contracts have no chip of their own
 * and appear under that one.
 */
const CHIPS = [
  { value: '', label: 'الكل' },
  { value: 'active', label: 'سارية' },
  { value: 'pending_signature', label: 'انتظار التوقيع' },
  { value: 'draft', label: 'مسودة' },
  { value: 'expired', label: 'منتهية' },
]

const HIGHLIGHT_MS = 3000

type Sheet = 'detail' | 'menu' | 'client'

/** The company's contracts for its staff; for customers, their own. */
export function ContractsScreen() {
  const { isClientView, canMutate } = useContractRights()
  const list = useContracts()
  const statusChange = useStatusChange()
  const [search, setSearch] = useFilter('', contractKind)
  const [status, setStatus] = useFilter('', contractKind)
  const [creating, setCreating] = useState(false)
  const [opened, setOpened] = useState<{ sheet: Sheet; id: string } | null>(null)
  const { highlighted, highlight } = useHighlightedContract(list.rows)

  // The search is cleared and any sheet closed, so that neither an earlier search nor an open
  // sheet hides what the link points to.
  const followLink = (filter: string, id?: string) => {
    setSearch('')
    // Accepts only the table's own keys: 'active' filters the list, while an unknown word, or an
    // inherited name such as 'toString', shows all statuses.
    setStatus(Object.hasOwn(CONTRACT_STATUSES, filter) ? filter : '')
    setOpened(null)
    // Also called without an id: this removes the mark of an earlier link and still raises the
    // count that is part of the list's `filterKey`.
    highlight(id)
  }
  useArrivingParam('filter', (filter) => followLink(filter))
  useArrivingParam('openId', (id) => followLink('', id))

  // `filter` returns a new array, so the sorting in place doesn't touch `list.rows`. If `other` is
  // the linked contract, the comparison gives 1 - 0 = 1 and moves it ahead; between two unmarked
  // contracts it gives 0, and the stable sort keeps their order.
  const rows = list.rows
    .filter(
      (contract) =>
        (!status || contract.status === status) &&
        matchesInCase(search, contract.title, contract.contract_number, contract.client_name),
    )
    .sort((one, other) => Number(other.id === highlighted.id) - Number(one.id === highlighted.id))

  const open = (sheet: Sheet) => (id: string) => setOpened({ sheet, id })
  const contract = useOpenRow(list.rows, opened?.id)
  // Only the sheet named in `opened` receives the contract. The detail sheet and the menu are
  // visible exactly while they have one, so passing undefined is what hides them.
  const shownIn = (sheet: Sheet) => ({
    contract: opened?.sheet === sheet ? contract : undefined,
    onClose: () => setOpened(null),
  })
  const archive = (id: string) =>
    platformConfirm(
      'أرشفة العقد',
      'هل أنت متأكد؟ تخرج دفعات العقد المدفوعة من حسابات الشركة، ويُحذف نهائياً بعد 10 أيام.',
      () => reportFailure(list.archive(id)),
    )
  // A search is named as the reason before the role is considered, because contracts may well
  // exist that just don't match it.
  const whyEmpty = () => {
    if (search) return 'لا توجد نتائج تطابق بحثك'
    return isClientView ? 'لا توجد عقود مسندة إليك حتى الآن' : 'أضف أول عقد بالضغط على +'
  }

  return (
    <Screen>
      <ScreenTitle title="العقود والاتفاقيات" />
      {isClientView ? (
        <Text size={13} color="mutedForeground" style={styles.subtitle}>
          عقودك الخاصة — يمكنك التوقيع على العقود المرسلة إليك
        </Text>
      ) : null}
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث بعنوان العقد أو العميل..."
        onAdd={canMutate ? () => setCreating(true) : undefined}
      />
      <FilterChips
        options={CHIPS.filter(({ value }) => !(isClientView && value === 'draft'))}
        value={status}
        onChange={setStatus}
      />
      <RecordList
        filterKey={`${status} ${search} ${highlighted.linksFollowed}`}
        list={{ ...list, rows }}
        loadingMessage="جار تحميل العقود..."
        header={<Figures contracts={list.loading || list.error ? null : list.rows} />}
        empty={{ icon: 'file-text', title: 'لا توجد عقود', description: whyEmpty() }}
        card={(contract) => (
          <ContractCard
            contract={contract}
            highlighted={highlighted.isOn && contract.id === highlighted.id}
            statusChange={statusChange}
            onPress={() => open('detail')(contract.id)}
            onMenu={() => open('menu')(contract.id)}
          />
        )}
      />
      <ContractForm visible={creating} onClose={() => setCreating(false)} />
      <ContractDetailModal
        {...shownIn('detail')}
        statusChange={statusChange}
        onAssignClient={open('client')}
      />
      <ContractMenu {...shownIn('menu')} onAssignClient={open('client')} onArchive={archive} />
      <ClientPicker {...shownIn('client')} />
    </Screen>
  )
}

/** The contract that a link points to: it stands first, and is highlighted for a moment. */
function useHighlightedContract(contracts: readonly Contract[]) {
  const [highlighted, setHighlighted] = useState<{
    id?: string
    isOn: boolean
    /**
     * Makes following the same link twice a change too, since id and `isOn` may be the same as
     * before.
     */
    linksFollowed: number
  }>({
    isOn: false,
    linksFollowed: 0,
  })
  // The countdown waits until the contract is in the list. Otherwise a link followed while the
  // rows still load could use up its three seconds unseen.
  const isListed = highlighted.isOn && contracts.some(({ id }) => id === highlighted.id)
  useEffect(() => {
    if (!isListed) return
    // Only `isOn` is switched off. The id stays, so the contract keeps its place at the top and
    // the list doesn't jump when the highlight fades.
    const timer = setTimeout(() => setHighlighted({ ...highlighted, isOn: false }), HIGHLIGHT_MS)
    // A new link replaces the state and runs this cleanup. Without it, the older timer would write
    // back the earlier id that it captured.
    return () => clearTimeout(timer)
  }, [isListed, highlighted])
  const highlight = (id?: string) =>
    setHighlighted(({ linksFollowed }) => ({ id, isOn: true, linksFollowed: linksFollowed + 1 }))
  return { highlighted, highlight }
}

/** The totals of all contracts, also during a search; dashes until these are loaded. */
function Figures({ contracts }: { contracts: readonly Contract[] | null }) {
  // A missing list stays missing through the optional call, so the helpers below print a dash
  // instead of a 0 that would claim there are no contracts.
  const withStatus = (status: string) => contracts?.filter((one) => one.status === status)
  const count = (some?: readonly Contract[] | null) => (some ? formatNumber(some.length) : '—')
  // Each currency gets its own line, as amounts in different currencies can't be added up.
  const worth = (some?: readonly Contract[] | null) => (some ? valueTexts(some).join('\n') : '—')
  return (
    <Column style={styles.figures}>
      <FigureTiles
        narrow
        figures={[
          { label: 'إجمالي المصاري', value: worth(contracts) },
          { label: 'قيمة السارية', value: worth(withStatus('active')), color: 'primary' },
        ]}
      />
      <FigureTiles
        narrow
        figures={[
          { label: 'عدد العقود', value: count(contracts) },
          { label: 'ساري', value: count(withStatus('active')), color: 'primary' },
          { label: 'انتظار التوقيع', value: count(withStatus('pending_signature')) },
        ]}
      />
    </Column>
  )
}

const styles = StyleSheet.create({
  subtitle: { paddingHorizontal: 16 },
  figures: { marginBottom: 12 },
})
