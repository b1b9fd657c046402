/**
 * What a phone stores while the app is closed. It is a global value, so that it is still there after
 * `jest.resetModules()`, with which a test starts the app anew.
 */
export function phoneMemory<T>(name: string, empty: () => T): T {
  const memory = globalThis as unknown as Record<string, T | undefined>
  return (memory[`phone memory: ${name}`] ??= empty())
}
