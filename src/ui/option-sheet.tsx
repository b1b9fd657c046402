import { useState } from 'react'
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import { BottomSheet } from './bottom-sheet'
import { Colors } from './colors'
import { Icon } from './icon'
import { SearchBar } from './search-bar'
import { Text } from './text'

export type Option = { value: string; label: string }

type OptionSheetProps = {
  visible: boolean
  onClose: () => void
  title: string
  options: readonly Option[]
  value: string
  onChoose: (value: string) => void
}

/** From this length on, a list is quicker to search than to read. */
const searchable = 10

/** One choice from a list. Choosing closes it. */
export function OptionSheet({ options, value, onChoose, ...sheet }: OptionSheetProps) {
  return (
    <BottomSheet {...sheet} scrolls={false} reach={0.6}>
      <Options
        options={options}
        value={value}
        onChoose={(choice) => {
          onChoose(choice)
          sheet.onClose()
        }}
      />
    </BottomSheet>
  )
}

function Options({
  options,
  value,
  onChoose,
}: Pick<OptionSheetProps, 'options' | 'value' | 'onChoose'>) {
  const { height } = useWindowDimensions()
  const [search, setSearch] = useState('')
  const wanted = search.trim().toLocaleLowerCase()
  const found = options.filter(({ label }) => label.toLocaleLowerCase().includes(wanted))
  const long = options.length >= searchable
  return (
    <>
      {long ? (
        <View style={styles.search}>
          <SearchBar value={search} onChangeText={setSearch} />
        </View>
      ) : null}
      <FlatList
        data={found}
        keyExtractor={(option) => option.value}
        keyboardShouldPersistTaps="handled"
        // A searched list keeps its height, or the sheet would jump with every letter.
        style={long ? { height: height * 0.45 } : { maxHeight: height * 0.45 }}
        contentContainerStyle={styles.options}
        ListEmptyComponent={
          <Text color="mutedForeground" style={styles.nothing}>
            لا توجد نتائج
          </Text>
        }
        renderItem={({ item }) => {
          const chosen = item.value === value
          return (
            <Pressable
              accessibilityRole="radio"
              accessibilityLabel={item.label}
              accessibilityState={{ checked: chosen }}
              onPress={() => onChoose(item.value)}
              style={({ pressed }) => [
                styles.option,
                chosen && styles.chosen,
                pressed && styles.pressed,
              ]}
            >
              <Icon
                name={chosen ? 'check-circle' : 'circle'}
                color={chosen ? 'primary' : 'mutedForeground'}
              />
              <Text
                size={15}
                weight={chosen ? 'semibold' : 'regular'}
                color={chosen ? 'primary' : 'foreground'}
                style={styles.label}
              >
                {item.label}
              </Text>
            </Pressable>
          )
        }}
      />
    </>
  )
}

const styles = StyleSheet.create({
  search: { padding: 12 },
  options: { paddingVertical: 8 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
  chosen: { backgroundColor: Colors.light.primaryLight },
  pressed: { opacity: 0.6 },
  label: { flex: 1 },
  nothing: { textAlign: 'center', padding: 24 },
})
