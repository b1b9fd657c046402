import { processHasEnded } from './app-process'

/** The phone's connection to its servers, as far as the app's requests notice it. */
type Connection = 'open' | 'cut' | 'dead'

const send = globalThis.fetch
let connection: Connection = 'open'
type Answer = () => Response | Promise<Response>

const answers: [path: string, answer: Answer][] = []

/** The addresses of the requests that went to a server and have ended. */
export const answeredAddresses: string[] = []

/** An app that has ended gets no answers any more. */
const whileRunning = <T>(answer: Promise<T>) =>
  new Promise<T>((resolve, reject) => {
    answer.then(
      (value) => processHasEnded() || resolve(value),
      (error) => processHasEnded() || reject(error),
    )
  })

globalThis.fetch = (input, init) => {
  if (processHasEnded()) return new Promise(() => {})
  const answer = answers.find(([path]) => String(input).includes(path))
  if (answer) return Promise.resolve(answer[1]())
  if (connection === 'open') {
    return whileRunning(send(input, init).finally(() => answeredAddresses.push(String(input))))
  }
  return new Promise((_, reject) => {
    if (connection === 'cut') reject(new TypeError('Network request failed'))
    init?.signal?.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')))
  })
}

/** Cut: a request fails at once. Dead: it never ends, as where a phone shows a signal but gets nothing. */
export function setConnection(next: Connection) {
  connection = next
}

/** Answers requests to the path in the server's place, until the returned function is called. */
export function answerInstead(path: string, answer: Answer) {
  const entry: (typeof answers)[number] = [path, answer]
  answers.push(entry)
  return () => void answers.splice(answers.indexOf(entry), 1)
}
