import { refuse } from '../request/context'

export type ModelMessage = { role: 'system' | 'user' | 'assistant'; content: string }

type Completion = { choices?: { message?: { content?: unknown } }[] } | null

const NO_MODEL = 'لم يُربط نموذج ذكاء اصطناعي بهذا الخادم بعد، لذلك لا يمكنني الإجابة.'

/** A little less than the app waits. */
const TIMEOUT_MS = 85_000

/** What the model server of the settings replies. */
export async function askModel(messages: ModelMessage[]) {
  const { ASSISTANT_URL: url, ASSISTANT_MODEL: model, ASSISTANT_KEY: key } = process.env
  if (!url || !model) return NO_MODEL
  const timeout = AbortSignal.timeout(TIMEOUT_MS)
  const answer = await fetch(`${url.replace(/\/+$/, '')}/chat/completions`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...(key && { Authorization: `Bearer ${key}` }) },
    body: JSON.stringify({ model, messages }),
    signal: timeout,
  }).catch(() => undefined)
  const completion: Completion = await answer?.json().catch(() => null)
  const reply = completion?.choices?.[0]?.message?.content
  if (answer?.ok && typeof reply === 'string') return reply

  // Only the status is logged, because the message of a refusal may quote the key.
  console.error(`The assistant's model gave no reply (${answer?.status ?? 'out of reach'}).`)
  // The app repeats a question after a 503, and would wait as long again.
  if (timeout.aborted) refuse(504, 'استغرق المساعد الذكي وقتاً أطول من المسموح')
  return answer?.status === 429
    ? refuse(429, 'بلغ المساعد الذكي حد الاستخدام. يرجى المحاولة لاحقاً.')
    : refuse(503, 'خدمة الذكاء الاصطناعي غير متاحة مؤقتاً')
}
