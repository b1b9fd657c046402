/*
 * Shows the farms of one type at a time, narrowed by status and search, and opens or adds farms
 * from there. The tab, the chip and the delayed search text together form the question given to
 * `useFarms`, whose answer goes to the list. Role and support mode decide once whether the person
 * can manage, and this reaches the toolbar, the empty list and the cards. The adding form and the
 * opened farm lie beside the list, each shown by its own state.
 */
import { useState } from 'react'
import {
  FARM_STATUS_LABELS,
  farmKind,
  type FarmType,
  type ListedFarm,
  useFarms,
} from '@/features/farm-records'
import { optionsOf } from '@/lib/labels'
import { useFilter } from '@/lib/records'
import { hasModuleAccess } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useDebounced } from '@/lib/async/use-debounced'
import { useSupportMode } from '@/lib/support-mode'
import { SyncStatusBar } from '@/shell/banners/sync-status-bar'
import { FilterChips } from '@/ui/lists/filter-chip'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { PageSections } from '@/ui/sections/page-sections'
import { type Tab, TabBar } from '@/ui/bars/tab-host'
import { AddFarm } from '../creation/add-farm'
import { FarmCard } from './farm-cards'
import { OpenedFarm } from './opened-farm'

/**
 * The ids are typed as FarmType, which is what makes the cast in `changeFlow` hold.
 */
const flows: (Tab & { id: FarmType })[] = [
  { id: 'manage', label: 'مزارع الإدارة', icon: 'settings' },
  { id: 'establish', label: 'مزارع التأسيس', icon: 'layers' },
]

/**
 * Taken out only to be put back at the end: object keys keep their order of insertion, so "all"
 * comes first and `inactive` last.
 */
const { inactive, ...otherStatuses } = FARM_STATUS_LABELS
const FARM_LIST_STATUS_FILTERS = optionsOf({ all: 'الكل', ...otherStatuses, inactive })

const emptyLists = {
  manage: {
    icon: 'settings',
    title: 'لا توجد مزارع إدارة',
    description: 'ابدأ بتسجيل مزرعة للإدارة',
  },
  establish: {
    icon: 'layers',
    title: 'لا توجد مزارع تأسيس',
    description: 'ابدأ بإضافة مزرعة تأسيس جديدة',
  },
} as const

/** The staff's register of farms. */
export function FarmsScreen() {
  const [flowType, setFlowType] = useState<FarmType>('manage')
  const [status, setStatus] = useFilter('all', farmKind)
  const [search, setSearch] = useFilter('', farmKind)
  const [adding, setAdding] = useState(false)
  // Holds the farm and not just its id, because OpenedFarm chooses the page by `flow_type`.
  const [opened, setOpened] = useState<ListedFarm | null>(null)

  const { role } = useAuth()
  const { isSupportMode } = useSupportMode()
  // Without a role the person is treated as an 'employee'. Support mode takes managing away
  // whatever the role.
  const canManage = hasModuleAccess(role ?? 'employee', 'farms') && !isSupportMode
  const add = canManage ? () => setAdding(true) : undefined

  // Trimmed before the delay, so a space typed at the end does not make a new question.
  const wanted = useDebounced(search.trim())
  const { archive, ...list } = useFarms({ search: wanted, status, flow_type: flowType })
  const empty = { ...emptyLists[flowType], actionLabel: 'إضافة مزرعة', onAction: add }

  // The status belongs to the tab that is being left, so it returns to 'all'; the search text
  // stays.
  const changeFlow = (flow: string) => {
    setFlowType(flow as FarmType)
    setStatus('all')
  }

  // `filterKey` is made of the same three values as the question, with the delayed text, so it
  // does not change at each keystroke.
  return (
    <Screen>
      <SyncStatusBar />
      <ListToolbar
        leadsBack
        search={search}
        onSearch={setSearch}
        placeholder="بحث في المزارع..."
        onAdd={add}
      />
      <TabBar fill tabs={flows} selected={flowType} onSelect={changeFlow} />
      {/* A new key scrolls the row back to its first chip, "all", which a change of tab selects. */}
      <FilterChips
        key={flowType}
        options={FARM_LIST_STATUS_FILTERS}
        value={status}
        onChange={setStatus}
      />
      <RecordList
        filterKey={`${flowType} ${status} ${wanted}`}
        list={list}
        loadingMessage="جار تحميل المزارع..."
        empty={search ? { ...empty, description: 'لا توجد مزارع تطابق بحثك' } : empty}
        header={<PageSections page="farms" />}
        shapeOf={(farm) => farm.flow_type}
        card={(farm) => (
          <FarmCard
            farm={farm}
            canManage={canManage}
            onPress={() => setOpened(farm)}
            archive={archive}
          />
        )}
      />
      <AddFarm visible={adding} onClose={() => setAdding(false)} onSaved={setFlowType} />
      <OpenedFarm farm={opened} onClose={() => setOpened(null)} />
    </Screen>
  )
}
