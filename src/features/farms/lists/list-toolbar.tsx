/*
 * Lays out a search field with an optional add button beside it. The search text is held by the
 * caller, which gets each change through `onSearch`.
 */
import { StyleSheet, View } from 'react-native'
import { Button } from '@/ui/button'
import { Icon } from '@/ui/icon'
import { SearchBar } from '@/ui/search-bar'

type ListToolbarProps = {
  search: string
  onSearch: (text: string) => void
  placeholder: string
  /**
   * Leaving this out removes the button, for people who may not add.
   */
  onAdd?: () => void
}

export function ListToolbar({ search, onSearch, placeholder, onAdd }: ListToolbarProps) {
  return (
    <View style={styles.toolbar}>
      <View style={styles.search}>
        <SearchBar value={search} onChangeText={onSearch} placeholder={placeholder} />
      </View>
      {onAdd ? (
        <Button
          label="إضافة"
          size="sm"
          icon={<Icon name="plus" size={16} color="primaryForeground" />}
          onPress={onAdd}
        />
      ) : null}
    </View>
  )
}

/**
 * The search field takes all the width that the button leaves.
 */
const styles = StyleSheet.create({
  toolbar: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12 },
  search: { flex: 1 },
})
