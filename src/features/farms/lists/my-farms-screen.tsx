import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useSettledValue } from '@/lib/settled-value'
import { Colors } from '@/ui/colors'
import { useOpenings } from '@/ui/use-openings'
import { AddFarm } from '../creation/add-farm'
import { FarmDetailScreen } from '../detail/farm-detail-screen'
import { useFarms } from '../records/use-farms'
import { askToArchive } from './ask-to-archive'
import { FarmList } from './farm-list'
import { ListToolbar } from './list-toolbar'
import { MyFarmCard } from './my-farm-card'

const empty = {
  icon: 'map',
  title: 'لا توجد مزارع بعد',
  description: 'ابدأ بإضافة مزرعة تأسيس أو مزرعة إدارة',
} as const

/** The farms of whoever is signed in. */
export function MyFarmsScreen() {
  const [search, setSearch] = useState('')
  const [adding, setAdding] = useState(false)
  const [openedId, setOpenedId] = useState<string | null>(null)
  const wanted = useSettledValue(search.trim())
  const { archiveFarm, ...list } = useFarms({ search: wanted })
  const add = () => setAdding(true)
  const opening = useOpenings(openedId !== null)

  return (
    <View style={styles.screen}>
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث في مزارعي..."
        onAdd={add}
      />
      <FarmList
        key={wanted}
        list={list}
        loadingMessage="جار تحميل مزارعك..."
        empty={empty}
        onAdd={add}
        card={(farm) => (
          <MyFarmCard
            farm={farm}
            onPress={() => setOpenedId(farm.id)}
            onArchive={() => askToArchive(farm, archiveFarm)}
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
    </View>
  )
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.light.background },
})
