/*
 * Lists the branches with a search field and status chips, and lets those who may manage them add,
 * edit and archive. The search and the status go into `useRecordList`, whose rows become cards;
 * the cards call back into the screen, which holds the one form and asks before archiving.
 * Pressing a card opens the detail page. A user whose role is not admin-like is sent back once the
 * screen is in view.
 */
import { router } from 'expo-router'
import { useEffect, useState } from 'react'
import { leftToRight } from '@/lib/text/left-to-right'
import { useFilter, useInView, useRecordList, type Waiting } from '@/lib/records'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useDebounced } from '@/lib/async/use-debounced'
import { useMayManage } from '@/lib/use-may-manage'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { formatDate } from '@/ui/format'
import { goBack } from '@/ui/bars/go-back'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { CardTitle, EditAndArchive, Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { StatusBadge, statusOptions } from '@/ui/status-badge'
import { type Branch, BRANCH_STATUSES, branchKind } from './branch'
import { BranchFormModal } from './branch-form-modal'

/**
 * 'all' is the value for no chosen status, so it must not become a key of `BRANCH_STATUSES`.
 */
const statusChips = [{ value: 'all', label: 'الكل' }, ...statusOptions(BRANCH_STATUSES)]

export function BranchesScreen() {
  const [search, setSearch] = useFilter('', branchKind)
  const [status, setStatus] = useFilter('all', branchKind)
  // Null keeps the form closed, an empty object opens it for a new branch, and one with a `branch`
  // opens it to edit that branch.
  const [form, setForm] = useState<{ branch?: Branch } | null>(null)

  const { role } = useAuth()
  // Without the test for a role, a user whose role is not known yet would be sent away too.
  const isTurnedAway = useInView() && !!role && !isAdminLike(role)
  // Navigating is a side effect, so it waits until the render is done.
  useEffect(() => {
    if (isTurnedAway) goBack()
  }, [isTurnedAway])

  const canManage = useMayManage()
  // Undefined for those who may not manage; the toolbar and the empty list both receive it.
  const add = canManage ? () => setForm({}) : undefined
  // The list is queried by this value and not by the raw text, so it does not change with every
  // key. Spaces are cut off first, so a trailing one asks for nothing new. `filterKey` uses it as
  // well and therefore changes together with the query.
  const wanted = useDebounced(search.trim())
  // `archive` is taken out, so that the rest can go to `RecordList` as it is.
  const { archive, ...list } = useRecordList(branchKind, { search: wanted, status })

  // Archiving starts only in the confirm callback, and its promise goes to `reportFailure`, since
  // nothing here awaits it.
  const askToArchive = ({ id, name }: Branch) =>
    platformConfirm(
      'أرشفة الفرع',
      `هل تريد أرشفة فرع "${name}"؟ لن يظهر في القوائم لكن يمكن استعادته لاحقاً.`,
      () => reportFailure(archive(id)),
      'أرشفة',
      true,
    )

  return (
    <Screen>
      <ScreenTitle title="الفروع" />
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث في الفروع..."
        onAdd={add}
      />
      <FilterChips options={statusChips} value={status} onChange={setStatus} />
      <RecordList
        filterKey={`${status} ${wanted}`}
        list={list}
        loadingMessage="جار تحميل الفروع..."
        empty={{
          icon: 'git-branch',
          title: 'لا توجد فروع',
          description: search || status !== 'all' ? 'لا توجد نتائج لبحثك' : 'ابدأ بإضافة أول فرع',
          actionLabel: 'إضافة فرع',
          onAction: add,
        }}
        card={(branch) => (
          <BranchCard
            branch={branch}
            canManage={canManage}
            onEdit={() => setForm({ branch })}
            onArchive={() => askToArchive(branch)}
          />
        )}
      />
      <BranchFormModal visible={!!form} onClose={() => setForm(null)} branch={form?.branch} />
    </Screen>
  )
}

type BranchCardProps = {
  branch: Waiting<Branch>
  canManage: boolean
  onEdit: () => void
  onArchive: () => void
}

/**
 * `actions` gathers `onEdit` and `onArchive` and passes them on only if the user may manage. The
 * date is tested before its prefix is added; a branch without one would otherwise show the prefix
 * with no date.
 */
function BranchCard({ branch, canManage, ...actions }: BranchCardProps) {
  const { id, phone, opening_date } = branch
  return (
    <RecordCard
      waiting={branch.waiting}
      badges={<StatusBadge of={BRANCH_STATUSES} status={branch.status} />}
      actions={canManage && <EditAndArchive name={branch.name} {...actions} />}
      onPress={() => router.push({ pathname: '/(app)/branch-detail', params: { branchId: id } })}
    >
      <CardTitle title={branch.name} note={branch.code} />
      <Facts
        facts={[
          { icon: 'map-pin', text: `${branch.city}، ${branch.country}` },
          { icon: 'user', text: branch.manager_name },
          { icon: 'phone', text: phone && leftToRight(phone) },
          { icon: 'calendar', text: opening_date && `افتُتح: ${formatDate(opening_date)}` },
        ]}
      />
    </RecordCard>
  )
}
