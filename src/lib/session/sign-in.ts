import { explainNoAnswer, isNetworkError } from '@/lib/api/errors'
import { within } from '@/lib/api/time-limits'
import { cleanText } from '@/lib/log/clean'
import { signInAsTyped, WRONG_CREDENTIALS } from '@/lib/supabase/sign-in-as-typed'
import { waitForLastSession } from './last-session'
import { messageOf } from '../message-of'
import { followSession } from './session-events'
import { noteSignIn } from './sign-out'

const TIMEOUT_MS = 20_000
const LATE = 'انتهت مهلة الاتصال (20 ث). تحقق من اتصالك وأعد المحاولة.'

const REFUSALS: [string, string][] = [
  [WRONG_CREDENTIALS, 'البريد الإلكتروني أو كلمة المرور غير صحيحة'],
  ['Email not confirmed', 'البريد الإلكتروني لم يتم تأكيده بعد'],
]

// eslint-disable-next-line no-console -- seen by developers alone; never the address or the password
const trace = (...words: unknown[]) => console.info(...words)

async function requestSignIn(
  email: string,
  password: string,
  isWanted: () => boolean,
): Promise<string | null> {
  try {
    noteSignIn()
    followSession()
    const { error } = await signInAsTyped(email, password, isWanted)
    if (!error) return null
    const refusal = REFUSALS.find(([message]) => error.message.includes(message))
    if (refusal) return refusal[1]
    return isNetworkError(error) ? explainNoAnswer(error) : `خطأ: ${error.message}`
  } catch (failure) {
    return `خطأ في الاتصال: ${messageOf(failure) || 'غير معروف'}`
  }
}

/**
 * Signs in and gives an error for people, or null. The session itself arrives as a session event,
 * even when the answer comes after the limit.
 */
export async function signIn(email: string, password: string) {
  trace('Sign-in starts on', process.env.EXPO_OS)
  let isLate = false
  // After the time-out people were told that it failed, so no further request may sign them in.
  const asking = waitForLastSession().then(() =>
    isLate ? LATE : requestSignIn(email, password, () => !isLate),
  )
  const error = await within(TIMEOUT_MS, asking, () => {
    isLate = true
    return LATE
  })
  trace('Sign-in ended:', error ? cleanText(error) : 'signed in')
  return { error }
}
