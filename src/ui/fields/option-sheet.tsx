/*
 * Offers a list of options in a sheet, reports the one that is pressed and closes. Long lists get
 * a search field, whose text filters the given options at once and, if `find` is given, is also
 * sent to the server after a pause. Until the server's answer to exactly that text arrives, the
 * local matches stay on screen with a note below them. The rows' text and the length limit for
 * searching are shared with the multi-select list.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native'
import type { Choices } from '@/lib/choices'
import { extractError } from '@/lib/errors'
import type { Option } from '@/lib/labels'
import { matchesSearch, wantedText } from '@/lib/text/search'
import { useDebounced } from '@/lib/async/use-debounced'
import { Avatar } from '../avatar'
import { Badge } from '../badge'
import { BottomSheet } from '../sheets/bottom-sheet'
import { Colors, QUIET_INK } from '../colors'
import { Icon } from '../icon'
import { SearchBar } from './search-bar'
import { Text } from '../text'

/** `badge` names the kind of the option, and has the option's colour. */
export type BadgedOption = Option & { badge?: string }

/**
 * `visible`, `onClose` and `title` serve the sheet; the rest goes on to the list inside it. An
 * empty `value` checks the row for no choice, if there is one.
 */
type OptionSheetProps = Choices & {
  visible: boolean
  onClose: () => void
  title: string
  emptyText?: string
  searchPlaceholder?: string
  withAvatars?: boolean
  value: string
  onChoose: (option: Option) => void
}

/** From this length on, a list has a search field. */
export const SEARCHABLE = 10

/** One choice from a list. Choosing closes it. */
export function OptionSheet({ visible, onClose, title, onChoose, ...list }: OptionSheetProps) {
  return (
    <BottomSheet visible={visible} onClose={onClose} title={title} scrolls={false} reach={0.6}>
      <Options
        {...list}
        onChoose={(choice) => {
          // The caller hears of the choice before the sheet is told to close.
          onChoose(choice)
          onClose()
        }}
      />
    </BottomSheet>
  )
}

/**
 * Carries the search that it answers, so that it can be told apart from an answer to an earlier
 * text. It holds either options or a failure.
 */
type Found = { search: string; options?: Option[]; failure?: string }

/** The server's results for a search, because the phone has only the first part of a long list. */
function useFound(find: Choices['find'], typed: string) {
  const search = useDebounced(typed)
  const [found, setFound] = useState<Found>()
  // Calls the latest `find` without making it a dependency. A caller that passes a new function on
  // each render would otherwise start the same search again and again.
  const ask = useEffectEvent((text: string) => find?.(text))
  useEffect(() => {
    // Belongs to this one search. The cleanup clears it when the search changes or the list goes
    // away, so a slow reply to "ab" cannot overwrite the reply to "abc".
    let isWanted = true
    if (search) {
      // Without `find` there is no promise, and the optional call skips the rest.
      ask(search)?.then(
        (options) => isWanted && setFound({ search, options }),
        (error) => isWanted && setFound({ search, failure: extractError(error) }),
      )
    }
    return () => {
      isWanted = false
    }
  }, [search])
  // Compared with the typed text, not the delayed one, so an answer disappears as soon as the text
  // moves on. With an answer for "ab" and "abc" typed, there is no answer and `isSearching` is
  // true, even before the delay ends.
  const answer = found?.search === typed ? found : undefined
  // A failure counts as an answer too: it ends the searching state but brings no options, so the
  // local matches remain.
  return { ...answer, isSearching: !!find && typed !== '' && !answer }
}

function Options({
  options,
  failure,
  find,
  emptyText = 'لا توجد نتائج',
  searchPlaceholder,
  withAvatars,
  value,
  onChoose,
}: Omit<OptionSheetProps, 'visible' | 'onClose' | 'title'>) {
  const { height } = useWindowDimensions()
  const [search, setSearch] = useState('')
  // This form of the text goes to the server and decides whether a search is under way; the local
  // filter gets the text as typed.
  const wanted = wantedText(search)
  const onServer = useFound(find, wanted)
  // Only a missing answer falls back to the local filter. An empty list from the server counts as
  // an answer and leads to the empty text.
  const found =
    onServer.options ??
    options.filter(({ label, detail }) => matchesSearch(search, `${label} ${detail ?? ''}`))
  // The row for «no choice» does not count as an option.
  const isEmpty = found.length === 0 || (!wanted && found.every((option) => !option.value))
  // The first that applies wins: failure to load the options, failure of the search, search in
  // progress, nothing found. It is drawn as the list's footer, so it can stand below rows that are
  // still usable.
  const note =
    failure ?? onServer.failure ?? (onServer.isSearching ? 'جاري البحث...' : isEmpty && emptyText)
  // Depends on the given options and not on the matches, so the search field stays while a search
  // narrows the list. Without that field the search stays empty and `find` is not asked.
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
        // A fixed height, because otherwise the sheet would jump with every letter of a search.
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
          // With an empty `value` this is true for the row that clears the choice, whose value is
          // also empty.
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
              <OptionWords option={item} withAvatar={withAvatars} isChosen={chosen} />
            </Pressable>
          )
        }}
      />
    </>
  )
}

/**
 * `isChosen` only emphasises the label. The list of checkboxes leaves it out, so its labels look
 * the same whether ticked or not.
 */
type OptionWordsProps = { option: BadgedOption; withAvatar?: boolean; isChosen?: boolean }

/** The text of an option, after its check mark. */
export const OptionWords = ({ option, withAvatar, isChosen }: OptionWordsProps) => (
  <>
    {withAvatar ? <Avatar name={option.label} size={32} /> : null}
    <View style={styles.label}>
      <Text
        size={15}
        weight={isChosen ? 'semibold' : 'regular'}
        color={isChosen ? 'primary' : 'foreground'}
      >
        {option.label}
      </Text>
      {option.detail ? (
        <Text size={12} color={QUIET_INK}>
          {option.detail}
        </Text>
      ) : null}
    </View>
    {option.badge ? (
      <Badge label={option.badge} color={option.color} size="sm" style={styles.badge} />
    ) : null}
  </>
)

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
  badge: { alignSelf: 'center' },
  nothing: { textAlign: 'center', padding: 24 },
})
