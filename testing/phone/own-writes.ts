import type { OwnWrite } from '@/lib/offline/own-writes'

/** Stands in for the phone's own writes where a component is drawn without a store. */
let writes: OwnWrite[] = []
let clock = 0
const listeners = new Set<() => void>()

export const getOwnWrites = () => writes
export const loadOwnWrites = async () => {}
export const readWriteClock = async () => clock

export function subscribeToOwnWrites(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export function setOwnWrites(next: OwnWrite[]) {
  writes = next
  listeners.forEach((listener) => listener())
}

const change = (id: number, changes: Partial<OwnWrite>) =>
  setOwnWrites(writes.map((write) => (write.id === id ? { ...write, ...changes } : write)))

/** Adds a waiting write, and returns functions that send it and book it. */
export function enterWrite(method: OwnWrite['method'], path: string, body?: unknown) {
  const id = writes.length + 1
  setOwnWrites([...writes, { id, method, path, body, queuedAt: 0 }])
  let sentAt: number | undefined
  const send = () => change(id, { sentAt: (sentAt ??= ++clock) })
  return {
    send,
    book(answer?: unknown) {
      send()
      change(id, { bookedAt: ++clock, answer })
    },
  }
}
