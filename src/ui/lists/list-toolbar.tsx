import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Button } from '../button'
import { Icon } from '../icon'
import { SearchBar } from '../fields/search-bar'
import { WayBack } from '../bars/way-back'

type ListToolbarProps = {
  search: string
  onSearch: (text: string) => void
  placeholder: string
  onAdd?: () => void
  addLabel?: string
  /** Adds a back button, for a screen without a title. */
  leadsBack?: boolean
  /** Further controls, between the search and the button. */
  children?: ReactNode
}

/** The line above a list: its search, and a button for a new record. */
export function ListToolbar({
  search,
  onSearch,
  placeholder,
  onAdd,
  addLabel = 'إضافة',
  leadsBack,
  children,
}: ListToolbarProps) {
  return (
    <View style={styles.toolbar}>
      {leadsBack ? <WayBack /> : null}
      <View style={styles.search}>
        <SearchBar value={search} onChangeText={onSearch} placeholder={placeholder} />
      </View>
      {children}
      {onAdd ? (
        <Button
          label={addLabel}
          size="sm"
          icon={<Icon name="plus" size={16} color="primaryForeground" />}
          onPress={onAdd}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  toolbar: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12 },
  search: { flex: 1 },
})
