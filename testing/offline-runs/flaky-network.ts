/*
 * Puts a `fetch` between phones and a server that draws a delay and an outcome for each request.
 * The outcome decides whether the call reaches the server and, separately, what the phone gets to
 * see, so a write can be booked while its sender sees a failure. The outcomes in force are shared
 * by all requests, until `change` or `calm` replaces them.
 */
import { type Call, type Reply, type Server } from './fake-server'
import type { Fetch } from './phone'
import type { Random } from './random'

type Outcome =
  | 'answered'
  | 'lost on the way'
  | 'answer lost'
  | 'answer broken off'
  | 'never answered'
  | 'arrives late'
  | 'server fails'
  | 'books, then fails'
  | 'meets a login page'

/**
 * Repeated outcomes weigh more: in `troubled`, 2 of 4 draws are a plain server failure.
 */
const conditions: Record<string, Outcome[]> = {
  fine: ['answered'],
  weak: [
    'answered',
    'answered',
    'lost on the way',
    'answer lost',
    'answer broken off',
    'never answered',
    'arrives late',
    'meets a login page',
  ],
  troubled: ['answered', 'server fails', 'server fails', 'books, then fails'],
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

const callOf = (url: URL, init: RequestInit): Call => ({
  method: init.method ?? 'GET',
  path: url.pathname.replace('/api', ''),
  headers: (init.headers ?? {}) as Record<string, string>,
  body: init.body as string | undefined,
})

/** The connection between phones and server, on which anything may go wrong until `calm` is called. */
export function makeFlakyNetwork(server: Server, random: Random, ruledOut?: Outcome) {
  let outcomes = conditions.fine!
  const expired = new Set<string>()
  let answering = 0

  const answer = async (call: Call): Promise<Reply> => {
    if (call.path === '/healthz') return { status: 200, body: {} }
    // An expired token is refused before the server is asked, so nothing gets booked.
    if (expired.has(call.headers.Authorization ?? ''))
      return { status: 401, body: { error: 'انتهت الجلسة' } }
    // Counts the calls that the server is still working on; `finally` lowers it after a failure
    // too, or `isAnswering` would stay true.
    answering += 1
    return server.answer(call).finally(() => {
      answering -= 1
    })
  }

  const fetch: Fetch = async (url, init) => {
    const call = callOf(url, init)
    const respond = ({ status, body }: Reply) => new Response(JSON.stringify(body), { status })
    const abort = () => new DOMException('Aborted', 'AbortError')
    const noAnswer = () =>
      new Promise<Response>((_, reject) => {
        // Without an abort from the caller this promise stays pending.
        init.signal?.addEventListener('abort', () => reject(abort()))
      })
    const outcome = random.one(outcomes.filter((one) => one !== ruledOut))
    const delay = random.between(20, 900)
    // If nothing may arrive late, requests arrive at once, even the last one of an app that was ended.
    const isPrompt = ruledOut === 'arrives late'
    if (!isPrompt) await wait(delay)
    // A request that was aborted during the delay never reaches the server.
    if (init.signal?.aborted) throw abort()
    // A prompt request has its delay after the server's answer instead of before it.
    const arrive = () => answer(call).finally(() => (isPrompt ? wait(delay) : undefined))
    switch (outcome) {
      case 'answered':
        return respond(await arrive())
      case 'lost on the way':
        throw new TypeError('Network request failed')
      case 'answer lost':
        await arrive()
        throw new TypeError('Network request failed')
      case 'answer broken off':
        await arrive()
        return new Response('{"value":')
      case 'never answered':
        await arrive()
        return noAnswer()
      case 'arrives late':
        // The caller may have given up and tried again by then, so the first attempt can reach the
        // server after its repeat.
        setTimeout(() => void answer(call), random.between(10000, 90000))
        return noAnswer()
      case 'books, then fails':
        await arrive()
        return respond({ status: 502, body: { error: 'Bad gateway' } })
      case 'meets a login page':
        return new Response('<html>', { status: random.one([200, 403, 511]) })
      case 'server fails':
        // The health check still succeeds while other requests fail with 500, and those don't
        // reach the server.
        return respond(
          call.path === '/healthz' ? await arrive() : { status: 500, body: { error: 'خطأ' } },
        )
    }
  }

  return {
    fetch,
    isAnswering: () => answering > 0,
    change: () => void (outcomes = conditions[random.one(Object.keys(conditions))]!),
    calm: () => void (outcomes = conditions.fine!),
    /** From now on the server refuses the token. */
    expireToken: (token: string) => void expired.add(`Bearer ${token}`),
  }
}
