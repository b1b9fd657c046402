import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { hasModuleAccess } from '@/lib/roles'
import { useAppSections } from '@/lib/sections/use-app-sections'
import { useAuth } from '@/lib/session'
import { useSettledValue } from '@/lib/settled-value'
import { useSupportMode } from '@/lib/support-mode'
import { SyncStatusBar } from '@/shell/banners/sync-status-bar'
import { Colors } from '@/ui/colors'
import { FilterChip, FilterChipRow } from '@/ui/filter-chip'
import { SectionRenderer } from '@/ui/sections/section-renderer'
import { type Tab, TabBar } from '@/ui/tab-host'
import { AddFarm } from '../creation/add-farm'
import type { ListedFarm } from '../records/farm'
import { useFarms } from '../records/use-farms'
import type { FarmType } from '../vocabulary/farm-type'
import { askToArchive } from './ask-to-archive'
import { FarmCard } from './farm-card'
import { FarmList } from './farm-list'
import { FARM_LIST_STATUS_FILTERS } from './farm-list-status'
import { ListToolbar } from './list-toolbar'
import { OpenedFarm } from './opened-farm'

const flows: (Tab & { id: FarmType })[] = [
  { id: 'manage', label: 'مزارع الإدارة', icon: 'settings' },
  { id: 'establish', label: 'مزارع التأسيس', icon: 'layers' },
]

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
  const [status, setStatus] = useState('all')
  const [search, setSearch] = useState('')
  const [adding, setAdding] = useState(false)
  const [opened, setOpened] = useState<ListedFarm | null>(null)

  const { role } = useAuth()
  const { isSupportMode } = useSupportMode()
  const canManage = hasModuleAccess(role ?? 'employee', 'farms') && !isSupportMode
  const add = canManage ? () => setAdding(true) : undefined

  const wanted = useSettledValue(search.trim())
  const { archiveFarm, ...list } = useFarms({ search: wanted, status, flowType })
  const { sections } = useAppSections('farms')
  const empty = emptyLists[flowType]

  const changeFlow = (flow: string) => {
    setFlowType(flow as FarmType)
    setStatus('all')
  }

  return (
    <View style={styles.screen}>
      <SyncStatusBar />
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث في المزارع..."
        onAdd={add}
      />
      <TabBar fill tabs={flows} selected={flowType} onSelect={changeFlow} />
      {/* The other tab begins with "all", the first chip of the row. */}
      <FilterChipRow key={flowType}>
        {FARM_LIST_STATUS_FILTERS.map(({ value, label }) => (
          <FilterChip
            key={value}
            label={label}
            selected={value === status}
            onPress={() => setStatus(value)}
          />
        ))}
      </FilterChipRow>
      <FarmList
        key={`${flowType} ${status} ${wanted}`}
        list={list}
        loadingMessage="جار تحميل المزارع..."
        empty={search ? { ...empty, description: 'لا توجد مزارع تطابق بحثك' } : empty}
        onAdd={add}
        header={
          <>
            {sections.map((section) => (
              <SectionRenderer key={section.id} section={section} />
            ))}
          </>
        }
        card={(farm) => (
          <FarmCard
            farm={farm}
            canManage={canManage}
            onPress={() => setOpened(farm)}
            onEdit={() => setOpened(farm)}
            onArchive={() => askToArchive(farm, archiveFarm)}
          />
        )}
      />
      <AddFarm visible={adding} onClose={() => setAdding(false)} />
      <OpenedFarm farm={opened} onClose={() => setOpened(null)} />
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.light.background },
})
