import { type Call, type Reply, type Server } from './fake-server'
import type { Fetch } from './phone'
import type { Random } from './random'

type Fate =
  | 'answered'
  | 'lost on the way'
  | 'answer lost'
  | 'answer broken off'
  | 'never answered'
  | 'arrives late'
  | 'server fails'
  | 'books, then fails'
  | 'meets a login page'

const conditions: Record<string, Fate[]> = {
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

/** The way between phones and server, on which anything may happen until it is calmed. */
export function makeFlakyNetwork(server: Server, random: Random, ruledOut?: Fate) {
  let fates = conditions.fine!
  const lapsed = new Set<string>()
  let answering = 0

  const answer = async (call: Call): Promise<Reply> => {
    if (call.path === '/healthz') return { status: 200, body: {} }
    if (lapsed.has(call.headers.Authorization ?? ''))
      return { status: 401, body: { error: 'انتهت الجلسة' } }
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
        init.signal?.addEventListener('abort', () => reject(abort()))
      })
    const fate = random.one(fates.filter((one) => one !== ruledOut))
    const way = random.between(20, 900)
    // Where nothing arrives late, the last request of an app that was ended doesn't, either.
    const isPrompt = ruledOut === 'arrives late'
    if (!isPrompt) await wait(way)
    if (init.signal?.aborted) throw abort()
    const arrive = () => answer(call).finally(() => (isPrompt ? wait(way) : undefined))
    switch (fate) {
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
        setTimeout(() => void answer(call), random.between(10000, 90000))
        return noAnswer()
      case 'books, then fails':
        await arrive()
        return respond({ status: 502, body: { error: 'Bad gateway' } })
      case 'meets a login page':
        return new Response('<html>', { status: random.one([200, 403, 511]) })
      case 'server fails':
        return respond(
          call.path === '/healthz' ? await arrive() : { status: 500, body: { error: 'خطأ' } },
        )
    }
  }

  return {
    fetch,
    isAnswering: () => answering > 0,
    change: () => void (fates = conditions[random.one(Object.keys(conditions))]!),
    calm: () => void (fates = conditions.fine!),
    /** From now on the server refuses the token. */
    expireToken: (token: string) => void lapsed.add(`Bearer ${token}`),
  }
}
