/*
 * Counts the open requests for a manager's badges. Each of the two hooks passes its own read
 * function to a shared hook, which runs the timers, keeps the number and decides whether it
 * applies. A read function logs its failure and throws it again; the shared hook turns that into
 * 0, so callers see no error. The first reads are 3 and 6 seconds after mounting, which keeps them
 * apart.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { apiGet } from '@/lib/api'
import { dlog, SESSION_ID } from '@/lib/log'
import { messageOf } from '@/lib/message-of'
import { useAccount } from '@/lib/records/use-account'
import { isAdminLike } from '@/lib/roles'
import { type Profile, useAuth } from '@/lib/session'

const REPEAT_MS = 300_000

/**
 * Reads a count for a manager, after a first delay and then every five minutes. For others
 * (`manager` is missing) and after a failure there is no badge.
 */
function useRepeatedCount(
  manager: Profile | null | undefined,
  firstDelay: number,
  read: () => Promise<number>,
) {
  const account = useAccount()
  // The count is stored with its account, so that the number of one account isn't shown to the
  // next.
  const [counted, setCounted] = useState({ account, count: 0 })
  // Keeps the account of its own render: a read that ends after a change of account is stored
  // under the old one and shows as 0.
  const setCount = (count: number) => setCounted({ account, count })

  // `read` is a new function at each render. As a dependency it would restart the first delay each
  // time; as an effect event the timers call the newest one.
  const load = useEffectEvent(async () => setCount(await read().catch(() => 0)))

  useEffect(() => {
    if (!manager) return
    // The interval begins when the first delay is over: with 3000 the reads start after 3, 303 and
    // 603 seconds. The cleanup clears both timers, and clearing an undefined one does nothing.
    let repeat: ReturnType<typeof setInterval> | undefined
    const first = setTimeout(() => {
      void load()
      repeat = setInterval(() => void load(), REPEAT_MS)
    }, firstDelay)
    return () => {
      clearTimeout(first)
      clearInterval(repeat)
    }
  }, [manager, firstDelay])

  return {
    count: manager && counted.account === account ? counted.count : 0,
    // Reads at once and leaves the timers as they are.
    refresh: async () => {
      if (manager) setCount(await read().catch(() => 0))
    },
  }
}

const EMPLOYEE_NOTES_PATH = '/employees/notes?status=pending'

export function useEmployeeRequestsCount() {
  const { profile, user } = useAuth()
  const manager = isAdminLike(profile?.role) ? profile : null

  const { count, refresh } = useRepeatedCount(manager, 3000, async () => {
    const start = Date.now()
    dlog('EMPLOYEE_NOTES_START', { path: EMPLOYEE_NOTES_PATH })
    try {
      const { data } = await apiGet<{ data?: unknown[] }>(EMPLOYEE_NOTES_PATH)
      const pending = data?.length ?? 0
      dlog('EMPLOYEE_NOTES_DONE', { count: pending, duration: Date.now() - start })
      return pending
    } catch (error) {
      const message = messageOf(error)
      const status = statusIn(message)
      const duration = Date.now() - start
      dlog('EMPLOYEE_NOTES_ERROR', {
        path: EMPLOYEE_NOTES_PATH,
        status,
        message,
        duration,
        session_id: SESSION_ID,
        user_id: user?.id,
        role: profile?.role,
      })
      dlog('EMPLOYEE_NOTES_ERROR_NON_FATAL', { status, duration })
      throw error
    }
  })
  return { pendingCount: count, refresh }
}

export function useInvestorRequestsCount() {
  const { profile } = useAuth()
  // Without a subscription there is no manager here, so no timer starts and no request is made.
  const managerAtSubscriber = profile?.subscription_id && isAdminLike(profile.role) ? profile : null

  const { count, refresh } = useRepeatedCount(managerAtSubscriber, 6000, async () => {
    dlog('INVESTOR_NOTES_START')
    try {
      const { requests } = await apiGet<{ requests?: unknown[] }>(
        '/admin/investor-requests?page=0&status=new',
      )
      dlog('INVESTOR_NOTES_DONE', { count: requests?.length ?? 0 })
      return requests?.length ?? 0
    } catch (error) {
      dlog('INVESTOR_NOTES_ERROR_NON_FATAL')
      throw error
    }
  })
  return { newCount: count, refresh }
}

/** The HTTP status that the REST client names in its message, when there is one. */
function statusIn(message: string) {
  // `API error 503` gives 503; a message without such a number, as when the network fails, gives
  // undefined.
  const status = /api error (\d+)/i.exec(message)?.[1]
  return status ? Number(status) : undefined
}
