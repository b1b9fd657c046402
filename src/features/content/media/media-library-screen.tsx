/*
 * Shows the app's media in a two-column grid with tabs by source, chips by kind and a search by
 * name. The whole list comes from `useAllAppMedia` and is filtered on the device: source and kind
 * act at once, the search text after a delay. One selected key is held here and handed down to the
 * cards. An upload goes from the menu through a picker to `uploadMedia`, and people without the
 * right to manage media get neither the upload button nor the deletion.
 */
import { useState } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { extractError } from '@/lib/errors'
import { useFilter } from '@/lib/records'
import { ADMIN_ROLES, isAdminLike } from '@/lib/roles'
import { mediaKind, useAllAppMedia, useAppMedia } from '@/lib/sections'
import { useAuth } from '@/lib/session'
import { useDebounced } from '@/lib/async/use-debounced'
import { useMayManage } from '@/lib/use-may-manage'
import { Colors } from '@/ui/colors'
import { platformAlert, reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { IconButton } from '@/ui/icon-button'
import { Row, Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { TabBar } from '@/ui/bars/tab-host'
import { Text } from '@/ui/text'
import { TitleBar } from '@/ui/bars/title-bar'
import { MediaCard } from './media-card'
import { filterMedia, type MediaFilter } from './media-item'
import { rowsOf, useMediaDeletion } from './media-parts'
import { type Upload, UploadMenu } from './upload-menu'

const SOURCES = [
  { id: 'all', label: 'الكل' },
  { id: 'cms', label: 'وسائط التطبيق' },
  { id: 'farm', label: 'ملفات المزارع' },
]

const KINDS = [
  { value: 'all', label: 'الكل' },
  { value: 'image', label: 'صور' },
  { value: 'document', label: 'ملفات' },
] as const

export function MediaLibraryScreen() {
  const [source, setSource] = useFilter<MediaFilter['source']>('all', mediaKind)
  const [kind, setKind] = useFilter<MediaFilter['kind']>('all', mediaKind)
  const [search, setSearch] = useFilter('', mediaKind)
  // The key that `rowsOf` gave the selected card, or null. Holding one value means that selecting
  // a card deselects the one before.
  const [selected, setSelected] = useState<string | null>(null)
  const [isMenuOpen, setMenuOpen] = useState(false)

  const { role } = useAuth()
  const canUpload = useMayManage(ADMIN_ROLES)
  const { media, refreshing, ...list } = useAllAppMedia()
  const { uploadMedia } = useAppMedia()
  const { deletionOf, isBusy } = useMediaDeletion('حذف الملف', 'فشل الحذف')

  // Counts appear only after a successful read, so that a list still loading isn't presented as
  // having 0 files.
  const isRead = !list.loading && !list.error
  // The search field shows `search` at once, while the filter, the count and the list's
  // `filterKey` all use this delayed text and so change together.
  const wanted = useDebounced(search)
  const shown = filterMedia(media, { source, kind, search: wanted })
  const tabs = SOURCES.filter(({ id }) => id !== 'cms' || isAdminLike(role)).map(
    ({ id, label }) => {
      // Counts in the full list and not in `shown`, so the tabs keep their numbers while the kind
      // or the search changes. With 10 files, 4 of them from farms, the first tab reads (10) and
      // the farm tab (4).
      const count = media.filter((item) => id === 'all' || item.source === id).length
      return { id, label: isRead ? `${label} (${count})` : label }
    },
  )

  // Drops the selection, because the selected card may not belong to the new source and would be
  // selected again on the way back. The cast relies on the ids in `SOURCES` being values of the
  // filter.
  const chooseSource = (id: string) => {
    setSource(id as MediaFilter['source'])
    setSelected(null)
  }

  const upload = async ({ pick, failure }: Upload) => {
    setMenuOpen(false)
    // A failed pick is reported here and leaves no file, and a pick may also end without one; the
    // upload runs only if there is a file.
    const file = await pick().catch((error) => platformAlert('خطأ', extractError(error, failure)))
    if (file) await reportFailure(uploadMedia.run(file), failure)
  }

  // The spinner takes the button's place during an upload, and the menu is hidden too, so a second
  // upload can't be started meanwhile.
  const uploadButton = uploadMedia.running ? (
    <ActivityIndicator aria-label="جارٍ الرفع" color={Colors.light.primaryForeground} />
  ) : (
    <IconButton
      icon="upload"
      label="رفع"
      color="primaryForeground"
      onPress={() => setMenuOpen(!isMenuOpen)}
    />
  )

  // Moving a finger over the grid closes the upload menu. An empty grid has two messages: one for
  // a search without matches, and one for all other cases, whose upload action is left out for
  // those who may not upload.
  return (
    <Screen>
      <TitleBar title="مكتبة الوسائط">{canUpload ? uploadButton : null}</TitleBar>
      {isMenuOpen && !uploadMedia.running ? <UploadMenu onChoose={upload} /> : null}
      <ListToolbar search={search} onSearch={setSearch} placeholder="بحث باسم الملف...">
        <IconButton
          icon="refresh-cw"
          label="تحديث"
          disabled={refreshing}
          onPress={() => reportFailure(list.refresh())}
          style={styles.reload}
        />
      </ListToolbar>
      <TabBar fill tabs={tabs} selected={source} onSelect={chooseSource} />
      <FilterChips options={KINDS} value={kind} onChange={setKind} />
      {isRead ? (
        <Row style={styles.counts}>
          <Text
            size={12}
            color="mutedForeground"
          >{`${shown.length} ملف ${wanted ? '(نتائج البحث)' : ''}`}</Text>
          <Text size={12} color="mutedForeground">{`إجمالي: ${media.length} ملف`}</Text>
        </Row>
      ) : null}
      <View style={styles.grid} onTouchMove={() => setMenuOpen(false)}>
        <RecordList
          columns={2}
          filterKey={`${source} ${kind} ${wanted}`}
          list={{ ...list, rows: rowsOf(shown), isBusy }}
          empty={
            wanted
              ? { icon: 'search', title: 'لا توجد نتائج مطابقة' }
              : {
                  icon: 'image',
                  title: 'لا توجد وسائط',
                  actionLabel: 'رفع أول ملف',
                  onAction: canUpload ? () => setMenuOpen(true) : undefined,
                }
          }
          card={({ id, item }) => (
            <MediaCard
              item={item}
              selected={id === selected}
              onPress={() => setSelected(id === selected ? null : id)}
              onDelete={deletionOf(item)}
            />
          )}
        />
      </View>
    </Screen>
  )
}

const styles = StyleSheet.create({
  reload: { marginHorizontal: 0 },
  counts: { justifyContent: 'space-between', paddingHorizontal: 16, paddingTop: 6 },
  grid: { flex: 1 },
})
