/*
 * Lists the saved conversations in a narrow panel over the chat, with a backdrop that closes it
 * when pressed. It keeps no state: the list and the active id come in as props, and choosing,
 * starting anew and closing go out through callbacks. While it is mounted and in view on Android
 * it also takes the hardware back button, so that going back closes the panel and does not leave
 * the screen.
 */
import { useEffect } from 'react'
import { BackHandler, Platform, Pressable, StyleSheet, View } from 'react-native'
import { useInView } from '@/lib/records'
import { Backdrop } from '@/ui/sheets/backdrop'
import { Colors } from '@/ui/colors'
import { Heading } from '@/ui/heading'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { timeAgo } from '@/ui/time-ago'
import type { AIConversation } from './ask-assistant'

type ConversationSidebarProps = {
  conversations: {
    /**
     * Missing until the first read succeeds; the list then gets an empty array of rows together
     * with `loading` and `error`.
     */
    data?: AIConversation[]
    loading: boolean
    error: string | null
    refresh: () => unknown
  }
  /**
   * Missing for a new conversation that has no id yet, in which case no row is marked as selected.
   */
  activeId?: string
  onSelect: (id: string) => void
  onNew: () => void
  onClose: () => void
}

/** Covers the chat, because a small phone has no room for both. */
export function ConversationSidebar(props: ConversationSidebarProps) {
  const { conversations, activeId, onSelect, onNew, onClose } = props
  // The hook stands before the platform test so that it runs on every render, as hooks must.
  const takesBackButton = useInView() && Platform.OS === 'android'
  // The screen passes a new `onClose` on each of its renders, so the listener is then replaced;
  // the cleanup keeps old ones from piling up.
  useEffect(() => {
    if (!takesBackButton) return
    const listener = BackHandler.addEventListener('hardwareBackPress', () => {
      onClose()
      // Android asks the listeners from the newest to the oldest and stops at the first that
      // returns true, so the navigator does not go back as well.
      return true
    })
    return () => listener.remove()
  }, [takesBackButton, onClose])

  return (
    <View style={StyleSheet.absoluteFill}>
      <Backdrop color={Colors.light.overlay} onPress={onClose} />
      <View style={styles.sidebar}>
        <Row style={styles.title}>
          <Column grow>
            <Heading title="المحادثات" />
          </Column>
          <IconButton icon="plus" label="بدء محادثة جديدة" color="primary" onPress={onNew} />
        </Row>
        <RecordList
          list={{ ...conversations, rows: conversations.data ?? [] }}
          empty={{ icon: 'message-circle', title: 'لا توجد محادثات بعد' }}
          card={({ id, title, updated_at }) => (
            <Pressable
              accessibilityRole="button"
              accessibilityLabel={title}
              accessibilityState={{ selected: id === activeId }}
              onPress={() => onSelect(id)}
              style={[styles.row, id === activeId && styles.active]}
            >
              <Text
                weight="semibold"
                numberOfLines={1}
                color={id === activeId ? 'primary' : 'foreground'}
              >
                {title}
              </Text>
              <Text size={12} color="mutedForeground">
                {timeAgo(updated_at)}
              </Text>
            </Pressable>
          )}
        />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  sidebar: { flex: 1, width: 240, backgroundColor: Colors.light.background },
  title: { paddingHorizontal: 16, paddingTop: 8 },
  row: {
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.card,
  },
  active: { backgroundColor: Colors.light.primaryLight },
})
