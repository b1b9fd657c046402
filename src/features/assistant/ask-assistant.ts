import { apiPostAI, getAuthToken } from '@/lib/api'
import { deviceIsOffline } from '@/lib/api/connection'

export type AIConversation = { id: string; title: string; updated_at: string }

export type AIMessage = {
  id: string
  role: 'user' | 'assistant'
  content: string
  created_at: string
}

type ChatRequest = {
  message: string
  history: Pick<AIMessage, 'role' | 'content'>[]
  conversationId?: string
}

/** `text` is shown as the answer. `conversationId` is set if the server has stored question and answer. */
type Outcome = { text: string; conversationId?: string }

export const EMPTY_REPLY = 'عذرًا، لم أتمكن من إكمال الإجابة. يرجى المحاولة مرة أخرى.'
const NO_TOKEN = '[تشخيص] لا يوجد توكن مصادقة — يرجى تسجيل الخروج وإعادة الدخول.'
const NO_CONNECTION =
  'عذرًا، تعذّر الاتصال بالمساعد الذكي. يرجى التحقق من الاتصال بالإنترنت والمحاولة مرة أخرى.'

const FAILURES: Record<number, string> = {
  401: 'انتهت جلسة تسجيل الدخول. يرجى تسجيل الخروج وإعادة الدخول.',
  429: 'لقد وصلت إلى الحد اليومي للمساعد الذكي.',
  503: 'خدمة الذكاء الاصطناعي غير متاحة مؤقتاً. يرجى المحاولة بعد قليل.',
}

/** The pause before each further attempt while the service is busy. */
const PAUSES_MS = [4000, 6000]

/** Never throws: an error is returned as the text of the answer. */
export async function askAssistant(
  request: ChatRequest,
  onRetry: (text: string) => void,
): Promise<Outcome> {
  for (let retries = 0; ; retries++) {
    try {
      if (!(await getAuthToken()))
        return { text: (await deviceIsOffline()) ? NO_CONNECTION : NO_TOKEN }
      const { reply, conversationId } = await apiPostAI<{
        reply?: string
        conversationId?: string
      }>('/ai/chat/sync', request)
      return { text: reply || EMPTY_REPLY, conversationId }
    } catch (error) {
      const { status = 0, message, name } = error as Error & { status?: number }
      // «API error 429» stands for an answer without a reason.
      const isExplained = status === 429 && name === 'ApiError' && !message.startsWith('API error')
      if (status !== 503 || retries === PAUSES_MS.length)
        return { text: isExplained ? message : (FAILURES[status] ?? NO_CONNECTION) }
    }
    onRetry(`جاري إعادة الاتصال... (${retries + 1}/${PAUSES_MS.length})`)
    await new Promise((resume) => setTimeout(resume, PAUSES_MS[retries]))
  }
}
