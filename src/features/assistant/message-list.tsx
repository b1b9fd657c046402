/*
 * Shows the messages of a conversation as bubbles, each with its time of day. The messages arrive
 * oldest first and are reversed in a copy, leaving the caller's array as it was; the newest then
 * has index 0, which an inverted list draws at the bottom.
 */
import { FlashList, type FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import { leftToRight, withNumbersInOrder } from '@/lib/text/left-to-right'
import { Colors } from '@/ui/colors'
import { ListCell } from '@/ui/lists/list-cell'
import { Text } from '@/ui/text'
import type { AIMessage } from './ask-assistant'

/**
 * Built once, because creating a formatter costs far more than using it. It gives Latin digits in
 * the device's time zone, as in "02:05 PM".
 */
const clock = new Intl.DateTimeFormat('en-US', { hour: '2-digit', minute: '2-digit' })

/**
 * `format` throws on an invalid date, so a time that cannot be parsed becomes an empty string.
 */
function timeOfDay(time: string) {
  const instant = Date.parse(time)
  return Number.isNaN(instant) ? '' : leftToRight(clock.format(instant))
}

/** Drawn upside down, so that it opens at the newest message, however many come before it. */
export function MessageList({ messages }: { messages: AIMessage[] }) {
  const list = useRef<FlashListRef<AIMessage>>(null)
  // A placeholder and the answer that replaces it share an id, so the list jumps to the newest
  // message when a question is asked, not again when its answer arrives.
  const newest = messages.at(-1)?.id
  useEffect(() => list.current?.scrollToOffset({ offset: 0, animated: false }), [newest])
  return (
    <FlashList
      ref={list}
      inverted
      data={[...messages].reverse()}
      keyExtractor={({ id }) => id}
      getItemType={({ role }) => role}
      CellRendererComponent={ListCell}
      renderItem={({ item }) => <Bubble message={item} />}
      maintainVisibleContentPosition={{ disabled: true }}
      contentContainerStyle={styles.list}
      keyboardShouldPersistTaps="handled"
    />
  )
}

/**
 * A role other than 'user' is drawn as an answer.
 */
function Bubble({ message: { role, content, created_at } }: { message: AIMessage }) {
  const isOwn = role === 'user'
  return (
    <View style={[styles.bubble, isOwn ? styles.question : styles.answer]}>
      <Text selectable size={15} color={isOwn ? 'primaryForeground' : 'foreground'}>
        {withNumbersInOrder(content)}
      </Text>
      <Text size={11} color={isOwn ? 'primaryLight' : 'mutedForeground'}>
        {timeOfDay(created_at)}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  list: { padding: 12 },
  bubble: {
    maxWidth: '80%',
    marginVertical: 4,
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 16,
  },
  question: { alignSelf: 'flex-start', backgroundColor: Colors.light.primary },
  answer: {
    alignSelf: 'flex-end',
    borderWidth: 1,
    borderColor: Colors.light.border,
    backgroundColor: Colors.light.card,
  },
})
