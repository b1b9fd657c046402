import { apiPost, assertWritable, isNetworkError } from '@/lib/api'
import { explainNoAnswer, isUnanswered, makeOfflineError } from '@/lib/api/errors'
import type { Profile } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import { signInAsTyped } from '@/lib/supabase/sign-in-as-typed'
import { answerOf } from '@/lib/tables/answer-of'
import { pictureFormat } from '@/lib/text/stored-files'
import { uploadFile } from '@/lib/uploads'
import type { PickedFile } from '@/platform/pickers'

type Failure = { message: string; status?: number; code?: string }

/** A missing answer is reported like a refusal; people have to know which of them it was. */
const connectionError = (failure: Failure) =>
  // If an error status came, people are not told that the phone has no connection.
  failure.status ? new Error(explainNoAnswer(failure)) : makeOfflineError()

const errorForPeople = (failure: Failure) =>
  isNetworkError(failure) ? connectionError(failure) : failure

export async function saveOwnName(name: string) {
  assertWritable()
  const supabase = getSupabase()
  const { data, error } = await supabase.auth.getUser()
  if (error && isNetworkError(error)) throw connectionError(error)
  if (!data.user) throw new Error('المستخدم غير مسجّل الدخول')
  const saved = await supabase
    .from('profiles')
    .update({ full_name: name, updated_at: new Date().toISOString() })
    .eq('id', data.user.id)
    .select('id')
  if (saved.error) throw errorForPeople(saved.error)
  // The table reports no error for a row that may not be changed: it changes none.
  if (!saved.data.length) throw new Error('فشل الحفظ')
}

const MAY_BE_CHANGED =
  'لم يصل رد الخادم، وربما أصبحت كلمة المرور الجديدة سارية. إن لم تُقبل كلمة المرور الحالية فاستخدم الجديدة.'

type PasswordChange = { email: string; current: string; next: string }

/** Signing in once more shows whether the person knows the current password. */
export async function changeOwnPassword({ email, current, next }: PasswordChange) {
  assertWritable()
  const check = await signInAsTyped(email, current)
  if (check.error) {
    throw isNetworkError(check.error)
      ? connectionError(check.error)
      : new Error('كلمة المرور الحالية غير صحيحة')
  }
  const { error } = await getSupabase().auth.updateUser({ password: next })
  if (error?.code === 'same_password') {
    throw new Error('كلمة المرور الجديدة يجب أن تختلف عن الحالية')
  }
  if (error && isUnanswered(error)) throw new Error(MAY_BE_CHANGED)
  if (error) throw errorForPeople(error)
}

/** Stores a picture as the person's own, and returns its address. */
export async function saveOwnPicture(picture: PickedFile): Promise<string> {
  const { data } = await getSupabase().auth.getSession()
  if (!data.session) throw new Error('يرجى تسجيل الدخول أولاً')
  const { extension, mimeType } = pictureFormat(picture.name)
  const storagePath = `${data.session.user.id}/avatar.${extension}`
  await uploadFile(picture.uri, 'avatars', storagePath, mimeType)
  const registered = await apiPost<{ url: string }>(
    '/upload/avatar/register',
    { storagePath },
    { queue: false },
  )
  return registered.url
}

/**
 * What a deletion ends: the account for good, or the login or subscription until it is restored.
 */
export type Ending = 'account' | 'login' | 'subscription'

/**
 * A subscription ends only with the company's linked login. If the server doesn't say which login
 * that is, this farm manager's is assumed.
 */
export async function endingOf({ id, role, subscription_id }: Partial<Profile>): Promise<Ending> {
  if (role !== 'farm_manager') return 'account'
  // The operator's own farm managers have no subscription to end.
  if (subscription_id === null) return 'login'
  try {
    const companies = getSupabase().from('subscriptions').select('linked_user_id')
    const { data } = await answerOf(companies.eq('id', subscription_id))
    return data[0] && data[0].linked_user_id !== id ? 'account' : 'subscription'
  } catch {
    return 'subscription'
  }
}

export const deleteOwnAccount = (ending: Ending) =>
  apiPost(
    ending === 'account' ? '/users/delete-self' : '/subscriptions/request-deletion',
    {},
    { queue: false },
  )
