/*
 * Draws the assistant's chat: a header, the messages or some suggested questions, an input bar,
 * and on demand a sidebar of saved conversations laid over the chat. The screen calls `useChat`
 * once and hands the result down, so the conversation and the sidebar work on the same state. A
 * question goes from the input bar or a suggestion through `send` to `sendMessage`, and comes back
 * with its answer in `chat.messages`. The typed draft lives in `Conversation`, which stays mounted
 * throughout, so it outlasts opening the sidebar and switching conversations.
 */
import { useState } from 'react'
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native'
import { ROLE_LABELS } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { KeyboardAvoidingView } from '@/ui/keyboard'
import { Column, Row, Screen } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { StatePanel } from '@/ui/states/state-panel'
import { Text } from '@/ui/text'
import { TextInput } from '@/ui/fields/text-input'
import { WayBack } from '@/ui/bars/way-back'
import { ConversationSidebar } from './conversation-sidebar'
import { MAX_QUESTION_LENGTH } from './limits'
import { MessageList } from './message-list'
import { SUGGESTED_PROMPTS } from './suggested-prompts'
import { useChat } from './use-chat'

const TITLE = 'مساعد ترفيو الذكي'

export function AIAssistantScreen() {
  // Without a role in the session, the label and the prompts are those of an employee.
  const role = useAuth().role ?? 'employee'
  const chat = useChat()
  const [showsSidebar, setShowsSidebar] = useState(false)
  const closeSidebar = () => setShowsSidebar(false)
  // Shared by the header's button and the sidebar's plus. From the header the sidebar may already
  // be closed, and closing it again changes nothing.
  const beginAnew = () => {
    chat.newConversation()
    closeSidebar()
  }

  return (
    <Screen>
      <Row gap={14} style={styles.header}>
        <WayBack />
        <IconButton
          icon="menu"
          label="عرض المحادثات"
          onPress={() => {
            // The sidebar covers the input bar, so the keyboard would otherwise stay up over a
            // list with nothing to type in.
            Keyboard.dismiss()
            // If an answer was lost on its way here, the server may still have stored it.
            if (!showsSidebar) void chat.conversations.refresh()
            // `showsSidebar` keeps the value of this render, so the test above sees the state from
            // before the tap: the list is read again on opening, not on closing.
            setShowsSidebar(!showsSidebar)
          }}
        />
        <Icon name="cpu" size={24} color="primary" />
        <Column grow gap={0}>
          <Text weight="bold" size={16} accessibilityRole="header">
            {TITLE}
          </Text>
          <Text size={12} color="mutedForeground" numberOfLines={1}>
            {`${ROLE_LABELS[role] ?? ''} — يعمل على ذكاء اصطناعي`}
          </Text>
        </Column>
        <IconButton icon="edit" label="محادثة جديدة" color="primary" onPress={beginAnew} />
      </Row>
      <View style={styles.fill}>
        <KeyboardAvoidingView
          behavior="padding"
          automaticOffset
          aria-hidden={showsSidebar}
          style={styles.fill}
        >
          <Conversation chat={chat} prompts={SUGGESTED_PROMPTS[role] ?? []} />
        </KeyboardAvoidingView>
        {showsSidebar ? (
          <ConversationSidebar
            conversations={chat.conversations}
            activeId={chat.conversationId}
            onSelect={(id) => {
              // Choosing the conversation that is already on screen also opens it afresh:
              // `openedAt` is part of the key under which its messages are read, so a new opening
              // reads them again.
              chat.selectConversation(id)
              closeSidebar()
            }}
            onNew={beginAnew}
            onClose={closeSidebar}
          />
        ) : null}
      </View>
    </Screen>
  )
}

type ConversationProps = { chat: ReturnType<typeof useChat>; prompts: readonly string[] }

function Conversation({ chat, prompts }: ConversationProps) {
  // `conversationToLoad` is set only while a chosen conversation still lacks its messages, and
  // `canSend` is false for that time as well as while an answer is under way.
  const { messages, conversationToLoad, canSend, sendMessage } = chat
  const [input, setInput] = useState('')
  // The keyboard's send key does not pass through the disabled button, so the conditions are
  // tested here too. A refused text stays in the field; an accepted one is trimmed, so " hi " is
  // sent as "hi". The field is emptied before the answer arrives, and a tapped suggestion also
  // clears a half-typed draft.
  const send = (text: string) => {
    if (!canSend || !text.trim()) return
    setInput('')
    void sendMessage(text.trim())
  }

  return (
    <>
      <View style={styles.fill}>
        {conversationToLoad ? (
          <Loaded record={conversationToLoad} errorTitle="تعذّر تحميل المحادثة">
            {() => null}
          </Loaded>
        ) : messages.length > 0 ? (
          <MessageList messages={messages} />
        ) : (
          <Suggestions prompts={prompts} disabled={!canSend} onAsk={send} />
        )}
      </View>
      <Row gap={16} style={styles.inputBar}>
        <TextInput
          accessibilityLabel="سؤالك"
          placeholder="اكتب سؤالك هنا..."
          value={input}
          onChangeText={setInput}
          maxLength={MAX_QUESTION_LENGTH}
          multiline
          returnKeyType="send"
          submitBehavior="submit"
          onSubmitEditing={() => send(input)}
          style={styles.input}
        />
        <IconButton
          icon="send"
          label="إرسال"
          color="primaryForeground"
          disabled={!canSend || !input.trim()}
          onPress={() => send(input)}
          style={styles.send}
        />
      </Row>
    </>
  )
}

type SuggestionsProps = {
  prompts: readonly string[]
  disabled: boolean
  onAsk: (prompt: string) => void
}

/**
 * Takes the place of the message list while the conversation has no messages. The text of a prompt
 * is its key, its label and the question sent, so the prompts of one role must differ from each
 * other. Taps are handled while the keyboard is up; otherwise the first tap would only dismiss it.
 */
const Suggestions = ({ prompts, disabled, onAsk }: SuggestionsProps) => (
  <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.suggestions}>
    <StatePanel
      icon="cpu"
      tone="primary"
      title={TITLE}
      description="اسألني عن مزارعك ومهامك وتقاريرك"
    >
      {prompts.map((prompt) => (
        <Button
          key={prompt}
          variant="outline"
          size="sm"
          fullWidth
          label={prompt}
          disabled={disabled}
          onPress={() => onAsk(prompt)}
        />
      ))}
    </StatePanel>
  </ScrollView>
)

/**
 * Shared by the header and the input bar, so that their contents line up; each adds its border on
 * the side that faces the messages.
 */
const edge = { borderColor: Colors.light.border, paddingHorizontal: 16, paddingVertical: 6 }

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { ...edge, borderBottomWidth: 1 },
  suggestions: { flexGrow: 1 },
  inputBar: { ...edge, borderTopWidth: 1 },
  input: {
    minHeight: 44,
    maxHeight: 120,
    paddingHorizontal: 14,
    borderRadius: 20,
    backgroundColor: Colors.light.muted,
    textAlignVertical: 'center',
  },
  // Mirrored, so that the paper plane flies in the direction of reading.
  send: { borderRadius: 22, backgroundColor: Colors.light.primary, transform: [{ scaleX: -1 }] },
})
