import { useState } from 'react'
import { apiGet } from '@/lib/api'
import { useRecord, useWrite } from '@/lib/records'
import { lightTap } from '@/platform/haptics'
import { type AIConversation, type AIMessage, askAssistant, EMPTY_REPLY } from './ask-assistant'
import { HISTORY_LENGTH } from './limits'

/** The conversation on screen. Until the server has filed a new one, only `key` names it. */
type Chat = { key: string; id?: string; openedAt?: number }

/** A question asked on this screen. It shows until the stored messages reach past `follows`. */
type Exchange = {
  id: string
  chat: string
  follows: number
  askedAt: string
  question: string
  answer: string
  isFiled?: boolean
}

const newChat = (): Chat => ({ key: `new-${Date.now()}` })

/** Each opening reads it anew: an answer that got lost on its way here may have been filed. */
const storedChat = (id: string): Chat => ({ key: id, id, openedAt: Date.now() })

const newExchange = (chat: Chat, follows: number, question: string): Exchange => ({
  id: String(Date.now()),
  chat: chat.key,
  follows,
  askedAt: new Date().toISOString(),
  question,
  answer: 'يكتب...',
})

const messagesOf = ({ id, question, answer, askedAt: created_at }: Exchange): AIMessage[] => [
  { id: `${id}_u`, role: 'user', content: question, created_at },
  { id: `${id}_a`, role: 'assistant', content: answer, created_at },
]

async function readMessages(id: string) {
  const stored = await apiGet<AIMessage[]>(`/ai/conversations/${id}/messages`, { asSelf: true })
  return stored.map((message) => ({ ...message, content: message.content || EMPTY_REPLY }))
}

/** The saved conversations, and the one on screen with its messages, the oldest first. */
export function useChat() {
  const [chat, setChat] = useState(newChat)
  const [exchanges, setExchanges] = useState<Exchange[]>([])
  const conversations = useRecord({
    key: ['ai-conversations'],
    read: () => apiGet<AIConversation[]>('/ai/conversations', { asSelf: true }),
    lasting: true,
  })
  const opened = useRecord({
    key: ['ai-messages', chat.id, chat.openedAt],
    read: () => readMessages(chat.id!),
    enabled: !!chat.openedAt,
    lasting: true,
  })
  const stored = opened.data ?? []
  const own = exchanges.filter((asked) => asked.chat === chat.key && asked.follows >= stored.length)
  const messages = [...stored, ...own.flatMap(messagesOf)]

  const change = (id: string, changes: Partial<Exchange>) =>
    setExchanges((all) => all.map((other) => (other.id === id ? { ...other, ...changes } : other)))

  /** Another conversation may be on screen by now; it stays there. */
  const fileUnder = (key: string, id: string) => {
    setExchanges((all) => all.map((other) => (other.chat === key ? { ...other, chat: id } : other)))
    setChat((shown) => (shown.key === key ? { ...shown, key: id, id } : shown))
    void conversations.refresh()
  }

  const sending = useWrite(
    async (message: string) => {
      lightTap()
      const filed = stored.length + 2 * own.filter(({ isFiled }) => isFiled).length
      const exchange = newExchange(chat, filed, message)
      setExchanges((all) => [...all, exchange])
      const history = messages
        .slice(-HISTORY_LENGTH)
        .map(({ role, content }) => ({ role, content }))
      const { text, conversationId } = await askAssistant(
        { message, history, conversationId: chat.id },
        (answer) => change(exchange.id, { answer }),
      )
      change(exchange.id, { answer: text, isFiled: !!conversationId })
      if (conversationId) fileUnder(chat.key, conversationId)
    },
    { quiet: true },
  )
  const isUnread = !!chat.openedAt && !opened.data

  return {
    conversations,
    conversationId: chat.id,
    messages,
    /** The read of an opened conversation, for as long as its messages are not there. */
    unread: isUnread ? opened : undefined,
    canSend: !sending.running && !isUnread,
    sendMessage: sending.run,
    selectConversation: (id: string) => setChat(storedChat(id)),
    newConversation: () => setChat(newChat()),
  }
}
