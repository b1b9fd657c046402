/*
 * Lists the register of assets and owns the state that its sheets and filters share. The search
 * text and status go into the record query, and the rows that come back feed the cards, the
 * summary, the status chips and the detail sheet. The form and the detail sheet have separate
 * states, so closing one leaves the other as it was. Rights decide which record kind is queried
 * and which header, footer and empty text go with the list.
 */
import { useState } from 'react'
import { View } from 'react-native'
import { useFilter, useRecordList } from '@/lib/records'
import { useDebounced } from '@/lib/async/use-debounced'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Heading } from '@/ui/heading'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { type Asset, assetKind, ownAssetKind } from './asset'
import { AssetCard } from './asset-card'
import { AssetForm } from './asset-form'
import { AssetsSummary, StatusFilter } from './assets-summary'
import { AssignedEquipment } from './assigned-equipment'
import { DetailModal } from './detail/asset-sheet'
import { useAssetRights } from './use-asset-rights'

const emptyTexts = {
  staff: { title: 'لا توجد أصول' },
  editor: { title: 'لا توجد أصول', description: 'اضغط + لإضافة أصل جديد' },
  employee: { title: 'لا توجد أصول مسندة لك', description: 'سيظهر هنا الأصول المخصصة لك' },
  narrowed: { title: 'لا توجد أصول', description: 'لا توجد أصول تطابق بحثك' },
}

/** The company's register of assets; for field employees, only what is assigned to them. */
export function AssetsScreen() {
  const { isEmployeeView, canEdit } = useAssetRights()
  const [search, setSearch] = useFilter('', assetKind)
  const [status, setStatus] = useFilter('all', assetKind)
  // Null means closed, `{}` opens the form for a new asset, and `{ asset }` opens it to edit that
  // one.
  const [form, setForm] = useState<{ asset?: Asset } | null>(null)
  const [openedId, setOpenedId] = useState<string | null>(null)
  useArrivingParam('openId', (id) => {
    // Both filters are cleared along with opening, because the opened asset is looked up in the
    // list's rows and a leftover filter could keep it out of them.
    setSearch('')
    setStatus('all')
    setOpenedId(id)
  })

  // Trimmed before the delay, so a trailing space does not change the query.
  const searched = useDebounced(search.trim())
  const { archive, ...list } = useRecordList(isEmployeeView ? ownAssetKind : assetKind, {
    status,
    search: searched,
  })
  const opened = useOpenRow(list.rows, openedId) ?? null
  // Null rather than an empty list while loading or after an error, so that the counts read as
  // unknown and not as zero.
  const counted = list.loading || list.error ? null : list.rows
  const viewer = isEmployeeView ? 'employee' : canEdit ? 'editor' : 'staff'
  // An active filter outranks the viewer: an editor whose search finds nothing is told that
  // nothing matches, not to press +.
  const empty = emptyTexts[searched || status !== 'all' ? 'narrowed' : viewer]

  const askToDelete = ({ id, name }: Asset) =>
    platformConfirm(
      'حذف الأصل',
      `هل تريد حذف "${name}"؟`,
      () => void reportFailure(archive(id)),
      'تأكيد',
      true,
    )

  const heading = (
    <View style={{ marginBottom: 12 }}>
      <Heading title={`الأصول المسندة إليّ${counted ? ` (${counted.length})` : ''}`} />
    </View>
  )
  return (
    <Screen>
      <AssetsSummary assets={counted} onAdd={() => setForm({})} />
      <ListToolbar search={search} onSearch={setSearch} placeholder="بحث في الأصول..." />
      <StatusFilter assets={counted} status={status} onChange={setStatus} />
      <RecordList
        filterKey={`${status} ${searched}`}
        list={list}
        empty={{ icon: 'package', ...empty }}
        header={isEmployeeView ? heading : undefined}
        footer={isEmployeeView ? <AssignedEquipment /> : undefined}
        card={(asset) => (
          <AssetCard
            asset={asset}
            onPress={() => setOpenedId(asset.id)}
            onEdit={() => setForm({ asset })}
            onDelete={() => askToDelete(asset)}
          />
        )}
      />
      <AssetForm visible={!!form} asset={form?.asset} onClose={() => setForm(null)} />
      <DetailModal opened={opened} rows={list.rows} onClose={() => setOpenedId(null)} />
    </Screen>
  )
}
