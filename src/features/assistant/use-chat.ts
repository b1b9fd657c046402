import { useState } from 'react'
import { apiGet } from '@/lib/api'
import { useRecord, useWrite } from '@/lib/records'
import { lightTap } from '@/platform/haptics'
import { type AIConversation, type AIMessage, askAssistant, EMPTY_REPLY } from './ask-assistant'
import { HISTORY_LENGTH } from './limits'

/**
 * The conversation on screen. `openedId` is set if it was chosen from the list; a new one gets its `id`
 * once the server has stored it. `said` are the messages since it was opened. Each opening reads the
 * earlier ones again, because an answer that was lost on its way here may be stored.
 */
type Chat = { openedAt: number; openedId?: string; id?: string; said: AIMessage[] }

const openedChat = (id?: string): Chat => ({ openedAt: Date.now(), openedId: id, id, said: [] })

async function readMessages(id: string) {
  const stored = await apiGet<AIMessage[]>(`/ai/conversations/${id}/messages`, { asSelf: true })
  return stored.map((message) => ({ ...message, content: message.content || EMPTY_REPLY }))
}

/** The saved conversations, and the one on screen with its messages, the oldest first. */
export function useChat() {
  const [chat, setChat] = useState(openedChat)
  const conversations = useRecord({
    key: ['ai-conversations'],
    read: () => apiGet<AIConversation[]>('/ai/conversations', { asSelf: true }),
    noReloadAfterWrites: true,
  })
  const opened = useRecord({
    key: ['ai-messages', chat.openedId, chat.openedAt],
    read: () => readMessages(chat.openedId!),
    enabled: !!chat.openedId,
    noReloadAfterWrites: true,
  })
  const messages = [...(opened.data ?? []), ...chat.said]

  const sending = useWrite(
    async (message: string) => {
      lightTap()
      const created_at = new Date().toISOString()
      const say = (role: AIMessage['role'], content: string) => ({
        id: `${created_at}_${role}`,
        role,
        content,
        created_at,
      })
      const show = (answer: string, id = chat.id) => {
        const said = [...chat.said, say('user', message), say('assistant', answer)]
        // Another conversation may be on screen by now; it stays there.
        setChat((shown) => (shown.openedAt === chat.openedAt ? { ...chat, id, said } : shown))
      }
      show('يكتب...')
      const history = messages
        .slice(-HISTORY_LENGTH)
        .map(({ role, content }) => ({ role, content }))
      const { text, conversationId } = await askAssistant(
        { message, history, conversationId: chat.id },
        (answer) => show(answer),
      )
      show(text, conversationId)
      if (conversationId) void conversations.refresh()
    },
    { quiet: true },
  )
  const lacksMessages = !!chat.openedId && !opened.data

  return {
    conversations,
    conversationId: chat.id,
    messages,
    /** The read of an opened conversation, until its messages are there. */
    conversationToLoad: lacksMessages ? opened : undefined,
    canSend: !sending.running && !lacksMessages,
    sendMessage: sending.run,
    selectConversation: (id: string) => setChat(openedChat(id)),
    newConversation: () => setChat(openedChat()),
  }
}
