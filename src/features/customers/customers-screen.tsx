/*
 * Lists customers with search, filters and, for those who may manage them, adding, editing and
 * archiving. The search text and the filter are merged into `filters`, which drive the record
 * list. One `sheet` state decides which of the detail view, the form or the archive dialog is
 * open, so opening one replaces another. The detail view prefers the row from the loaded list and
 * falls back to the customer it was opened with.
 */
import { useState } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'
import { useAskToDeleteLogin } from '@/features/users'
import { useBranchChoices } from '@/lib/choices'
import { useFilter, useRecordList } from '@/lib/records'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useDebounced } from '@/lib/async/use-debounced'
import { useMayManage } from '@/lib/use-may-manage'
import { ConfirmDialog } from '@/ui/sheets/confirm-dialog'
import { reportFailure } from '@/ui/sheets/dialogs'
import { formatRowCount } from '@/ui/format'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { useSingleRun } from '@/ui/use-single-run'
import { type Customer, customerKind } from './customer'
import { CustomerCard } from './customer-card'
import { CustomerDetailModal } from './customer-detail-modal'
import { CustomerFilter, isFiltered, NO_FILTER } from './customer-filter'
import { CustomerFormModal } from './customer-form-modal'

/**
 * A form without a customer adds a new one; the other two sheets can't exist without a customer.
 */
type Sheet = { is: 'detail' | 'archive'; customer: Customer } | { is: 'form'; customer?: Customer }

/** The register of customers and investors. */
export function CustomersScreen() {
  const [search, setSearch] = useFilter('', customerKind)
  const [filter, setFilter] = useFilter(NO_FILTER, customerKind)
  // Null means that no sheet is open. Pressing edit in the detail view swaps the value directly,
  // with no close in between.
  const [sheet, setSheet] = useState<Sheet | null>(null)
  const close = () => setSheet(null)

  const { role } = useAuth()
  const canManage = useMayManage()
  const { width } = useWindowDimensions()
  // Inactive branches are included so that customers who still belong to one show its name. The
  // same options feed the branch filter of admin-like roles.
  const branches = useBranchChoices({ inactiveToo: true }).options
  // The search field keeps the raw text, while the list gets it trimmed and delayed, so typing
  // doesn't start a query per key. Chip changes aren't delayed. The values also form the list's
  // `filterKey`: status 'vip', any branch and the search 'CLT' give "vip,all,CLT".
  const filters = { ...filter, search: useDebounced(search.trim()) }
  // `error` is taken out because the list below receives a fixed message in its place, and
  // `archive` because only the dialog needs it.
  const { archive, error, ...list } = useRecordList(customerKind, filters)
  const askToDeleteLogin = useAskToDeleteLogin('العميل / المستثمر')

  // The customer is read before the first await and kept, since `close` clears the sheet. A failed
  // archive returns early, which leaves the dialog open for another try. The question about
  // deleting the login comes last, and only for a customer who has one linked.
  const archiving = useSingleRun(async () => {
    const customer = sheet?.customer
    if (!customer || !(await reportFailure(archive(customer.id)))) return
    close()
    if (customer.user_id) askToDeleteLogin(customer.user_id)
  })
  // Undefined for those who may not manage customers; the toolbar and the empty list then both get
  // no add action.
  const add = canManage ? () => setSheet({ is: 'form' }) : undefined
  const edit = (customer: Customer) => setSheet({ is: 'form', customer })
  const askToArchive = (customer: Customer) => setSheet({ is: 'archive', customer })
  // Linking takes time, and another sheet may be open when it ends. The updater therefore looks at
  // the current state: if A's link finishes while B is open, B stays; if A is still open, its
  // customer is replaced and the kind of sheet is kept.
  const keepLinkedLogin = (customer: Customer) =>
    setSheet((open) => (open?.customer?.id === customer.id ? { ...open, customer } : open))

  // Gives undefined when there is no customer, no branch, or no option with that id, for example
  // while the branches are still loading.
  const branchOf = (customer?: Customer) =>
    branches.find(({ value }) => value === customer?.branch_id)?.label
  // After a reload only the first page is loaded, perhaps without this customer.
  const opened =
    sheet?.is === 'detail'
      ? (list.rows.find(({ id }) => id === sheet.customer.id) ?? sheet.customer)
      : undefined

  return (
    <Screen>
      <ScreenTitle title="العملاء / المستثمرون">
        {list.loading || error || list.isOutdated ? null : (
          <Counts customers={list.rows} hasMore={list.hasMore} />
        )}
      </ScreenTitle>
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث بالاسم، الرمز، أو الجوال..."
        onAdd={add}
      >
        <CustomerFilter
          filter={filter}
          onChange={setFilter}
          branches={isAdminLike(role) ? branches : []}
        />
      </ListToolbar>
      <View style={styles.list}>
        <RecordList
          filterKey={`${Object.values(filters)}`}
          list={{ ...list, error: error && 'فشل تحميل العملاء. يرجى المحاولة مجدداً.' }}
          columns={width >= 768 ? 2 : 1}
          loadingMessage="جار تحميل العملاء / المستثمرين..."
          empty={{
            icon: 'user-check',
            title: 'لا يوجد عملاء / مستثمرون',
            description:
              search || isFiltered(filter)
                ? 'لا توجد نتائج لبحثك'
                : 'ابدأ بإضافة أول عميل / مستثمر',
            actionLabel: 'إضافة',
            onAction: add,
          }}
          card={(customer) => (
            <CustomerCard
              customer={customer}
              branchName={branchOf(customer)}
              canManage={canManage}
              onPress={() => setSheet({ is: 'detail', customer })}
              onEdit={() => edit(customer)}
              onArchive={() => askToArchive(customer)}
            />
          )}
        />
      </View>
      <CustomerDetailModal
        customer={opened}
        branchName={branchOf(opened)}
        onClose={close}
        manage={
          canManage
            ? { onEdit: edit, onArchive: askToArchive, onLinked: keepLinkedLogin }
            : undefined
        }
      />
      <CustomerFormModal
        visible={sheet?.is === 'form'}
        onClose={close}
        customer={sheet?.is === 'form' ? sheet.customer : undefined}
        prefill={{ branch_id: filter.branch_id === 'all' ? undefined : filter.branch_id }}
      />
      {sheet?.is === 'archive' ? (
        <ConfirmDialog
          visible
          destructive
          title="أرشفة العميل / المستثمر"
          message={`هل تريد أرشفة "${sheet.customer.full_name}"؟\nيمكن إلغاء الأرشفة لاحقاً.`}
          confirmLabel="أرشفة"
          onConfirm={() => void archiving.run()}
          onCancel={() => !archiving.running && close()}
        />
      ) : null}
    </Screen>
  )
}

/** Counts the rows that are loaded so far. */
function Counts({ customers, hasMore }: { customers: readonly Customer[]; hasMore: boolean }) {
  // Subscribers count towards the total only: one customer, one investor and one subscriber give 3
  // and 2. Both figures carry `hasMore`, because unloaded rows could raise either.
  const customersAndInvestors = customers.filter(
    ({ type }) => type === 'customer' || type === 'investor',
  )
  return (
    <Facts
      size={12}
      facts={[
        { text: `${formatRowCount(customers.length, hasMore)} إجمالي`, color: 'primary' },
        { text: `${formatRowCount(customersAndInvestors.length, hasMore)} عميل / مستثمر` },
      ]}
    />
  )
}

const styles = StyleSheet.create({
  list: { flex: 1, width: '100%', maxWidth: 960, alignSelf: 'center' },
})
