/*
 * Lets people choose one option from a bottom sheet, with a search if the list is long. `Options`
 * filters the given options at once, while `useFound` asks `find` for the same text. The server's
 * answer replaces the local matches as soon as it belongs to the text in the field. Choosing an
 * option reports it and then closes the sheet.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import type { Choices } from '@/lib/choices'
import { extractError } from '@/lib/errors'
import type { Option } from '@/lib/labels'
import { useSettledValue } from '@/lib/settled-value'
import { BottomSheet } from './bottom-sheet'
import { Colors } from './colors'
import { Icon } from './icon'
import { SearchBar } from './search-bar'
import { Text } from './text'

type OptionSheetProps = Choices & {
  visible: boolean
  onClose: () => void
  title: string
  emptyText?: string
  searchPlaceholder?: string
  /**
   * The `value` of the option to mark as chosen. If no option has it, none is marked.
   */
  value: string
  onChoose: (option: Option) => void
}

/** From this length on, a list is quicker to search than to read. */
export const SEARCHABLE = 10

/** One choice from a list. Choosing closes it. */
export function OptionSheet({ visible, onClose, title, onChoose, ...list }: OptionSheetProps) {
  // `Options` has a `FlatList` that scrolls by itself, so the sheet's own scrolling is turned off.
  return (
    <BottomSheet visible={visible} onClose={onClose} title={title} scrolls={false} reach={0.6}>
      <Options
        {...list}
        onChoose={(choice) => {
          onChoose(choice)
          onClose()
        }}
      />
    </BottomSheet>
  )
}

type Found = { search: string; options?: Option[]; failure?: string }

/** What the server finds for a search in a list that the phone holds only the beginning of. */
function useFound(find: Choices['find'], typed: string) {
  // `search` follows `typed` with a delay, so the two differ while somebody is typing. Requests
  // use `search`, the display uses `typed`.
  const search = useSettledValue(typed)
  const [found, setFound] = useState<Found>()
  // An effect event calls the newest `find` without being a dependency. A caller may thus pass a
  // new function on every render without causing another request.
  const ask = useEffectEvent((text: string) => find?.(text))
  useEffect(() => {
    // Each run of the effect has its own flag. The cleanup clears it when the text changes or the
    // list goes away, so a slow answer to an older text can't replace a newer one.
    let isWanted = true
    if (search) {
      ask(search)?.then(
        (options) => isWanted && setFound({ search, options }),
        (error) => isWanted && setFound({ search, failure: extractError(error) }),
      )
    }
    return () => {
      isWanted = false
    }
  }, [search])
  // An answer counts only for the exact text it was asked for. If 'ab' is answered and the person
  // types 'abc', the answer is ignored at once, and the local matches show until the one for 'abc'
  // arrives.
  const answer = found?.search === typed ? found : undefined
  // Without `find` there is never a search to wait for. A failed request counts as an answer,
  // which ends the waiting.
  return { ...answer, isSearching: !!find && typed !== '' && !answer }
}

function Options({
  options,
  failure,
  find,
  emptyText = 'لا توجد نتائج',
  searchPlaceholder,
  value,
  onChoose,
}: Omit<OptionSheetProps, 'visible' | 'onClose' | 'title'>) {
  const { height } = useWindowDimensions()
  const [search, setSearch] = useState('')
  // Trimmed and in lower case, so a space at the end or a capital letter starts no new request.
  const wanted = search.trim().toLowerCase()
  const onServer = useFound(find, wanted)
  // Without text, `includes` matches every option, so the whole list shows. After a failed request
  // `options` is undefined, so the local matches stay, with the error below them.
  const found =
    onServer.options ??
    options.filter(({ label, detail }) => `${label} ${detail ?? ''}`.toLowerCase().includes(wanted))
  // The first reason wins: the list's own failure, the search's failure, a running search, then an
  // empty result. With rows and none of these it is false, and no note shows.
  const note =
    failure ??
    onServer.failure ??
    (onServer.isSearching ? 'جاري البحث...' : found.length === 0 && emptyText)
  // Counts all options and not those found, or the search field would vanish once its text left
  // fewer than ten.
  const long = options.length >= SEARCHABLE
  return (
    <>
      {long ? (
        <View style={styles.search}>
          <SearchBar value={search} onChangeText={setSearch} placeholder={searchPlaceholder} />
        </View>
      ) : null}
      <FlatList
        data={found}
        keyExtractor={(option) => option.value}
        keyboardShouldPersistTaps="handled"
        // A searched list keeps its height, or the sheet would jump with every letter.
        style={long ? { height: height * 0.45 } : { maxHeight: height * 0.45 }}
        contentContainerStyle={styles.options}
        ListFooterComponent={
          note ? (
            <Text color="mutedForeground" style={styles.nothing}>
              {note}
            </Text>
          ) : null
        }
        renderItem={({ item }) => {
          const chosen = item.value === value
          return (
            <Pressable
              accessibilityRole="radio"
              accessibilityLabel={item.label}
              accessibilityHint={item.detail ?? undefined}
              accessibilityState={{ checked: chosen }}
              onPress={() => onChoose(item)}
              style={({ pressed }) => [
                styles.option,
                chosen && styles.chosen,
                pressed && styles.pressed,
              ]}
            >
              <Icon
                name={chosen ? 'check-circle' : 'circle'}
                color={item.color ?? (chosen ? 'primary' : 'mutedForeground')}
              />
              <View style={styles.label}>
                <Text
                  size={15}
                  weight={chosen ? 'semibold' : 'regular'}
                  color={chosen ? 'primary' : 'foreground'}
                >
                  {item.label}
                </Text>
                {item.detail ? (
                  <Text size={12} color="mutedForeground">
                    {item.detail}
                  </Text>
                ) : null}
              </View>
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
