/*
 * Shows one asset in a sheet with tabs, and passes each tab the freshest copy of the asset
 * together with the log it needs. The parent decides which asset is open, while the selected tab
 * is kept here.
 */
import { useState } from 'react'
import type { Waiting } from '@/lib/records'
import { RecordSheet } from '@/ui/sheets/record-sheet'
import { type Asset, useAssetDetail } from '../asset'
import { useAssetRights } from '../use-asset-rights'
import { CustodyTab } from './custody-tab'
import { InfoTab } from './info-tab'
import { MaintenanceTab } from './maintenance-tab'

/**
 * The ids are compared in `page`, where an id without a branch of its own falls through to the
 * info tab.
 */
const tabs = [
  { id: 'info', label: 'المعلومات' },
  { id: 'custody', label: 'الإسناد' },
  { id: 'maintenance', label: 'سجل الصيانة' },
]

type DetailModalProps = {
  opened: Asset | null
  /** The list as it is now. A change may remove the asset from it. */
  rows: readonly Waiting<Asset>[]
  onClose: () => void
}

export function DetailModal({ opened, rows, onClose }: DetailModalProps) {
  const { isEmployeeView } = useAssetRights()
  const [tab, setTab] = useState('info')
  const detail = useAssetDetail(opened)
  // The current list row comes first, then the loaded detail, then the asset as it was when
  // opened. If a status change takes the asset out of a filtered list, the sheet thus stays open
  // on one of the later copies. A null `opened` gives null, which hides the sheet.
  const asset = opened && (rows.find(({ id }) => id === opened.id) ?? detail.asset ?? opened)

  const page = (tab: string) => {
    if (!asset) return null
    if (tab === 'custody') return <CustodyTab asset={asset} log={detail.custody} />
    if (tab === 'maintenance') return <MaintenanceTab asset={asset} log={detail.maintenance} />
    return <InfoTab asset={asset} />
  }
  return (
    <RecordSheet
      visible={!!asset}
      onClose={onClose}
      title={asset?.name ?? ''}
      tabs={tabs.filter(({ id }) => id !== 'custody' || !isEmployeeView)}
      selectedTab={tab}
      onSelectTab={setTab}
    >
      {page}
    </RecordSheet>
  )
}
