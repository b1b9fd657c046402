import { processHasEnded } from './app-process'

/** The phone's connection to its servers, as far as the app's requests notice it. */
type Line = 'open' | 'cut' | 'dead'

const send = globalThis.fetch
let line: Line = 'open'
type Answer = () => Response | Promise<Response>

const answers: [path: string, answer: Answer][] = []

/** The addresses that a server has answered at. */
export const answered: string[] = []

/** An app that has ended hears of no answer any more. */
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
  if (line === 'open') {
    return whileRunning(send(input, init).finally(() => answered.push(String(input))))
  }
  return new Promise((_, reject) => {
    if (line === 'cut') reject(new TypeError('Network request failed'))
    init?.signal?.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')))
  })
}

/** Cut: a request fails at once. Dead: it never ends, as where a phone shows a signal but gets nothing. */
export function setConnection(next: Line) {
  line = next
}

/** Answers requests to the path in the server's place, until the function given back is called. */
export function answerInstead(path: string, answer: Answer) {
  const entry: (typeof answers)[number] = [path, answer]
  answers.push(entry)
  return () => void answers.splice(answers.indexOf(entry), 1)
}
