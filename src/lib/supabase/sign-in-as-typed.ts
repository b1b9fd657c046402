import { westernDigits } from '../text/numbers'
import { getSupabase } from '.'

export const WRONG_CREDENTIALS = 'Invalid login credentials'

/**
 * The keyboard decides with which digits somebody types, but a new password is stored with western
 * ones. So what is refused is tried again with these; if that fails too, the first refusal stands.
 */
export async function signInAsTyped(email: string, password: string, isWanted = () => true) {
  const { auth } = getSupabase()
  const answer = await auth.signInWithPassword({ email, password })
  const western = { email: westernDigits(email), password: westernDigits(password) }
  const isSame = western.email === email && western.password === password
  if (isSame || !answer.error?.message.includes(WRONG_CREDENTIALS) || !isWanted()) return answer
  const second = await auth.signInWithPassword(western)
  return second.error ? answer : second
}
