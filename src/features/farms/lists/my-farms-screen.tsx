/*
 * Lists farms by search alone, without tabs or status chips, and opens the chosen one over the
 * list. Typed text is trimmed and delayed before it reaches `useFarms`, and the same text keys the
 * list. Support mode makes the screen read-only by withholding both the adding and the archiving
 * callbacks.
 */
import { useState } from 'react'
import { farmKind, useFarms } from '@/features/farm-records'
import { useFilter } from '@/lib/records'
import { useDebounced } from '@/lib/async/use-debounced'
import { useSupportMode } from '@/lib/support-mode'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import { AddFarm } from '../creation/add-farm'
import { FarmDetailScreen } from '../farm-page/farm-detail-screen'
import { MyFarmCard } from './farm-cards'

const empty = { icon: 'map', title: 'لا توجد مزارع بعد' } as const

/** The farms that the signed-in person may see: for office roles, all of the company's. */
export function MyFarmsScreen() {
  const [search, setSearch] = useFilter('', farmKind)
  const [adding, setAdding] = useState(false)
  const [openedId, setOpenedId] = useState<string | null>(null)
  const wanted = useDebounced(search.trim())
  // `archive` is for the cards; what remains is the list's own state.
  const { archive, ...list } = useFarms({ search: wanted })
  const { isSupportMode } = useSupportMode()
  const add = isSupportMode ? undefined : () => setAdding(true)
  // Undefined when nothing can be added. Spreading that adds no fields, so the empty list then
  // shows only its icon and title.
  const firstStep = add && {
    description: 'ابدأ بإضافة مزرعة تأسيس أو مزرعة إدارة',
    actionLabel: 'إضافة مزرعة',
    onAction: add,
  }
  // Serves as the page's React key: whenever it changes, the page is built anew and loses its
  // earlier state.
  const opening = useOpeningKey(openedId !== null)

  return (
    <Screen>
      <ListToolbar
        leadsBack
        search={search}
        onSearch={setSearch}
        placeholder="بحث في مزارعي..."
        onAdd={add}
      />
      <RecordList
        filterKey={wanted}
        list={list}
        loadingMessage="جار تحميل مزارعك..."
        empty={{ ...empty, ...firstStep }}
        shapeOf={(farm) => farm.flow_type}
        card={(farm) => (
          <MyFarmCard
            farm={farm}
            onPress={() => setOpenedId(farm.id)}
            archive={isSupportMode ? undefined : archive}
          />
        )}
      />
      <AddFarm visible={adding} onClose={() => setAdding(false)} />
      <FarmDetailScreen
        key={opening}
        farmId={openedId ?? ''}
        visible={openedId !== null}
        onClose={() => setOpenedId(null)}
      />
    </Screen>
  )
}
